/*
 * Lays out one payment with its icon, title, signed sum, notes and time, and marks its host
 * element while the payment is the picked one. The payment comes from the base directive's model,
 * the pick from the form manager shared with the group and the page. A sum counts as income only
 * above zero, so a missing amount, taken as 0, gets no income class.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { formatTime } from '@bank/core/dates/date-format-utils';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { StatementItemBaseDirective } from '@bank/history/widgets/statement-group/statement-item-base.directive';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { HistoryItemCss, HistoryItemIconCss } from '@bank/ui-kit/shared-css/shared-css';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';

/** One incoming payment; its row is marked while it is the picked one. */
@Component({
  selector: 'check-statement-item',
  imports: [HistoryItemCss, HistoryItemIconCss, ProductSumComponent],
  template: `
    @let operation = model();
    <span class="history-item-icon" history-item-icon-shared-css>
      <span class="history-item-icon__img history-item-icon__img_{{ operation.ImageType }}"></span>
    </span>
    <span class="check-statement-item__title">{{ operation.Title }}</span>
    <span class="check-statement-item__sum" [class.is-income]="(operation.Amount ?? 0) > 0">
      <product-sum [amount]="operation.Amount" [currency]="operation.Currency" />
    </span>
    <span class="check-statement-item__notes">
      @if (operation.MCCTitle) {
        <span>{{ operation.MCCTitle }}</span>
      }
      @if (operation.incomeRegister) {
        <span class="status-badge status-badge_success">Чек создан</span>
      }
    </span>
    <span class="check-statement-item__time">
      @if (operation.Status) {
        <span class="history-item" history-item-shared-css>
          <span [class]="'history-item__status_' + operation.Status"></span>
        </span>
      }
      {{ time() }}
    </span>
  `,
  host: { class: 'check-statement-item', '[class.is-picked]': 'isPicked()' },
  encapsulation: ViewEncapsulation.None,
})
export class CheckStatementItemComponent extends StatementItemBaseDirective<StatementItemModel> {
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);

  /**
   * Derived from the model, so the time follows when the row is given another payment.
   */
  protected readonly time = computed(() => formatTime(this.model().ExecutionDateTime));
  /**
   * The same comparison by id as in the group, made here because the mark sits on this component's
   * host. If the manager holds id 7, the row with id 7 gets is-picked and a row with id 8 does
   * not.
   */
  protected readonly isPicked = computed(
    () =>
      this._manager.getIntermediateStatement()?.selfEmployedCheckId ===
      this.model().selfEmployedCheckId,
  );
}
