/*
 * Lists a client's standing debit authorisations, prints the notice that cancels one, and revokes
 * it by a code. Calls name an authorisation by personal account and recipient code; the code is
 * sent and then checked against the same signed subject. The lists live in the bank's state by
 * login, and a revocation removes the entry from that shared list.
 */
import type { NonAcceptRecord } from '@bank/templates/model/non-accept-model';
import { accounts } from '../../books/seed/products.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import { bankFile } from '../../web/pdf.ts';

const home = {
  ADDRESS: 'г. Москва, ул. Сущёвский Вал, д. 23, кв. 84',
  ACCOUNT_NO: accounts.current.number,
};

const authorisations = () =>
  new Map([
    [
      'demo',
      [
        {
          ...home,
          PERSONAL_ACCOUNT: '3017745208',
          RECIPIENT_CODE: 412,
          RECIPIENT_NAME: 'Водоканал «Родник»',
          MAX_VALUE: 2000,
        },
        {
          ...home,
          PERSONAL_ACCOUNT: '6650913374',
          RECIPIENT_CODE: '87',
          RECIPIENT_NAME: 'Газоснабжение «Огонёк»',
          MAX_VALUE: '',
        },
      ] satisfies NonAcceptRecord[],
    ],
  ]);

/**
 * For a client with an entry in the map this is the stored array itself, which the revocation
 * changes in place. Others get a new empty array.
 */
const listOf = ({ bank, client }: Call) => bank.state(authorisations).get(client.login) ?? [];

function named(call: Call) {
  // The recipient code may be a number or a text in the records, such as 412 and '87', so it is
  // compared as text. Both fields have to match.
  const entry = listOf(call).find(
    (one) =>
      one.PERSONAL_ACCOUNT === call.text('PERSONALACCOUNT') &&
      String(one.RECIPIENT_CODE) === call.text('RECIPIENTCODE'),
  );
  if (!entry) throw new Refusal(-20750, 'Заранее данный акцепт не найден');
  return { entry, signed: { type: 'PAYER', subject: entry.PERSONAL_ACCOUNT } };
}

/**
 * Looks the authorisation up anew, so it works just while the entry is still in the list.
 */
function noticeOf(call: Call) {
  const { entry } = named(call);
  const { surname, name, patronymic } = call.client;
  return bankFile('Заявление об отмене акцепта', 'Заявление об отмене заранее данного акцепта', [
    `Я, ${surname} ${name} ${patronymic}, прошу прекратить оплату требований получателя с моего счёта.`,
    {
      facts: [
        ['Получатель', entry.RECIPIENT_NAME],
        ['Лицевой счёт', entry.PERSONAL_ACCOUNT],
        ['Счёт списания', entry.ACCOUNT_NO],
      ],
    },
  ]);
}

/** Standing debit authorisations, and their revocation by a code. */
export const nonAccepts: Area = {
  controls: {
    // A login without authorisations gives an empty list, not an error.
    authorisations: (bank, { login }) => bank.state(authorisations).get(String(login)) ?? [],
  },

  services: {
    CB_GETPAYERLIST: (call) => ({ PAYERS_LIST: listOf(call) }),

    CB_PRINTCANCELPAYERAPP: (call) => noticeOf(call),

    CB_PAYERSENDSMS: (call) => {
      const sent = call.bank.signings.send(call.client, named(call).signed, 'для отмены акцепта');
      return { TRYING: sent.ATTEMPTNO, ATTEMPTLEFT: sent.ATTEMPTLEFT, LifeTime: 180 };
    },

    /** Gives the signed notice back. */
    CB_PAYERCHECKSMSCODE: async (call) => {
      const { entry, signed } = named(call);
      if (!call.bank.signings.accept(call.client, signed, call.text('CODE'))) {
        throw new Refusal(-20759, 'Неверный код');
      }
      // The notice is made before the entry is removed; in the opposite order its lookup would end
      // in the refusal -20750.
      const notice = await noticeOf(call);
      // Splicing changes the stored array, so later lists no longer show the entry. It is found by
      // identity, as named returns the very object from the list.
      listOf(call).splice(listOf(call).indexOf(entry), 1);
      return notice;
    },
  },
};
