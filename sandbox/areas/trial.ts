import type { Area } from '../calls/area.ts';
import type { Step } from '../calls/confirmations.ts';
import { serviceValue } from '../calls/replies.ts';
import { kopecksOf } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { ownAccount } from './accounts.ts';

export const trial: Area = {
  signings: { TRIAL: { purpose: 'для пробной операции' } },
  services: {
    /**
     * An order of the developer's showcase: it moves money between the client's own accounts once
     * the client has confirmed it.
     *
     * - `DEBITACCOUNT`, `CREDITACCOUNT`: from where, to where; both in the same currency.
     * - `AMOUNT`: roubles, as a number or a text with a point or a comma.
     * - `STEPS`: what the client is asked, in order and separated by commas: `code`, `address`
     *   (where to send the code), `consent` (agree to a question), `summary` (agree to the
     *   order as a transfer by phone number shows it). Without it: `code`.
     * - `LIFETIME`: seconds for which the code is good; 120 without it.
     * - `GUID`: of an accepted code of the type "TRIAL"; nothing is asked then.
     *
     * The reply's `Value` holds `OPERATIONID` and the new balance of the debited account, `REMAIN`.
     */
    CB_SANDBOX_TRIAL: (call) => {
      const { bank, client, session } = call;
      const from = ownAccount(call, call.text('DEBITACCOUNT'));
      const to = ownAccount(call, call.text('CREDITACCOUNT'));
      const amount = kopecksOf(call.fields['AMOUNT']);
      const order = { from, to, amount, title: `Перевод на счёт «${to.title}»` };
      bank.books.check(order);
      const carryOut = () => {
        const { out } = bank.books.move({ ...order, way: 'own', at: bank.now() });
        return serviceValue({ OPERATIONID: out.id, REMAIN: bank.books.available(from) / 100 });
      };
      if (call.text('GUID')) {
        bank.signings.spend(client, { type: 'TRIAL' }, call.text('GUID'));
        return carryOut();
      }

      const sum = (amount / 100).toLocaleString('ru-RU', { minimumFractionDigits: 2 });
      const { confirmations } = bank;
      const steps: Record<string, () => Step> = {
        code: confirmations.code(
          client,
          `для перевода ${sum} ₽`,
          Number(call.text('LIFETIME')) || 120,
        ),
        address: confirmations.address(client),
        consent: confirmations.consent(`Перевести ${sum} ₽ на счёт «${to.title}»?`),
        summary: confirmations.consent('Проверьте перевод', {
          PayeeBankId: ['Банк получателя', '100000000017'],
          PayeeName: ['Получатель', `${client.name} ${client.surname[0]}.`],
          Account: ['Счёт зачисления', to.title],
          Amount: ['Сумма', sum],
          IssuerFee: ['', '0'],
        }),
      };
      const asked = (call.text('STEPS') || 'code').split(',').map((name) => steps[name.trim()]);
      if (asked.some((step) => !step)) {
        throw new Refusal(-20001, `STEPS: ${Object.keys(steps).join(', ')}`);
      }
      return confirmations.ask(session, client, asked, carryOut);
    },
  },
};
