import type { FpsAliasRecord } from '@bank/auth/model/client-replies';
import type { Bank } from '../../bank.ts';
import type { Client } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, plainResponse, type Reply, selectResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { ownAccount, phoneOf } from '../transfers/orders.ts';
import { defaultBankOf, members, OWN_BANK } from '../transfers/other-banks.ts';

/** The client's phone in the Faster Payments System. */
interface Alias {
  account: string;
  /** What other banks' requests debit, when it is another account. */
  debited?: string;
  /** Money sent to the phone arrives here; the value says whether other banks may ask for money, too. */
  me2me?: boolean;
  /** Shops may be paid and subscribed to. */
  c2b?: boolean;
  allBanks: boolean;
  /** By a bank's BIC; a bank that has lost its permission stays with false. */
  banks: Record<string, boolean>;
}

const ALL_BANKS = '999999999';

/** By the client's login. Nobody but `demo` has connected the phone yet. */
const aliases = ({ books }: Bank): Partial<Record<string, Alias>> => {
  const account = books.accounts.find((one) => one.client === 'demo' && one.primary);
  if (!account) return {};
  const banks = { '044599708': true };
  const { number } = account;
  return {
    demo: { account: number, debited: number, me2me: true, c2b: true, allBanks: false, banks },
  };
};

/** The default banks that clients of this bank have chosen, by their phones. */
const defaultBanks = () => new Map<string, string>();

export const aliasOf = (bank: Bank, { login }: Client): Alias | undefined =>
  bank.state(aliases)[login];

/** Everybody who has not chosen otherwise gets money in this bank. */
export const defaultBankFor = (bank: Bank, phone: string): string | undefined =>
  bank.state(defaultBanks).get(phone) ??
  (bank.books.clients.some((client) => client.phone === phone) ? OWN_BANK : defaultBankOf(phone));

function recordOf({ phone }: Client, alias: Alias): FpsAliasRecord {
  const entry = (Pid: string, Me2Me: boolean) => ({ Pid, Properties: { Me2Me } });
  const banks = Object.entries(alias.banks).map(([bic, isAllowed]) => entry(bic, isAllowed));
  return {
    Pid: { Id: `7${phone}` },
    Properties: {
      AccountNumber: alias.account,
      ...(alias.me2me !== undefined && { Me2Me: alias.me2me }),
      ...(alias.c2b !== undefined && { C2B: alias.c2b }),
      ...(alias.debited && { DefaultAccount: alias.debited }),
      Permissions: alias.allBanks ? [entry(ALL_BANKS, true)] : banks,
    },
  };
}

/** The client's alias under the number that the call names. */
function named(call: Call): Alias {
  const alias = aliasOf(call.bank, call.client);
  const phone = phoneOf(call.text('alias') || call.text('Alias'));
  if (!alias || phone !== call.client.phone) {
    throw new Refusal('FpsNspk.Alias', 'Номер телефона не подключен');
  }
  return alias;
}

/** Asks for the operator's six digits when the default bank changes, and for the bank's own four otherwise. */
function signed(call: Call, isDefaultBank: boolean, carryOut: () => void): Reply {
  const { bank, client, session } = call;
  const code = isDefaultBank
    ? bank.confirmations.outsideCode(client, 'для Системы быстрых платежей')
    : bank.confirmations.code(client, 'для настройки СБП');
  return bank.confirmations.ask(session, client, [code], () => {
    carryOut();
    if (isDefaultBank) bank.state(defaultBanks).set(client.phone, OWN_BANK);
    return actionResult();
  });
}

/** The settings of a client's phone in the Faster Payments System. */
export const phoneAliases: Area = {
  actions: {
    /** The envelope's `service` asks for those that shops may use. */
    'payments/FpsNspk/Model server/getAliasList': ({ bank, client, incoming }) => {
      const alias = aliasOf(bank, client);
      const isFor = incoming.envelope?.['service'] !== 'fps-nspk-c2b' || alias?.c2b;
      return selectResult({ Alias: alias && isFor ? [recordOf(client, alias)] : [] });
    },

    'payments/FpsNspk/Model server/getAliasInfo': (call) =>
      selectResult({ Alias: [recordOf(call.client, named(call))] }),

    'payments/FpsNspk/Model server/getAllowedAliasList': ({ client }) =>
      actionResult({ AllowedAliasList: [{ Pid: { Id: `7${client.phone}` } }] }),

    'payments/FpsNspk/Model server/getDefaultBankForAlias': (call) => {
      const phone = phoneOf(call.text('Alias'));
      return actionResult({ DefaultBank: defaultBankFor(call.bank, phone) });
    },

    'payments/FpsNspk/Model server/addAlias': (call) => {
      const { bank, client } = call;
      const account = ownAccount(call, call.text('AccountNumber')).number;
      if (aliasOf(bank, client)) throw new Refusal('FpsNspk.Alias', 'Номер уже подключен');
      if (call.fields['Accept'] !== true) throw new Refusal('FpsNspk.Accept', 'Примите условия');
      return signed(call, call.fields['SetDefaultBank'] === true, () => {
        const alias = { account, me2me: false, c2b: true, allBanks: false, banks: {} };
        bank.state(aliases)[client.login] = alias;
      });
    },

    'payments/FpsNspk/Model server/editAlias': (call) => {
      const alias = named(call);
      const account = ownAccount(call, call.text('AccountNumber')).number;
      return signed(call, false, () => {
        alias.account = account;
        alias.me2me ??= false;
      });
    },

    'payments/FpsNspk/Model server/deleteAlias': (call) => {
      named(call);
      delete call.bank.state(aliases)[call.client.login];
      // An answer without a verdict is this action's yes.
      return plainResponse({});
    },

    'payments/FpsNspk/Model server/setDefaultBankForAlias': (call) => {
      named(call);
      return signed(call, true, () => {});
    },

    /** Switches the requests of other banks on, for one account. */
    'payments/FpsNspk/Model server/updateAlias': (call) => {
      const alias = named(call);
      const account = ownAccount(call, call.text('defaultAccount')).number;
      if (alias.me2me && account === (alias.debited ?? alias.account)) return actionResult();
      return signed(call, false, () => Object.assign(alias, { debited: account, me2me: true }));
    },

    'payments/FpsNspk/Model server/setAliasPermission': (call) => {
      const alias = named(call);
      const isAllowed = call.fields['action'] === true;
      const list = call.fields['bicList'] as string[];
      if (list.includes(ALL_BANKS)) {
        Object.assign(alias, { allBanks: isAllowed, banks: {} });
        return actionResult();
      }
      if (list.some((bic) => !members.some((member) => member.bic === bic))) {
        throw new Refusal('FpsNspk.Bank', 'Банк не найден');
      }
      // One bank less than all of them is a list of the others.
      if (alias.allBanks) {
        const others = members.filter(({ id }) => id !== OWN_BANK);
        alias.banks = Object.fromEntries(others.map(({ bic }) => [bic, true]));
        alias.allBanks = false;
      }
      for (const bic of list) alias.banks[bic] = isAllowed;
      return actionResult();
    },
  },

  controls: {
    /** What stands behind a client's phone; `alias` and `defaultBank` change it first, null removes it. */
    'phone-alias': (bank, { login, alias, defaultBank }) => {
      const client = bank.books.clients.find((one) => one.login === login);
      if (!client) return undefined;
      const state = bank.state(aliases);
      if (alias === null) delete state[client.login];
      else if (alias) {
        const primary = bank.books.accounts.find((one) => one.client === login && one.primary);
        const start = { account: primary?.number ?? '', allBanks: false, banks: {} };
        state[client.login] = { ...start, ...state[client.login], ...(alias as Partial<Alias>) };
      }
      if (defaultBank) bank.state(defaultBanks).set(client.phone, String(defaultBank));
      return { ...state[client.login], defaultBank: defaultBankFor(bank, client.phone) };
    },
  },
};
