import { Component, effect, input, ViewEncapsulation } from '@angular/core';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { BankAmount } from '@bank/core/money/bank-amount';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CreditScheduleGroup, CreditScheduleYearGroup } from '../../model/credit-schedule-groups';
import { CreditScheduleRowViewModel } from '../../model/credit-schedule-models';

/** Years that open and close; a single one is open from the start. */
@Component({
  selector: 'credit-payment-schedule-row-year',
  imports: [ProductSumComponent, SvgComponent],
  templateUrl: './credit-payment-schedule-row-year.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditPaymentScheduleRowYearComponent {
  readonly itemYear = input.required<readonly CreditScheduleYearGroup[]>();

  protected readonly day = formatDateDots;

  constructor() {
    effect(() => {
      const years = this.itemYear();
      if (years.length === 1) years[0].ToggleShowShedules(true);
    });
  }

  protected isShown(sum: BankAmount | undefined): boolean {
    return !!sum && sum.VALUE >= 0;
  }

  protected partsOf({ DecrSum, Prcsum, DebtSum }: CreditScheduleRowViewModel) {
    return [
      { label: ' Основной долг: ', sum: DecrSum },
      { label: ' Процент: ', sum: Prcsum },
      { label: ' Осталось выплатить: ', sum: DebtSum },
    ].filter(({ sum }) => this.isShown(sum));
  }
}

/** The years of one tab. */
@Component({
  selector: 'credit-payment-schedule-row',
  imports: [CreditPaymentScheduleRowYearComponent],
  template:
    '<credit-payment-schedule-row-year class="payment-schedule__years" [itemYear]="group().Items" />',
  encapsulation: ViewEncapsulation.None,
})
export class CreditPaymentScheduleRowComponent {
  readonly group = input.required<CreditScheduleGroup>();
}
