import { parseAmount, toKopecks } from '@bank/core/money/kopecks';
import { SelectItemModel } from '@bank/forms/model/select-item-model';

/** A part of a kopeck is kept: amount × rate ÷ 100 as a decimal text. */
export function vatAmount(amount: number, rate: string): string {
  const [whole, fraction = ''] = String(parseAmount(rate)).split('.');
  // In whole numbers throughout: the amount's two digits, the rate's own, and two of the per cent.
  const digits = 4 + fraction.length;
  const tax = BigInt(toKopecks(amount)) * BigInt(whole + fraction);
  const text = tax.toString().padStart(digits + 1, '0');
  return `${text.slice(0, -digits)}.${text.slice(-digits)}`.replace(/\.?0+$/, '');
}

export const vatItem = (rate: string): SelectItemModel<string> =>
  new SelectItemModel(rate, `${rate}%`);
