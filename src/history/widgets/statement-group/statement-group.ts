/*
 * Shows the records of a statement as months, days and rows. The base directive turns the items
 * into day groups, months joins those into blocks keyed by month name and year, and the template
 * draws a button for each record. Each block tells the stylesheet its size: a month with two days
 * of 2 and 3 records gets --days 2 and --rows 5. A tap goes through toItemDetails, which prepares
 * the record before the modal opens.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { groupConsecutive } from '@bank/core/utils/lists';
import { PaymentStateKey, PaymentStateStore } from '@bank/payments/engine/payment-state-store';
import { HistoryGroupCss } from '@bank/ui-kit/shared-css/shared-css';
import { fillDetails } from '../../model/record-details';
import { StatementRecord } from '../../model/statement-record';
import { AccountStatementDetailsModalComponent } from '../details-modal/account-statement-details-modal';
import { StatementGroupBaseDirective } from './statement-group-base.directive';
import { StatementItemComponent } from './statement-item';

/** A statement's operations under their days; a tap opens the details of one. */
@Component({
  selector: 'statement-group',
  imports: [HistoryGroupCss, StatementItemComponent],
  template: `
    <div class="history-group" history-group-shared-css>
      @for (month of months(); track month.Key) {
        <div
          class="statement-month"
          [style.--days]="month.Values.length"
          [style.--rows]="month.rows"
        >
          @for (group of month.Values; track dayTitle(group)) {
            <section
              class="history-group__group statement-day"
              [class.is-last]="group === Groups.at(-1)"
            >
              <h2 class="history-group__date">{{ dayTitle(group) }}</h2>
              @for (record of group.items.items.items; track record) {
                <button
                  type="button"
                  class="statement-day__row"
                  [class.is-last]="$last"
                  (click)="toItemDetails(record)"
                >
                  <statement-item [model]="record" />
                </button>
              }
            </section>
          }
        </div>
      }
    </div>
  `,
  styleUrl: './statement-group.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StatementGroupComponent extends StatementGroupBaseDirective<StatementRecord> {
  private readonly _modals = inject(ModalService);
  /**
   * Written only by a tap that opens details, so a tap on a record that is not Clickable leaves
   * the entry as it was.
   */
  private readonly _payments = inject(PaymentStateStore);

  /** The days in blocks that the browser skips while they are off the screen. */
  protected readonly months = computed(() =>
    groupConsecutive(this.Groups, ({ yearName, items }) => items.monthName + yearName).map(
      (month) => ({
        ...month,
        rows: month.Values.reduce((count, day) => count + day.items.items.items.length, 0),
      }),
    ),
  );

  /**
   * One and the same record object is filled, stored and handed to the modal, so a change made to
   * it in one place is seen in the others.
   */
  toItemDetails(record: StatementRecord): void {
    // The template draws a working button for every record, so this check is what keeps such a row
    // from opening.
    if (!record.Clickable) return;
    // The result is not used: whatever this call adds has to land on the record itself, before the
    // store and the modal receive it.
    fillDetails(record);
    // A form that repeats the operation takes its amount and its account from here.
    this._payments.put(PaymentStateKey.statementItem, record);
    openModal(this._modals, AccountStatementDetailsModalComponent, [record], {
      className: 'modal-account-statement',
    });
  }
}
