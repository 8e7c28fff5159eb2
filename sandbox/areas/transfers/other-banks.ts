import type { Kopecks, Party } from '../../books/records.ts';

export const OWN_BANK = '100000000901';
export const PARTNER_BANK = '100000000111';

export interface Member {
  id: string;
  title: string;
  bic: string;
  /** Whether it gives its clients' money out on request; absent where it knows no such requests. */
  sends?: boolean;
}

/** The members of the Faster Payments System, in the order in which it lists them. */
export const members: readonly Member[] = [
  { id: '100000000031', title: 'Банк «Алтай-Капитал»', bic: '040199731' },
  { id: '100000000008', title: 'Банк «Берег»', bic: '044599708', sends: true },
  { id: '100000000042', title: 'Волжский кредит', bic: '042299742', sends: false },
  { id: '100000000013', title: 'Городской сберегательный', bic: '044599713', sends: true },
  { id: '100000000007', title: 'Купеческий банк', bic: '044599707', sends: true },
  { id: PARTNER_BANK, title: 'Сбербанк', bic: '044599711', sends: true },
  { id: '100000000004', title: 'Северный банк', bic: '044099704', sends: true },
  { id: OWN_BANK, title: 'Травен Банк', bic: '044599901', sends: true },
  { id: '100000000055', title: 'Уральский торговый банк', bic: '046599755' },
];

const people: Record<string, { name: string; bankId: string }> = {
  '9135557081': { name: 'Елена Викторовна С.', bankId: '100000000004' },
  '9165552940': { name: 'Андрей Николаевич С.', bankId: '100000000008' },
  '9265550316': { name: 'Ольга Дмитриевна К.', bankId: '100000000008' },
  '9215550962': { name: 'Анна Романовна И.', bankId: '100000000004' },
  '9104427581': { name: 'Галина Петровна С.', bankId: PARTNER_BANK },
};

export const defaultBankOf = (phone: string) => people[phone]?.bankId;

/** Whom another bank knows by a number. It knows nobody by one that ends in four zeros. */
export function holderOf(number: string): string | undefined {
  return number.endsWith('0000') ? undefined : (people[number]?.name ?? 'Алексей Сергеевич В.');
}

export const partyAt = ({ id, title }: Member, name: string): Party => ({
  name,
  bank: title,
  bankId: id,
});

/** A share of the amount, in whole kopecks. */
export const percentOf = (amount: Kopecks, percent: number): Kopecks =>
  Math.round((amount * percent) / 100);
