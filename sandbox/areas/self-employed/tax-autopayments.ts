/*
 * Lists, creates and stops the automatic payments of one tax, kept in the bank's state as a single
 * list for all clients. Stopping one clears its owner but leaves the entry in place, because new
 * identifiers are counted from the length of the list.
 */
import type { Bank } from '../../bank.ts';
import type { Area } from '../../calls/area.ts';
import { Refusal } from '../../refusals.ts';

interface Autopayment {
  id: number;
  client: string;
  account: string;
}

const autopayments = (_bank: Bank): Autopayment[] => [];

/** What debits the tax on professional income by itself. Nobody has one at first. */
export const taxAutopayments: Area = {
  services: {
    /** A client without one gets a reply without the list. */
    CB_GETAUTOPAYMENTLIST: ({ bank, client }) => {
      const own = bank.state(autopayments).filter((one) => one.client === client.login);
      const AUTOPAYMENT = own.map(({ id, account }) => ({ ID: id, ACCOUNTNO: account }));
      return own.length ? { AUTOPAYMENT } : {};
    },

    CB_CREATEAUTOPAYMENT: (call) => {
      const { bank, client, fields } = call;
      const account = bank.books.account(call.text('ACCOUNTNO'));
      // An unknown account gives undefined here and fails the comparison, so it gets the same
      // refusal as somebody else's account.
      if (account?.client !== client.login || account.kind !== 'current') {
        throw new Refusal(-20701, 'Счёт не найден');
      }
      if (account.currency !== '810') {
        throw new Refusal(-20702, 'Налог списывается только с рублёвого счёта');
      }
      // Without AUTOPFIELDS, REPEAT is undefined and the request is refused below.
      const { REPEAT } = (fields['AUTOPFIELDS'] ?? {}) as { REPEAT?: boolean };
      if (call.text('VENDOR') !== '24808' || !REPEAT) {
        throw new Refusal(-20703, 'Такой автоплатёж создать нельзя');
      }
      const all = bank.state(autopayments);
      // The first is 5 210 401, the next 5 210 402. Removing entries would make numbers repeat.
      const id = 5_210_400 + all.length + 1;
      all.push({ id, client: client.login, account: account.number });
      return { ID: id };
    },

    CB_STOPAUTOPAYMENT: (call) => {
      const all = call.bank.state(autopayments);
      // ID must come as a number, since === doesn't match the same digits as text.
      const found = all.findIndex(
        ({ id, client }) => id === call.fields['ID'] && client === call.client.login,
      );
      if (found < 0) throw new Refusal(-20704, 'Автоплатёж не найден');
      // Its number is not given to another.
      all[found] = { ...all[found], client: '' };
      return {};
    },
  },
};
