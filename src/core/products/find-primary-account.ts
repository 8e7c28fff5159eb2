import { ProductStatus } from './product-enums';
import { ProductModel } from './product-model';

/** The account into which the bank pays by default, else the first open one. */
export function findPrimaryAccount<Product extends Pick<ProductModel, 'Status'>>(
  products: readonly Product[],
): Product | undefined {
  return (
    products.find(({ Status }) => Status === ProductStatus.openPrimary) ??
    products.find(({ Status }) => Status === ProductStatus.open)
  );
}
