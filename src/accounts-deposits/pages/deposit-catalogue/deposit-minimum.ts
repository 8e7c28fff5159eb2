import { Component, input, ViewEncapsulation } from '@angular/core';
import { ControlModel } from '@bank/forms/model/control-model';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';

/** Stands around an amount's field and names the smallest amount under it, while the field shows no error there. */
@Component({
  selector: 'deposit-minimum',
  imports: [ProductSumComponent],
  template: `
    <ng-content />
    @if (amount() && !control()?.showErrorMessage) {
      <p class="deposit-minimum__text">
        от <product-sum format="whole" [amount]="amount()" [currency]="currency()" />
      </p>
    }
  `,
  styles: `
    deposit-minimum {
      position: relative;
      display: flow-root;
      padding-bottom: var(--gap-3);
    }

    .deposit-minimum__text {
      position: absolute;
      bottom: var(--gap-4);
      left: var(--gap-4);
      color: var(--text-soft);
      font: var(--type-note);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositMinimumComponent {
  readonly amount = input<number>();
  readonly currency = input<number>();
  readonly control = input<ControlModel | null>();
}
