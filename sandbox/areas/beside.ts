import { suggestAddresses } from '../books/seed/addresses.ts';
import type { Area } from '../calls/area.ts';
import { json, Reply } from '../calls/replies.ts';

const nothing = () => new Reply(204, null);

/** Services of others beside the bank: address suggestions and statistics. */
export const beside: Area = {
  paths: {
    'POST /suggestions/api/4_1/rs/suggest/address': ({ incoming: { fields } }) => {
      const { value } = (fields['to_bound'] ?? {}) as { value?: string };
      const count = Number(fields['count'] ?? 10);
      const query = String(fields['query'] ?? '');
      return json({ suggestions: suggestAddresses(query, value === 'region').slice(0, count) });
    },

    'GET /metric/*': nothing,
    'POST /metric/*': nothing,
  },
};
