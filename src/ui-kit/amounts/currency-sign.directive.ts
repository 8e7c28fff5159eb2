import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { currencySignMarkup } from '@bank/core/money/amount-text';
import { CurrencySignLYVDirective } from './currency-sign-lyv.directive';

/**
 * The sign of a currency in an element of its own. Where a template also has `currencySignLYV`,
 * that one writes its text sign instead.
 */
@Directive({ selector: '[currencySign]' })
export class CurrencySignDirective {
  /** A numeric currency code, or that of a metal or of miles. An empty one changes nothing. */
  readonly currencySign = input<string | number | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    if (inject(CurrencySignLYVDirective, { self: true, optional: true })) return;
    effect(() => {
      const code = this.currencySign();
      // The markup comes from the table of signs; nothing of the code is in it.
      if (code) host.innerHTML = currencySignMarkup(code);
    });
  }
}
