import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { formatTime } from '@bank/core/dates/date-format-utils';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';

/** One receipt of the history. */
@Component({
  selector: 'self-employed-income-item',
  imports: [ProductSumComponent],
  template: `
    @let receipt = model();
    <span class="self-employed-receipt__names">
      @for (service of receipt.services; track $index) {
        <span>{{ service.name }}</span>
      }
    </span>
    <span
      class="self-employed-receipt__sum"
      [class.is-income]="receipt.totalAmount > 0 && !receipt.isCancelation"
      >{{ receipt.isCancelation ? '' : '+'
      }}<product-sum [amount]="receipt.totalAmount" [currency]="receipt.currency"
    /></span>
    <span class="self-employed-receipt__notes">
      <span class="self-employed-receipt__number">№{{ receipt.receiptId }}</span>
      @if (receipt.isCancelation) {
        <span class="status-badge status-badge_error">Аннулированный</span>
      }
    </span>
    @if (time(); as time) {
      <span class="self-employed-receipt__time">{{ time }}</span>
    }
  `,
  host: { class: 'self-employed-receipt', '[class.is-cancelled]': 'model().isCancelation' },
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeItemComponent {
  readonly model = input.required<SelfEmployedReceiptModel>();
  protected readonly time = computed(() => formatTime(this.model().operationTime));
}
