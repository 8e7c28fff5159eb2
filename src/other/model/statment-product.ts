import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { findPrimaryAccount } from '@bank/core/products/find-primary-account';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { findById } from '@bank/products/model/same-id';

/** A product that the bank makes documents about. */
export type StatmentProduct = AccountModel | DepositModel;

/** Required, without a star that every field would have. */
export const requiredField: ControlModelOptions = { required: true, hideRequiredStar: true };

export function productControl(): SelectProductControlModel<StatmentProduct> {
  return new SelectProductControlModel<StatmentProduct>('SrcProduct', null, [], {
    ...requiredField,
    label: 'Счёт',
    placeholder: 'Выберите счёт',
  });
}

/** The product from whose page the client has come; one that is not among these has no substitute. */
export function getDefaultProduct(
  products: readonly StatmentProduct[],
  productId: string | undefined,
): StatmentProduct | undefined {
  return productId ? findById(products, productId) : findPrimaryAccount(products);
}

/** The number by which requisites and certificates of the balance know it. */
export function accountNumberOf(product: StatmentProduct): string {
  return (product instanceof DepositModel ? product.AccountNo : product.Number) ?? '';
}

export function getCreationDate(product: StatmentProduct): Date | null {
  return product instanceof DepositModel ? product.CreateDate : product.Requisites.CreateDate;
}
