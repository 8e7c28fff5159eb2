import type { CheckReply, FeeReply } from '@bank/payments/engine/model/payment-replies';
import type { StepReply } from '@bank/payments/engine/model/vendor-records';
import type { Client } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { json, newTransaction } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { homesOf } from '../houses/accounts.ts';
import { UNIVERSAL_VENDOR, vendorBy, vendors } from './catalogue.ts';
import { scannedCodes } from './codes.ts';
import { accountIn, accountOf, checkValues, findPrepared, prepare } from './prepared.ts';
import { checkSum, feeOf, kopecksIn, roubles, type Values, valuesIn, verdictOf } from './vendor.ts';

const entries = (values: Values) =>
  Object.entries(values).map(([AddInfoKey, Value]) => ({ AddInfoKey, Value }));

const answering = (work: (call: Call) => object) => (call: Call) =>
  json(verdictOf(() => work(call)));

/** Who asks about which vendor, with what values. */
const question = (call: Call, vendorField = 'VendorId') => ({
  client: call.customer(call.fields['CustomerId']),
  vendor: vendorBy(call.text(vendorField)),
  values: valuesIn(call.fields['ADDITIONAL']),
});

/** What both kinds of check do first; `holder` is what the vendor knows of the account's owner. */
function check(call: Call, wantsBills: boolean) {
  const { client, vendor, values } = question(call);
  const { PaymentType } = (call.fields['ClientInfo'] ?? {}) as { PaymentType?: string };
  if (PaymentType === 'QR' && !call.bank.state(scannedCodes).has(call.text('Id'))) {
    throw new Refusal('5', 'Отсканируйте код ещё раз');
  }
  if (vendor.steps || vendor.code === UNIVERSAL_VENDOR || Boolean(vendor.bills) !== wantsBills) {
    throw new Refusal('6', 'Этому получателю платят иначе');
  }
  checkValues(vendor, values);
  const account = accountIn(vendor, values);
  return { client, vendor, values, account, holder: holderOf(client, account, values['FIO']) };
}

/** Whom the account belongs to. Of a home it is known, and nobody pays for it under another name. */
function holderOf(client: Client, account: string, payer?: string): Values {
  const homes = homesOf(account);
  if (!homes.length) {
    return {
      FIO: `${client.surname} ${client.name[0]}. ${client.patronymic[0]}.`,
      ADR: client.address.replace(/^\d+, /, ''),
    };
  }
  const home = payer ? homes.find(({ holder }) => holder === payer) : homes[0];
  if (!home) throw new Refusal('3', 'По этому лицевому счёту платит другой человек');
  return { FIO: home.holder, ADR: home.address };
}

/** What comes before a payment: the real vendor, the check or the steps, and the fee. */
export const vendorChecking: Area = {
  paths: {
    'POST /lyv-vendrix/univers-vendor-info': answering((call) => {
      const { client, values } = question(call);
      const vendor = vendors.find(({ numbers }) => numbers?.test(values['ActualPhone'] ?? ''));
      if (!vendor) throw new Refusal('3', 'Оператор не найден');
      const { id } = prepare(call.bank, { client, vendor, values, isUnfinished: true });
      return { Id: id, AddInfo: entries({ ActualVendor: vendor.code }) };
    }),

    'POST /lyv-vendrix/pupay-check': answering((call) => {
      const { client, vendor, values, holder, account } = check(call, false);
      const isTold = ([name]: string[]) => vendor.fields.some((field) => field.name === name);
      const told: Values = Object.fromEntries(Object.entries(holder).filter(isTold));
      if (vendor.debt) {
        told['SumSTrs'] = roubles(accountOf(call.bank, vendor, account, vendor.debt).debt);
      }
      const { id } = prepare(call.bank, { client, vendor, values });
      return { Id: id, AWTranId: newTransaction(), AddInfo: entries(told) } satisfies CheckReply;
    }),

    /** Each bill has an account of its own: the payer's, a hyphen and the number of the service. */
    'POST /lyv-vendrix/multi-pay-info-v2': answering((call) => {
      const { client, vendor, values, holder, account } = check(call, true);
      const bills = (vendor.bills?.services ?? []).map(({ name, price, meter }, index) => {
        const own = `${account}-0${index + 1}`;
        const { debt, balance } = accountOf(call.bank, vendor, own, price);
        const state: Values =
          vendor.bills?.kind === 'debt'
            ? { ...holder, SumSTrs: roubles(debt) }
            : { FIO_CHILD: `${client.surname} Алиса, 3 «Б»`, balance: roubles(balance) };
        const named = { [vendor.fields[0].name]: own, SERVICE: name, SERVICE_ID: `${index + 1}` };
        return { AddInfo: entries({ ...named, ...state, ...(meter && { [meter]: '' }) }) };
      });
      const { id } = prepare(call.bank, { client, vendor, values, isUnfinished: true });
      return { Id: id, Data: bills } satisfies CheckReply;
    }),

    /** Each call brings the values of the step before. A payment that the service has forgotten starts anew. */
    'POST /lyv-vendrix/pupay-step': answering((call) => {
      const { client, vendor, values } = question(call);
      const steps = vendor.steps ?? [];
      const index = Number(call.text('Step')) - 1;
      if (!steps[index]) throw new Refusal('6', 'Такого шага нет');
      const payment =
        index === 0
          ? prepare(call.bank, { client, vendor, values })
          : findPrepared(call.bank, client, call.text('Id'));
      if (payment?.vendor !== vendor || payment.isPaid) {
        return {
          Error: '7',
          Message: 'Время заполнения истекло. Начните заново',
          NeedResetForm: true,
        };
      }
      for (const { ID, Name, Req } of index ? steps[index - 1](payment.values).fields : []) {
        if (Req && !values[String(ID)]) throw new Refusal('3', `Проверьте поле «${String(Name)}»`);
      }
      const entered = { ...payment.values, ...values };
      const { fields, fixedSum } = steps[index](entered);
      const isFinal = index === steps.length - 1;
      Object.assign(payment, { values: entered, sum: fixedSum, isUnfinished: !isFinal });
      return {
        Id: payment.id,
        Step: isFinal ? 'Final' : String(index + 1),
        PayInfo: { Summa: fixedSum ? roubles(fixedSum) : '' },
        FormConstructor: fields.map((field, at) => ({ ...field, Order: at + 1 })),
      } satisfies StepReply;
    }),

    /** The fee is written with a comma. A bill is executed under the `Id` of this reply. */
    'POST /lyv-vendrix/pupay-commission': answering((call) => {
      const { client, vendor, values } = question(call, 'Id');
      const sum = kopecksIn(call.fields['Summa']);
      checkSum(vendor, sum);
      const fee = feeOf(vendor, values, sum, client);
      const { id } = prepare(call.bank, {
        client,
        vendor,
        values,
        sum,
        isUnfinished: !vendor.bills,
      });
      return { Id: id, Commis: fee ? roubles(fee).replace('.', ',') : '0' } satisfies FeeReply;
    }),
  },
};
