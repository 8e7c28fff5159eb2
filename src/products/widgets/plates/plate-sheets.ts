import { inject, Service } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsHint, AsSheet, openModal } from '@bank/core/modal/open-modal';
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
    const sums = { restrictionsSum: RestrictionsSum, restrictions: Restrictions, currency };
    openModal(this._modals, ReservedSumsPageComponent, [sums], AsSheet);
  }

  showDebtHint(): void {
    openModal(this._modals, HintModalComponent, [DebtHint], AsHint);
  }

  showDebt(detail: CreditDetailModel): void {
    this._openTable()?.initialize(detail);
  }

  showFees(detail: CreditDetailModel): void {
    this._openTable()?.initializeWithFee(detail);
  }

  private _openTable(): FeesTablePageComponent | undefined {
    const options = { className: 'modal_auto credit-debt-modal' };
    return openModal(this._modals, FeesTablePageComponent, undefined, options)?.content;
  }
}
