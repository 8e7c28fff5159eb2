import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { CardModel } from './model/card-model';

/** What the actions on products do in the cabinet. */
@Service()
export class CabinetProductActionService extends ProductActionHandler {
  private readonly _router = inject(Router);

  /** Opens the product's page. The address names its group: a credit card's loan is under "credit", too. */
  override selectProduct(product: ProductModel): void {
    this._open('main', product);
  }

  override statementProduct(product: ProductModel): void {
    this._open('mainpage', product, 'history');
  }

  override productInfo(product: ProductModel): void {
    this._open('mainpage', product, 'info');
  }

  override productRequisites(product: ProductModel): void {
    this._open('mainpage', product, 'requisites');
  }

  override productSettings(product: ProductModel): void {
    this._open('mainpage', product, 'setting');
  }

  override closeDeposit(product: ProductModel): void {
    this._open('mainpage', product, 'close');
  }

  override routeToReferences({ Id, Type }: ProductModel): void {
    void this._router.navigateByUrl('/cabinet/other/statments', {
      state: { productId: Id, productType: Type },
    });
  }

  /** A card is never a source; its account is. */
  override pay(product: ProductModel): void {
    const srcId = product instanceof CardModel ? product.PrimaryAccountNumber : product.Id;
    void this._router.navigate(['/cabinet/payment'], { queryParams: { srcId } });
  }

  /** A page of the product: under "main" with the tab bar, under "mainpage" without it. */
  private _open(root: 'main' | 'mainpage', product: ProductModel, ...tail: string[]): void {
    const { ProductGroupType, Id } = product;
    if (!ProductGroupType) return;
    void this._router.navigate(['/cabinet', root, ProductGroup[ProductGroupType], Id, ...tail]);
  }
}
