import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { CurrencyCalculatorComponent } from './currency-calculator';
import { CurrencyExchangeComponent } from './currency-exchange';

/** What the bank's rates are, and what an exchange would cost. */
@Component({
  selector: 'currency-exchange-layout',
  imports: [CurrencyCalculatorComponent, CurrencyExchangeComponent, IonContent, NewHeaderComponent],
  template: `
    <new-header label="Курсы валют" />
    <ion-content>
      <div class="currency-exchange-layout">
        <currency-exchange />
        <currency-calculator />
      </div>
    </ion-content>
  `,
  styles: `
    .currency-exchange-layout {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--gap-6);
      padding: var(--gap-2) var(--gutter) var(--gap-6);

      > currency-calculator {
        padding-top: var(--gap-6);
        border-top: 1px solid var(--line-strong);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CurrencyExchangeLayoutComponent {}
