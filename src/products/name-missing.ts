import { tap } from 'rxjs';
import {
  ProductChoice,
  SelectProductControlModel,
} from '@bank/forms/model/select-product-control-model';
import { ProductListModel } from './model/product-list-model';

/** Names beside a choice which products did not come, and adds them once the client has asked again. */
export function nameMissing<Product extends ProductChoice>(
  control: SelectProductControlModel<Product> | undefined,
  { missing }: ProductListModel,
  productsOf: (list: ProductListModel) => Product[],
): void {
  if (!control) return;
  control.Missing = undefined;
  if (!missing) return;
  const retry$ = missing.retry$.pipe(
    tap((list) => {
      control.refreshListItems(productsOf(list));
      nameMissing(control, list, productsOf);
    }),
  );
  if (missing.isComing) {
    retry$.subscribe();
    return;
  }
  const text = missing.names && `Не удалось загрузить ${missing.names}`;
  control.Missing = { text, retry$ };
}
