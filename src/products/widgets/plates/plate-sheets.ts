import { inject, Service } from '@angular/core';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { CreditDetailModel } from '@bank/loans/model/credit-detail-model';
import { HintModalComponent } from '@bank/ui-kit/dialogs/hint-modal';
import { ProductRestrictionSummaryModel } from '../../model/product-restriction-summary-model';
import { FeesTablePageComponent } from '../sums-table/fees-table-page';
import { ReservedSumsPageComponent } from '../sums-table/reserved-sums-page';

const DebtHint =
  'Превышение суммы расходных операций (комиссий, покупок и т.д.) над суммой остатка по счету\n' +
  '        Необходимо пополнить баланс на сумму задолженности';

/** The explanations behind the tappable lines of plates. */
@Service()
export class PlateSheets {
  private readonly _modals = inject(ModalService);

  showReserved(
    { RestrictionsSum, Restrictions }: ProductRestrictionSummaryModel,
    currency: string,
  ): void {
    const modal = this._modals.showModal(ReservedSumsPageComponent);
    contentOf(modal)?.initialize({
      restrictionsSum: RestrictionsSum,
      restrictions: Restrictions,
      currency,
    });
    void modal?.open({ heightModal: 'auto' });
  }

  showDebtHint(): void {
    const modal = this._modals.showModal(HintModalComponent, { isHint: true });
    contentOf(modal)?.initialize(DebtHint);
    void modal?.open({ heightModal: 'hint' });
  }

  showDebt(detail: CreditDetailModel): void {
    this._showTable((table) => table.initialize(detail));
  }

  showFees(detail: CreditDetailModel): void {
    this._showTable((table) => table.initializeWithFee(detail));
  }

  private _showTable(fill: (table: FeesTablePageComponent) => void): void {
    const modal = this._modals.showModal(FeesTablePageComponent);
    const table = contentOf(modal);
    if (table) fill(table);
    void modal?.open(undefined, 'modal_auto credit-debt-modal');
  }
}

function contentOf<Content extends AnyModal>(
  modal: ModalContainer<Content> | null,
): Content | undefined {
  const content = modal?.InnerComponent?.instance;
  content?.cancel.subscribe(() => modal?.close());
  return content;
}
