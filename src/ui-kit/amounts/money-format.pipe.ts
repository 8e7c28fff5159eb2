import { Pipe, PipeTransform } from '@angular/core';
import { groupDigits } from '@bank/core/money/amount-text';
import { readAmount } from '@bank/core/money/kopecks';

/** An amount as forms show it, with a point, and back: 4 321.50. It cuts what it doesn't show and never rounds. */
@Pipe({ name: 'moneyFormat' })
export class MoneyFormatPipe implements PipeTransform {
  readonly DECIMAL_SEPARATOR = '.';
  readonly THOUSANDS_SEPARATOR = ' ';

  transform(value: number | string | null | undefined, fraction = 2): string {
    const amount = (typeof value === 'number' ? value : readAmount(value)) || 0;
    // Six decimals are more than any amount has, and fewer than the noise of a binary number.
    const [whole, decimals] = Math.abs(amount).toFixed(6).split('.');
    const kopecks = fraction > 0 ? this.DECIMAL_SEPARATOR + decimals.slice(0, fraction) : '';
    const minus = amount < 0 && /[1-9]/.test(whole + kopecks) ? '-' : '';
    return minus + groupDigits(whole).replaceAll(' ', this.THOUSANDS_SEPARATOR) + kopecks;
  }

  /** The plain number text; empty for zero. */
  parse(text: string | null | undefined, fraction = 2): string {
    const [whole, decimals = ''] = (text ?? '').replace(/\s/g, '').split(/[.,]/);
    const shown = fraction > 0 && Number.parseInt(decimals, 10) > 0;
    const kopecks = decimals.padEnd(fraction, '0').slice(0, fraction);
    const result = shown ? whole + this.DECIMAL_SEPARATOR + kopecks : whole;
    return Number(result) === 0 ? '' : result;
  }
}
