import { Component, inject, ViewEncapsulation } from '@angular/core';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CalcFormManager } from '../../calc-form-manager';

/** What an exchange at the bank's rates comes to, from either side. */
@Component({
  selector: 'currency-calculator',
  imports: [AlertComponent, AmountControl, LoaderComponent, SelectControl],
  providers: [CalcFormManager],
  template: `
    @let form = manager.model;
    <h2 class="currency-calculator__title">Валютный калькулятор</h2>
    <div class="currency-calculator__form">
      <div class="currency-calculator__row">
        <amount-control disable-margin [model]="form.amountTo" [form]="form.Form" />
        <select-control disable-margin [model]="form.curTo" [form]="form.Form" />
      </div>
      <div class="currency-calculator__row">
        <amount-control disable-margin [model]="form.amountFrom" [form]="form.Form" />
        <select-control disable-margin [model]="form.curFrom" [form]="form.Form" />
      </div>
      <loader typeBg="transparent" [loading]="form.Loading" />
    </div>
    @if (manager.showMessage()) {
      <tv-alert type="attention" withIcon [disabledParts]="withoutParts">
        Одной из валют расчета должен быть рубль.
      </tv-alert>
    }
    <tv-alert type="default" withIcon [disabledParts]="withoutParts">
      Расчеты в калькуляторе производятся на основании безналичных курсов банка. Для совершения
      валютных операций необходимо обратиться в банк.
    </tv-alert>
    @if (form.RateError) {
      <tv-alert type="error" withIcon [disabledParts]="withoutParts">
        Ошибка запроса курсов валют.
      </tv-alert>
    }
  `,
  styles: `
    currency-calculator {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--gap-3);
    }

    .currency-calculator {
      &__title {
        margin: 0;
        color: var(--title);
        font: var(--type-h2);
      }

      &__form {
        position: relative;
        display: grid;
        gap: var(--gap-3);

        > loader > .loader {
          position: absolute;
        }
      }

      &__row {
        display: grid;
        grid-template-columns: minmax(0, 1fr) 156px;
        gap: var(--gap-2);
        // Amounts as high as the currencies beside them.
        --amount-size: 20px;
        --amount-line: 22px;
        --label-lines: 0.7273;
        --below: 8px;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CurrencyCalculatorComponent {
  protected readonly manager = inject(CalcFormManager);
  protected readonly withoutParts = ['Header', 'Aside'];
}
