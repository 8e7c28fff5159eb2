import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { formatDate, MonthNamesGenitive } from '@bank/core/dates/date-format-utils';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { OperationFact, OperationFactsComponent } from '@bank/operations/check/operation-facts';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { StatementItemActionButtonsComponent } from '@bank/ui-kit/result/statement-item-action-buttons';
import { StatementStatus, unusualStatus } from '../../model/operation-status';
import { StatementOperType } from '../../model/statement-kinds';
import { StatementRecord } from '../../model/statement-record';
import { TemplateRouteResolver } from '../../template-route-resolver';
import { OperationAmountComponent } from '../operation-amount';
import { OperationBonusComponent } from '../operation-bonus';

/** Everything about one operation of a statement, and what can be done with it. */
@Component({
  selector: 'account-statement-details-modal',
  imports: [
    OperationAmountComponent,
    OperationBonusComponent,
    OperationFactsComponent,
    LoaderComponent,
    StatementItemActionButtonsComponent,
  ],
  templateUrl: './account-statement-details-modal.html',
  styleUrl: './account-statement-details-modal.scss',
  host: { class: 'operation-details' },
  encapsulation: ViewEncapsulation.None,
})
export class AccountStatementDetailsModalComponent extends ModalComponentBase {
  private readonly _resolver = inject(TemplateRouteResolver);

  @tracked accessor model: StatementRecord | undefined;

  protected readonly Status = StatementStatus;
  protected readonly awaitsReceipt = computed(() => this._resolver.receiptAwaitedBy() === this);
  protected readonly status = computed(() => this.model && unusualStatus(this.model));
  /** 05 марта 2024, 09:07 */
  protected readonly moment = computed(() => {
    const date = this.model?.ExecutionDateTime;
    return (
      date &&
      formatDate(date, `DD [${MonthNamesGenitive[date.getMonth()].toLowerCase()}] YYYY, HH:mm`)
    );
  });
  /** The vendor's requisites come before those of the operation. */
  protected readonly rows = computed((): OperationFact[] => {
    const { AcquirerRequisitesTable = [], ParamsTable = [] } = this.model?.StatementDetails ?? {};
    return [...AcquirerRequisitesTable, ...ParamsTable]
      .filter(({ show }) => show)
      .map(({ text, value }) => ({ Name: text, Value: value.join('\n') }));
  });
  protected readonly hubRequisites = computed((): OperationFact[] => {
    const { OperType, PaymentRequisites = [] } = this.model ?? {};
    if (OperType !== StatementOperType.sberHub) return [];
    return PaymentRequisites.map(({ REQUISITNAME: Name = '', REQUISITVALUE: Value }) => ({
      Name,
      Value,
    }));
  });

  override initialize(record: StatementRecord): void {
    this.model = record;
  }

  closeLayer(): void {
    this.cancel.next(undefined);
  }

  /** For a receipt the modal stays: the viewer takes its place. */
  executeAction(action: string): void {
    if (!this.model) return;
    if (action !== OperationAction.share) this.closeLayer();
    this._resolver.toExecuteAction(this.model, action);
  }
}
