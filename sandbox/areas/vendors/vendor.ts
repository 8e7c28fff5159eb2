import type { StepFieldRecord } from '@bank/payments/engine/model/vendor-records';
import type { Client, Kopecks } from '../../books/records.ts';
import { Refusal } from '../../refusals.ts';

/** What a client has filled in, by the names of the fields. */
export type Values = Record<string, string>;

export interface Group {
  code: string;
  name: string;
  parent?: string;
  symbol: string;
  colour: string;
  /** Of its payments in the books, and their merchant category code. */
  category: string;
  mcc: string;
}

export interface Field {
  name: string;
  title: string;
  /** `asked` on step one, `optional` on step two, `told` by the vendor's check. */
  role: 'asked' | 'optional' | 'told';
  type?: 'String' | 'Date' | 'MaskList';
  hint?: string;
  pattern?: string;
  length?: number;
  keyboard?: '%Integer' | '%Number_Phone';
  mask?: object;
  choices?: readonly string[];
  /** The part of a payment code that fills it. */
  fromCode?: string;
}

/** A step of a form that the service builds, in the form of the wire. */
export interface Step {
  fields: StepFieldRecord[];
  /** A sum that the client can't change. */
  fixedSum?: Kopecks;
}

export interface Service {
  name: string;
  /** What a month costs at most, in roubles. */
  price: number;
  /** The field in which its meter is read. */
  meter?: string;
}

export interface Vendor {
  code: string;
  name: string;
  group: string;
  symbol: string;
  /** The first one is the payer's account. */
  fields: readonly Field[];
  /** Where it is offered; everywhere without them. */
  regions?: readonly string[];
  /** In roubles. */
  limits?: readonly [least: number, most: number];
  fee?: { percent: number; least?: number };
  /** The check tells a debt of up to so many roubles, and an autopayment may follow it. */
  debt?: number;
  /** The check answers with a bill for each service. */
  bills?: { kind: 'debt' | 'balance'; services: readonly Service[] };
  /** Each gets what has been entered so far; the last one is "Final". */
  steps?: readonly ((values: Values) => Step)[];
  /** A mobile operator's numbers. */
  numbers?: RegExp;
  /** What the service says of it beside its form, as "CheckELS". */
  properties?: Values;
  /** More words by which the search finds it. */
  words?: string;
}

export const idOf = (code: string) => `Direct||${code}`;

export const roubles = (sum: Kopecks) => (sum / 100).toFixed(2);

export const kopecksIn = (text: unknown): Kopecks =>
  Math.round(Number(String(text ?? '').replace(',', '.')) * 100);

/** A number that is the same for the same texts: vendors' requisites and payers' debts are made of it. */
export const fingerprint = (...texts: string[]) =>
  [...texts.join('|')].reduce((sum, letter) => (sum * 131 + letter.charCodeAt(0)) % 99_999_989, 7);

/** Pays no fees to vendors. */
export const hasBenefit = (client: Client) => client.login === 'second';

/** A home, whose account has two Russian letters, is paid for without a fee: "Мой дом" promises so. */
export function feeOf({ fee }: Vendor, values: Values, sum: Kopecks, client: Client): Kopecks {
  const isHome = /^\d\d[А-ЯЁ]{2}/i.test(values['EXTERNAL'] ?? '');
  if (!fee || isHome || hasBenefit(client)) return 0;
  return Math.max(Math.round((sum * fee.percent) / 100), (fee.least ?? 0) * 100);
}

export const limitsOf = (vendor: Vendor) => vendor.limits ?? [1, 100_000];

export function checkSum(vendor: Vendor, sum: Kopecks): void {
  const [least, most] = limitsOf(vendor);
  if (sum >= least * 100 && sum <= most * 100) return;
  throw new Refusal('4', `Сумма платежа должна быть от ${least} до ${most} рублей`);
}

/** The list `ADDITIONAL` by names. */
export function valuesIn(list: unknown): Values {
  const fields = (Array.isArray(list) ? list : []) as { FIELDNAME: string; FIELDVALUE: unknown }[];
  return Object.fromEntries(fields.map((one) => [one.FIELDNAME, String(one.FIELDVALUE ?? '')]));
}

/** The service says yes and no inside a good reply, by `Error`. */
export function verdictOf(work: () => object): Record<string, unknown> {
  try {
    return { Error: '0', ...work() };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return { Error: String(error.code), Message: error.message, Messages: [error.message] };
  }
}
