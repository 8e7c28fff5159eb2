import { Component, input, ViewEncapsulation } from '@angular/core';
import { HistoryGroupCss } from '@bank/ui-kit/shared-css/shared-css';
import { CreditOperationDateGroup } from '../../model/credit-operation-date-group';
import { CreditOperationHistoryItemComponent } from './credit-operation-history-item';

/** One day of a loan's operations. */
@Component({
  selector: 'credit-operation-history-group',
  imports: [CreditOperationHistoryItemComponent, HistoryGroupCss],
  template: `
    <section class="history-group credit-day" history-group-shared-css>
      <h2 class="history-group__date">{{ model().Date }}</h2>
      @for (operation of model().Operations; track operation) {
        <credit-operation-history-item [item]="operation" />
      }
    </section>
  `,
  styleUrl: './credit-history.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditOperationHistoryGroupComponent {
  readonly model = input.required<Pick<CreditOperationDateGroup, 'Date' | 'Operations'>>();
}
