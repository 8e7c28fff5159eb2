/*
 * Answers questions about the signed-in client and writes changes straight into the client's
 * record in the books, so later calls and the `profile` control see them at once. Mail consent and
 * address, login, password and avatar each have their own call. Both ways to choose a login, by
 * card and from the settings, go through `changeAlias`, which keeps logins unique. Registration by
 * card is an open action: it finds its client through the card instead of relying on a signed-in
 * one.
 */
import type { ClientBaseRecord } from '@bank/auth/model/client-replies';
import type { Client } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, selectResult } from '../calls/replies.ts';
import { unwrapPassword } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { passportOf } from './passports.ts';
import { notifiedAccounts } from './templates/vendor-templates.ts';
import { hasBenefit } from './vendors/vendor.ts';

/**
 * Takes at least 8 characters with a small and a capital Latin letter, a digit and a sign. The
 * underscore is listed separately because `\w` contains it: `Abcdef1_` passes, `Abcdefg1` doesn't.
 */
const isStrong = (password: string) =>
  password.length >= 8 &&
  [/[a-z]/, /[A-Z]/, /\d/, /[^\w\s]|_/].every((rule) => rule.test(password));

/**
 * The client's own record is left out of the search, so saving an unchanged login isn't refused.
 * The comparison is exact; callers trim a typed login and put it in lower case first. A taken one
 * throws before anything is written.
 */
function changeAlias({ bank }: Call, client: Client, alias: string): void {
  const taken = bank.books.clients.some((one) => one !== client && one.alias === alias);
  if (taken) throw new Refusal('AliasIsTaken');
  client.alias = alias;
}

/** Who the client is, and what the client may change about it. */
export const profile: Area = {
  services: {
    CB_GETCLIENT_BASE: (call) => {
      const { client, bank } = call;
      const passport = passportOf(bank, client.login);
      // Only current accounts can appear in `ACCOUNTSFORSMS`, and those already held in the
      // `notifiedAccounts` state are dropped from it below.
      const own = bank.books.accounts.filter(
        ({ kind, client: login }) => kind === 'current' && login === client.login,
      );
      return {
        SURNAME: client.surname,
        NAME: client.name,
        MIDDLENAME: client.patronymic,
        BIRTHDAY: client.birthday,
        PHONENO: client.phone,
        EMAIL: client.email,
        DOCUMENT: { NUM: client.passport },
        INN: client.inn,
        ADDRESSREG: client.address,
        ADDRESSLIVE: client.address,
        EXPPASSPORT: passport.isExpired ? 1 : 0,
        EXPPASSPORTSTATUS: passport.status,
        CODEWORD: client.codeWord ? 1 : 0,
        EXISTCODEWORK: client.codeWord ? 1 : 0,
        CHECKTESTCW: client.passedTest ? 1 : 0,
        ADVERTAGREE: client.advertising ? 1 : 0,
        ISDKBOCONNECTED: true,
        ISPHONEEXISTS: true,
        ACCOUNTSFORSMS: own
          .map(({ number }) => number)
          .filter((number) => !bank.state(notifiedAccounts).has(number)),
        ISVLPRCLIENT: 0,
        BENEFIT: String(hasBenefit(client)),
      } satisfies ClientBaseRecord;
    },

    CB_GETCLIENTRECLAMEINFO: ({ client }) => ({
      EMAIL: client.email,
      EMAILSTATUS: client.emailConfirmed ? 1 : 0,
      ADVERTAGREE: client.advertising ? 1 : 0,
      OPDAGREE: 1,
    }),

    /** `RESULTSTATUS` 1: a letter is on its way to the new address; 2: nothing is to be confirmed. */
    CB_REQUESTMAILCONFIRMATION: (call) => {
      const { client } = call;
      const email = call.text('MAIL').trim();
      // An empty address is allowed and removes the one on record; only a filled one has to look
      // like an address.
      if (email && !/^\S+@\S+\.\S+$/.test(email))
        throw new Refusal(-20751, 'Проверьте адрес почты');
      client.advertising = call.text('ADVERTAGREE') === '1';
      // Must run before the new address is stored, since it compares with the old one. A
      // confirmation survives only if the address is unchanged, and an unconfirmed address stays
      // unconfirmed.
      client.emailConfirmed &&= email === client.email;
      client.email = email;
      if (!email || client.emailConfirmed) {
        return { RESULTSTATUS: '2', RESULTTEXT: 'Изменения сохранены' };
      }
      return { RESULTSTATUS: 1, RESULTTEXT: 'Мы отправили письмо для подтверждения' };
    },

    /** No newer version, so the application shows no notice. */
    CB_GETACTUALVERSION: () => {
      return { VERSION: '1.4.85', TEXTMODAL: '', TEXTMENU: '' };
    },

    /** People to whom the client has sent money by phone or by account, the latest first. */
    SN_GETLASTTRANSFERS: ({ bank, client }) => {
      // Outgoing operations have negative amounts. Transfers to the client's own phone are left
      // out; a transfer by account whose party has no phone stays in.
      const sent = bank.books
        .operationsOf(client.login)
        .filter(({ party, way, amount }) => amount < 0 && (party?.phone || way === 'account'))
        .filter(({ party }) => party?.phone !== client.phone);
      // One key per operation, the phone or else the account. Below, an operation stays only where
      // its key first occurs: keys A, B, A keep the first two, so a recipient is listed once, with
      // the operation that comes first.
      const keys = sent.map(({ party }) => party?.phone ?? party?.account);
      return {
        OPERATIONS: sent
          .filter((_, index) => keys.indexOf(keys[index]) === index)
          .map(({ id, party }) => ({
            ID: id,
            FIO: party?.name,
            PHONE: party?.phone && `7${party.phone}`,
            BANK: party?.bank,
            ACCOUNTNUMBER: party?.account,
          })),
      };
    },
  },

  controls: {
    /** What the bank holds about a client. */
    profile: ({ books }, { login }) => books.clients.find((one) => one.login === login),

    /** The client follows the link in the letter. */
    'confirm-email': ({ books }, { login }) => {
      // Without an address there is nothing to confirm, and the flag stays as it was.
      const client = books.clients.find((one) => one.login === login);
      if (client?.email) client.emailConfirmed = true;
    },
  },

  openActions: {
    /** Login and password for whoever holds one of the bank's cards and knows its PIN; they sign in afterwards. */
    'models/user server/doRegistration': (call) => {
      const { bank } = call;
      void call.session;
      const card = bank.books.cards.find(
        ({ pan }) => pan === call.text('cardPan').replace(/\D/g, ''),
      );
      const client = bank.books.clients.find(({ login }) => login === card?.client);
      // Birthday and phone are cut to the form the books use: `1958-02-11T00:00:00` becomes
      // `1958-02-11`, and `79165552079` becomes `9165552079`.
      const matches =
        card?.pin === unwrapPassword(call.text('cardPin')) &&
        client?.birthday === call.text('birthday').slice(0, 10) &&
        client.phone === call.text('phone').replace(/\D/g, '').slice(-10);
      // An unknown card and a wrong PIN, birthday or phone all give the same code, so the reply
      // doesn't tell which of them failed.
      if (!card || !client || !matches) throw new Refusal('RegistrationFailed');
      // Comes before the password is stored, because a taken login throws and must leave the
      // client as it was. An empty login keeps the present one.
      changeAlias(call, client, call.text('userName').trim().toLowerCase() || client.alias);
      Object.assign(client, {
        password: unwrapPassword(call.text('newPin')),
        isPasswordTemporary: false,
      });
      return actionResult();
    },
  },

  actions: {
    'models/user server/setAlias': (call) => {
      const text = call.text('text').trim().toLowerCase();
      if (text) changeAlias(call, call.client, text);
      return actionResult();
    },

    'models/user server/setPassword': (call) => {
      const { client, session } = call;
      const password = unwrapPassword(call.text('password'));
      const old = unwrapPassword(call.text('oldPassword'));
      // An old password, if given, has to match even in a session that may set one without it. If
      // none is given, `maySetPassword` decides.
      if (old ? old !== client.password : !session.maySetPassword) {
        throw new Refusal('WrongOldPassword');
      }
      if (password === client.password) throw new Refusal('PasswordsMustNotMatch');
      if (!isStrong(password)) throw new Refusal('WeakPassword');
      client.password = password;
      // The session's permission is used up here, so the next change needs the old password.
      client.isPasswordTemporary = session.maySetPassword = false;
      return actionResult();
    },

    'models/user server/getPermissionList': () => {
      return selectResult({ Permission: [] });
    },

    'models/user server/setAvatar': (call) => {
      // A call without `data` removes the avatar.
      const { data, type } = (call.fields['avatar'] ?? {}) as { data?: string; type?: string };
      call.client.avatar = data ? { data, type: type ?? 'image/jpeg' } : undefined;
      return actionResult();
    },
  },
};
