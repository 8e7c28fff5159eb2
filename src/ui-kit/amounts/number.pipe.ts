import { Pipe, PipeTransform } from '@angular/core';
import { groupDigits } from '@bank/core/money/amount-text';
import { readAmount } from '@bank/core/money/kopecks';

/** An amount as plain text: 9 876,50. A missing one is 0,00; a value that is no amount is empty. */
@Pipe({ name: 'number' })
export class NumberPipe implements PipeTransform {
  transform(value: number | string | null | undefined): string {
    const amount = typeof value === 'string' && value ? readAmount(value) : Number(value ?? 0);
    if (amount === null || Number.isNaN(amount)) return '';
    const [whole, fraction] = amount.toFixed(2).split('.');
    return `${groupDigits(whole)},${fraction}`;
  }
}
