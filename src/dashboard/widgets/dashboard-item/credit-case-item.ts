import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { CreditCaseModel } from '@bank/loan-applications/model/credit-case-model';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { ProductDashboardItemCss } from './dashboard-item-css';
import { directionIcon } from './direction-icon';

/** An application for a loan, or a contract that waits to be concluded. */
@Component({
  selector: 'credit-case-dashboard-item-new',
  imports: [BalanceViewComponent, ProductDashboardItemCss],
  templateUrl: './credit-case-item.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseDashboardItemComponent {
  readonly model = input.required<CreditCaseModel>();

  private readonly _router = inject(Router);

  protected readonly icon = computed(() => directionIcon(this.model().CreditProgram?.directionId));
  /** The approved sum, or the requested one until there is one. */
  protected readonly sum = computed(() => {
    const { CreditSum, CreditSumReq } = this.model();
    return CreditSum?.VALUE ? CreditSum : CreditSumReq;
  });
  protected readonly status = computed(() => {
    const { Status, ContractSigned, HasDocumentsToSign } = this.model();
    switch (Status.toLowerCase()) {
      case 'на оформлении':
        if (ContractSigned) return 'Ожидает зачисления';
        return HasDocumentsToSign ? 'Подписание' : 'Оформление';
      case 'готов для оформления':
        return 'Оформление';
      default:
        return Status;
    }
  });

  protected open(): void {
    void this._router.navigate(['/cabinet/mainpage/credit/my-cases', this.model().CaseId]);
  }
}
