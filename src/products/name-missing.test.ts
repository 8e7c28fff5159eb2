/*
 * Follows nameMissing through two retries: the first brings a list that lacks deposits, whose name
 * then appears, and the second brings a list that lacks nothing, which clears it.
 */
import { of } from 'rxjs';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { ProductListModel } from './model/product-list-model';
import { nameMissing } from './name-missing';

it('names what has failed meanwhile, though it was still awaited when the list came', () => {
  const [early, whole] = [new ProductListModel(), new ProductListModel()];
  early.missing = { names: '', isComing: true, retry$: of(whole) };
  whole.missing = { names: 'вклады', retry$: of(new ProductListModel()) };
  const control = new SelectProductControlModel('AccountList');
  // of() answers at once, so the text is there without waiting.
  nameMissing(control, early, () => []);
  expect(control.Missing?.text).toBe('Не удалось загрузить вклады');
  control.Missing?.retry$.subscribe();
  expect(control.Missing).toBeUndefined();
});
