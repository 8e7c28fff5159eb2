/*
 * Shows the facts of the newly opened deposit inside the shared result frame. The record is taken
 * from `DepositService` once, when the component is created, so it has to be stored there
 * beforehand. With no record the frame and its heading still appear, only without the table of
 * facts.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { printableCurrencySign } from '@bank/core/money/text-format-utils';
import { OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { DepositService } from '../../deposit.service';
import { DepositResultComponent } from './deposit-result';

/** The deposit that was opened last, as the bank has named it. */
@Component({
  selector: 'deposit-create-success',
  imports: [DepositResultComponent, OperationFactsComponent],
  template: `
    <deposit-result heading="Вклад успешно открыт">
      @if (created?.Value; as deposit) {
        <operation-facts
          [rows]="[
            { Name: 'Держатель вклада:', Value: deposit.FIO },
            { Name: 'Название продукта:', Value: deposit.NAME },
            { Name: 'Полный номер счета:', Value: deposit.ACCOUNTNO },
            { Name: 'Сумма вклада:', Value: deposit.REMAIN ? deposit.REMAIN + ' ' + sign : null },
          ]"
        />
      }
    </deposit-result>
  `,
  styles: 'deposit-create-success { display: flex; flex-direction: column; min-height: 100%; }',
  encapsulation: ViewEncapsulation.None,
})
export class DepositCreateSuccessComponent extends ModalComponentBase<void> {
  protected readonly created = inject(DepositService).getDepositCreated();
  /**
   * Must stay below `created`, since fields are initialised in order. Without a record or a
   * printable sign it falls back to the rouble.
   */
  protected readonly sign = printableCurrencySign(this.created?.Currency) ?? '₽';
}
