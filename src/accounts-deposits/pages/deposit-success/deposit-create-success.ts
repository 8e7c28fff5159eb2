import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Observable } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { resultReminder } from '@bank/operations/result-reminder';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { DepositService } from '../../deposit.service';
import { DepositResultComponent } from './deposit-result';

/** The deposit that was opened last, as the bank has named it. */
@Component({
  selector: 'deposit-create-success',
  imports: [DepositResultComponent, ProductSumComponent],
  template: `
    <deposit-result [heading]="title">
      @if (created?.Value; as deposit) {
        <dl class="operation-success__list">
          <div class="operation-success__item">
            <dt class="operation-success__item--key">Держатель вклада:</dt>
            <dd class="operation-success__item--value">{{ deposit.FIO }}</dd>
          </div>
          <div class="operation-success__item">
            <dt class="operation-success__item--key">Название продукта:</dt>
            <dd class="operation-success__item--value">{{ deposit.NAME }}</dd>
          </div>
          <div class="operation-success__item">
            <dt class="operation-success__item--key">Полный номер счета:</dt>
            <dd class="operation-success__item--value">{{ deposit.ACCOUNTNO }}</dd>
          </div>
          <div class="operation-success__item">
            <dt class="operation-success__item--key">Сумма вклада:</dt>
            <dd class="operation-success__item--value">
              <product-sum [amount]="deposit.REMAIN" [currency]="created?.Currency ?? 810" />
            </dd>
          </div>
        </dl>
      }
    </deposit-result>
  `,
  styles: `
    deposit-create-success {
      display: flex;
      flex-direction: column;
      min-height: 100%;

      .operation-success__list {
        display: grid;
        gap: var(--gap-1);
        padding: var(--gap-4) var(--gap-4) var(--gap-2);
        border-radius: var(--radius-card);
        background: var(--page);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositCreateSuccessComponent extends ModalComponentBase<void> {
  private readonly _remind = resultReminder();
  protected readonly created = inject(DepositService).getDepositCreated();
  protected readonly title = 'Вклад успешно открыт';

  /** `closed$` is the window's `onClose`. */
  override initialize(closed$: Observable<unknown>): void {
    this._remind(closed$, this.title);
  }
}
