import { Directive, effect, ElementRef, inject, input } from '@angular/core';

const signs: Readonly<Record<string, string>> = {
  643: '₽',
  810: '₽',
  840: '$',
  978: '€',
  month: 'мес',
};

/** The sign of a currency, or of months, as plain text after an amount; nothing for any other code. */
@Directive({ selector: '[currencySignLYV], [currencySign]', host: { class: 'currency' } })
export class CurrencySignLYVDirective {
  readonly currencySignLYV = input<string | number | null>();
  readonly currencySign = input<string | number | null>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const sign = document.createTextNode('');
    effect(() => {
      sign.data = signs[this.currencySignLYV() ?? this.currencySign() ?? ''] ?? '';
      if (sign.parentNode === host) return;
      host.firstChild?.remove();
      host.append(sign);
    });
  }
}
