import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { DepositInfoTableModel } from '../../model/deposit-info-table-model';
import { DepositViewModel } from '../../model/deposit-view-model';

/** The conditions of a deposit, and the way to its contract. */
@Component({
  selector: 'deposit-info',
  imports: [HintComponent, ProductInfoCss, ProductSumComponent, SanitizeHtmlPipe],
  templateUrl: './deposit-info.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositInfoComponent {
  /** With its product's conditions added. */
  readonly deposit = input.required<DepositViewModel>();

  private readonly _links = inject(OpenLinkService);
  protected readonly rows = computed(() => new DepositInfoTableModel(this.deposit(), true).Items);

  toContract(): void {
    this._links.checkLinkAndOpen(this.deposit().UrlContract);
  }
}
