/*
 * Lays out up to three terms of a case as a description list, read straight from the model. A row
 * whose value is missing is left out together with its heading.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { CreditCaseModel } from '../../model/credit-case-model';

/** What an application is about: its sum, its rate and its term. */
@Component({
  selector: 'credit-case-terms',
  imports: [ProductSumComponent],
  template: `
    @let terms = creditCase().Terms;
    <dl class="credit-case-terms">
      @if (terms.sum; as sum) {
        <div class="credit-case-terms__sum">
          <dt>{{ terms.sumTitle }}</dt>
          <dd>
            <product-sum format="number" [amount]="sum.VALUE" [currency]="sum.CURRENCY" />
          </dd>
        </div>
      }
      @if (creditCase().Rate; as rate) {
        <div>
          <dt>Ставка</dt>
          <dd>{{ rate }}%</dd>
        </div>
      }
      @if (terms.term) {
        <div>
          <dt>{{ terms.title }}</dt>
          <dd>{{ terms.term }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './credit-case-terms.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseTermsComponent {
  /**
   * The sum is tested as an object, so one with a VALUE of 0 still gets its row. The rate and the
   * term are tested by their own value, so an empty string or the number 0 hides them.
   */
  readonly creditCase = input.required<CreditCaseModel>();
}
