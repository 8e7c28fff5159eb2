/*
 * Serves what the application needs around a session: its web settings, a new session, the
 * client's time offset, the texts of refusals and the bank's settings. The calls are open actions
 * or plain paths, and they mostly wrap data from elsewhere in the reply shape that the caller
 * reads; createSession opens the session whose identifier it returns.
 */
import type { Area } from '../calls/area.ts';
import { json, plainResponse } from '../calls/replies.ts';
import { Refusal, refusals } from '../refusals.ts';
import { settingsFor } from '../web/settings.ts';
import { reasons } from './self-employed/dictionaries.ts';

/** What the application asks for before anybody signs in, and the life of its session. */
export const start: Area = {
  paths: {
    'GET /settings/tevlar-settings.json': ({ incoming }) => json(settingsFor(incoming.origin)),
  },

  openActions: {
    'models/user server/createSession': ({ bank }) =>
      plainResponse({ sessionId: bank.sessions.open(bank.now()).id }),

    'models/Services server/saveClientTimeOffset': (call) => {
      call.session.offset = Number(call.incoming.envelope?.['clientTimeOffsetInMinutes']);
      return json({ code: '1' });
    },

    /** The texts that clients see for the bank's refusals. */
    'models/ResourceLoader server/getResources': ({ incoming }) => {
      const [name] = (incoming.envelope?.['globalDictionaries'] ?? []) as string[];
      // Just the first requested name is looked at, and an absent or empty list ends in this
      // refusal as well.
      if (name !== 'responseCodesList') throw new Refusal('UnknownCall');
      // The two dictionaries are merged by code, and a code found in both takes its text from
      // reasons, which is spread last.
      const ResponseCode = Object.entries({ ...refusals, ...reasons }).map(([code, title]) => ({
        '@Code': code,
        '@Title': title,
      }));
      return json({
        code: '1',
        data: { globalDictionaries: [[{ responseCodesList: [{ ResponseCode }] }]] },
      });
    },

    /** Settings come as XML, whatever the rest of the reply is. */
    'core/services/SessionController server/getResources': ({ bank }) => {
      // Builds sibling elements: Item with 0 and 10 gives <Item Code="0"/><Item Code="10"/>. Codes
      // go in unescaped, so they must hold no XML special characters.
      const codes = (element: string, list: readonly string[]) =>
        list.map((code) => `<${element} Code="${code}"/>`).join('');
      const currencies = `<AllowedCurrencyList>${codes('Currency', ['810'])}</AllowedCurrencyList>`;
      const rates = `<NDS><NDS_PERCENTAGE><List>${codes('Item', ['0', '10', '20'])}</List></NDS_PERCENTAGE></NDS>`;
      const orders = `<PaymentOrders>${currencies}<Fields><Common>${rates}</Common></Fields></PaymentOrders>`;
      // The XML declaration has to be the very first text of the document, so nothing, not even a
      // space, may precede it.
      const settings = `<?xml version="1.0" encoding="UTF-8"?><MainConfig><SessionTimeout>${bank.sessions.lifetime}</SessionTimeout><ModulesSettings>${orders}</ModulesSettings></MainConfig>`;
      return json({ code: '1', data: { settings: [settings] } });
    },

    'core/services/SessionController server/updateSession': (call) => {
      void call.session;
      return json({ code: '1' });
    },
  },
};
