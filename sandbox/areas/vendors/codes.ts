import { randomUUID } from 'node:crypto';
import type { Area } from '../../calls/area.ts';
import { json } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { groupOf, HOUSE_VENDOR, vendorBy, vendors } from './catalogue.ts';
import { listRecord, requisitesOf, wholeRecord } from './records.ts';
import { idOf, roubles, type Values, verdictOf } from './vendor.ts';

/** The identifiers of the codes whose vendors were asked for. */
export const scannedCodes = () => new Set<string>();

function codeOf(header: string, vendorCode: string, more: Values): string {
  const payee = requisitesOf(vendorBy(idOf(vendorCode)));
  const parts = {
    Name: payee.Legal_SName,
    PersonalAcc: payee.Pay_Acc,
    BankName: payee.Bank,
    BIC: payee.BIK,
    CorrespAcc: payee.KC,
    PayeeINN: payee.INN,
    ...more,
  };
  return [header, ...Object.entries(parts).map((part) => part.join('='))].join('|');
}

const windows1251 = new TextDecoder('windows-1251').decode(Uint8Array.from(Array(256).keys()));

/** As a scanner reads such a code: a character for each byte. */
const misread = (text: string) =>
  String.fromCharCode(...[...text].map((letter) => windows1251.indexOf(letter)));

/** Bills as a scanner delivers them, for journeys and demonstrations. */
export const paymentCodes = {
  /** One vendor; the code fills its form and names 690,00. */
  utf8: codeOf('ST00012', 'pautinka', { PersAcc: '40118826', Sum: '69000' }),
  /** A utility and the house's common bill beside it; names 1 234,56. */
  windows1251: misread(codeOf('ST00011', 'svetoch', { PersAcc: '5104428817', Sum: '123456' })),
  /** The bill of a home whose account has three recipients. */
  home: codeOf('ST00012', HOUSE_VENDOR, { PersAcc: '45ОБ700214' }),
  /** Its vendor sends the form in steps. */
  fine: codeOf('ST00012', 'fines', { PersAcc: '7712345678', Sum: '75000' }),
  /** The child's name is still to be typed. */
  partial: codeOf('ST00012', 'delfin', { PersAcc: '20260417', Sum: '620000' }),
  /** Nobody of the catalogue: a payment by bank details. */
  noVendor: codeOf('ST00012', 'lapa', {
    Name: 'ООО «Стройдвор»',
    PayeeINN: '7728168971',
    Purpose: 'Оплата по счёту № 17',
    Sum: '480000',
  }),
  broken: 'ST00012|Name=',
};

function read(code: string): Values {
  const [header, ...parts] = code.split('|');
  const values: Values = Object.fromEntries(parts.map((part) => part.split(/=(.*)/, 2)));
  if (!/^ST0001\d$/.test(header.trim()) || !values['PersonalAcc']) {
    throw new Refusal('5', 'В этом коде нет реквизитов платежа');
  }
  // A code counts its sum in kopecks.
  return Number(values['Sum']) ? { ...values, SumSTrs: roubles(Number(values['Sum'])) } : values;
}

/** Payments by a bill's code. */
export const vendorCodes: Area = {
  paths: {
    /** `Error` "1": the code is sound, and none of the vendors takes it. */
    'POST /lyv-vendrix/qr-vendors': (call) =>
      json(
        verdictOf(() => {
          const QRData = read(call.text('QR'));
          const payee = vendors.find((one) => requisitesOf(one).INN === QRData['PayeeINN']);
          if (!payee) return { Error: '1', Messages: ['Получатель не найден'], QRData };
          const house = vendorBy(idOf(HOUSE_VENDOR));
          const isUtility = groupOf(payee).mcc === groupOf(house).mcc;
          const Id = randomUUID();
          call.bank.state(scannedCodes).add(Id);
          const takers = new Set(isUtility ? [payee, house] : [payee]);
          return { Id, QRData, Vendors: [...takers].map(listRecord) };
        }),
      ),

    'POST /lyv-vendrix/qr-vendor-data': (call) =>
      json(
        verdictOf(() => {
          const QRData = read(call.text('QR'));
          return { QRData, Vendor: wholeRecord(vendorBy(call.text('Id')), QRData) };
        }),
      ),
  },
};
