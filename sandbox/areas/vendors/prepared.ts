import { randomUUID } from 'node:crypto';
import type { Bank } from '../../bank.ts';
import type { Client, Kopecks } from '../../books/records.ts';
import { Refusal } from '../../refusals.ts';
import { fingerprint, type Values, type Vendor } from './vendor.ts';

/** A payment that the service has checked or priced: the bank executes no other, and each once. */
export interface Prepared {
  id: string;
  client: Client;
  vendor: Vendor;
  values: Values;
  /** Where the service has fixed it, or priced a bill. */
  sum?: Kopecks;
  /** A form in steps has not come to its last one. */
  isUnfinished?: boolean;
  isPaid?: boolean;
}

const prepared = () => new Map<string, Prepared>();
/** What has been paid since the bank opened, by vendor and account. */
const received = () => new Map<string, Kopecks>();

export function prepare(bank: Bank, payment: Omit<Prepared, 'id'>): Prepared {
  const made = { ...payment, id: randomUUID() };
  bank.state(prepared).set(made.id, made);
  return made;
}

export function findPrepared(bank: Bank, client: Client, id: unknown): Prepared | undefined {
  const payment = bank.state(prepared).get(String(id));
  return payment?.client === client ? payment : undefined;
}

/** The payer's account with the vendor; its letters may have been typed in either case. */
export const accountIn = (vendor: Vendor, values: Values) =>
  (values[vendor.fields[0].name] ?? '').toUpperCase();

/** Refuses what a vendor would not take. An account that ends in 0000 is known to none. */
export function checkValues(vendor: Vendor, values: Values): void {
  for (const { name, title, role, pattern } of vendor.fields) {
    const value = values[name];
    const isWrong = value ? pattern && !new RegExp(pattern).test(value) : role === 'asked';
    if (isWrong) throw new Refusal('3', `Проверьте поле «${title}»`);
  }
  if (accountIn(vendor, values).endsWith('0000')) {
    throw new Refusal('3', 'Получатель не нашёл такой номер. Проверьте его и попробуйте снова');
  }
}

/** An account starts with a charge between half of `price` roubles and all of it; payments lessen it. */
export function accountOf(bank: Bank, vendor: Vendor, account: string, price: number) {
  const charged = price * 50 + (fingerprint(vendor.code, account) % (price * 50));
  const paid = bank.state(received).get(`${vendor.code} ${account}`) ?? 0;
  return { debt: Math.max(0, charged - paid), balance: charged + paid };
}

export function credit(bank: Bank, vendor: Vendor, account: string, sum: Kopecks): void {
  const key = `${vendor.code} ${account}`;
  bank.state(received).set(key, (bank.state(received).get(key) ?? 0) + sum);
}
