import { Directive, effect, ElementRef, inject, Signal, untracked } from '@angular/core';
import { amountParts } from '@bank/core/money/amount-text';

export interface AmountLook {
  showFractions: boolean;
  showPlusSign: boolean;
  separator: string;
  hideZeroFraction: boolean;
}

/**
 * Fills its element with an amount: the roubles in one span, the separator and the kopecks in
 * another of the class `balance_kopek`. It writes when the amount changes, and a missing amount
 * removes what it wrote for the one before. An amount never breaks over two lines.
 */
@Directive({ host: { style: 'white-space: nowrap; font-variant-numeric: tabular-nums' } })
export abstract class AmountDisplay {
  protected abstract readonly amount: Signal<number | string | null | undefined>;
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _written: HTMLElement[] = [];

  constructor() {
    effect(() => {
      const amount = this.amount();
      untracked(() => this._write(amount));
    });
  }

  protected abstract look(): AmountLook;

  private _write(amount: number | string | null | undefined): void {
    if (amount === null || amount === undefined) {
      this._written.forEach((part) => part.remove());
      this._written = [];
      return;
    }
    const look = this.look();
    const { whole, fraction } = amountParts(amount);
    const kopecks = fraction.padEnd(2, '0');
    const plus = look.showPlusSign && Number.parseInt(whole, 10) > 0 ? '+' : '';
    this._written = [part(plus + whole)];
    if (look.showFractions && !(look.hideZeroFraction && kopecks === '00')) {
      this._written.push(part(look.separator + kopecks, 'balance_kopek'));
    }
    this._host.replaceChildren(...this._written);
  }
}

function part(text: string, className = ''): HTMLElement {
  const span = document.createElement('span');
  if (className) span.className = className;
  span.textContent = text;
  return span;
}
