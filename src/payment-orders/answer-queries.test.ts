import { EMPTY, NEVER, of, throwError } from 'rxjs';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { answerQueries } from './answer-queries';

it('answers a query anew when another list has been set since', () => {
  const control = new StringAutocompleteInputControlModel('Bik', '', [], {});
  const find = vi.fn((query: string) => of([`${query}1`, `${query}2`]));
  answerQueries(control, { find, itemOf: (row) => new SelectItemModel(row, row) });
  const offered = () => control.items?.map(({ Value }) => Value as string);

  control.onChageQuery.next('04');
  control.onChageQuery.next('04');
  expect(find).toHaveBeenCalledOnce();
  control.setItems([new SelectItemModel('05', '05')]);
  control.onChageQuery.next('04');
  expect(offered()).toEqual(['041', '042']);
});

it('looks up a code that is pasted in groups as one number', () => {
  const control = new StringAutocompleteInputControlModel('Kbk', '', [], {});
  const find = vi.fn((query: string) => of([query]));
  answerQueries(control, { find, itemOf: (row) => new SelectItemModel(row, row) });
  control.onChageQuery.next('182 1 01 02010 01 1000 110');
  control.onChageQuery.next('Налог за 2 года');
  expect(find.mock.calls).toEqual([['18210102010011000110'], ['Налог за 2 года']]);
});

it.each([
  ['fails', throwError(() => new Error())],
  ['ends without an answer', EMPTY],
  ['stays silent', NEVER],
])('answers a query also when its look-up %s', (_, rows$) => {
  vi.useFakeTimers();
  const control = new StringAutocompleteInputControlModel('Bik', '', [], {});
  const found = vi.fn();
  const itemOf = (row: string) => new SelectItemModel(row, row);
  answerQueries<string>(control, { find: () => rows$, itemOf, found });
  control.onChageQuery.next('04');
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  expect(found).toHaveBeenCalledWith([], '04', true);
});
