/*
 * Stands in for services outside the bank. Suggestions for addresses, organisations and banks are
 * looked up in local lists and wrapped in a `suggestions` field, while statistics calls get an
 * empty 204 reply and are not recorded.
 */
import { suggestAddresses } from '../books/seed/addresses.ts';
import type { Area } from '../calls/area.ts';
import { json, Reply } from '../calls/replies.ts';
import { bankSuggestion, knownBanks } from './payment-orders/known-banks.ts';
import { organisationsBy, partySuggestion } from './payment-orders/organisations.ts';

/**
 * A function, so that each call gets a Reply of its own.
 */
const nothing = () => new Reply(204, null);

/** Services of others beside the bank: address suggestions and statistics. */
export const beside: Area = {
  paths: {
    'POST /suggestions/api/4_1/rs/suggest/address': ({ incoming: { fields } }) => {
      // Without `to_bound` the value is undefined and the region flag is false.
      const { value } = (fields['to_bound'] ?? {}) as { value?: string };
      // Ten suggestions at most unless the caller asks for another count; the cut is made after
      // the search.
      const count = Number(fields['count'] ?? 10);
      const query = String(fields['query'] ?? '');
      return json({ suggestions: suggestAddresses(query, value === 'region').slice(0, count) });
    },

    'POST /suggestions/api/4_1/rs/suggest/party': (call) =>
      json({ suggestions: organisationsBy(call.text('query')).map(partySuggestion) }),

    'POST /suggestions/api/4_1/rs/suggest/bank': (call) =>
      json({
        suggestions: knownBanks
          .filter(({ bic }) => bic.startsWith(call.text('query')))
          .map(bankSuggestion),
      }),

    'GET /metric/*': nothing,
    'POST /metric/*': nothing,
  },
};
