import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AccordionItemComponent } from '@bank/ui-kit/accordion/accordion-item';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { CreditDetailModel } from '../../model/credit-detail-model';
import { gracePeriodsOf } from '../../model/grace-periods';

/** The grace periods of a credit card, each with its debt and how far it has run. */
@Component({
  selector: 'credit-free-periods',
  imports: [AccordionItemComponent, EmptyStateComponent, HintComponent, ProductSumComponent],
  templateUrl: './credit-free-periods.html',
  styleUrl: './credit-free-periods.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditFreePeriodsComponent {
  readonly creditInfo = input.required<CreditDetailModel>();

  protected readonly periods = computed(() => gracePeriodsOf(this.creditInfo()));
}
