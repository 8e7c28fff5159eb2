import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';

/** What the actions on products do in the cabinet. */
@Service()
export class CabinetProductActionService extends ProductActionHandler {
  private readonly _router = inject(Router);

  /** Opens the product's page. The address names its group: a credit card's loan is under "credit", too. */
  override selectProduct({ ProductGroupType, Id }: ProductModel): void {
    if (!ProductGroupType) return;
    void this._router.navigate(['/cabinet/main', ProductGroup[ProductGroupType], Id]);
  }
}
