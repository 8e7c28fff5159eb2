/*
 * Checks form models whose value is picked, ticked or uploaded: selects, a suggestion field, a
 * checkbox, a file list and a slider. The tests drive a model directly, without a template, and
 * look at the `CurrentValue` that the application reads. `cities()` makes fresh items for a test,
 * because models write flags such as `Visible` into the items they are given.
 */
import { CheckboxControlModel } from './checkbox-control-model';
import { RangeSliderControlModel } from './range-slider-control-model';
import { SelectControlModel } from './select-control-model';
import { SelectItemModel } from './select-item-model';
import { SelectProductControlModel } from './select-product-control-model';
import { StringAutocompleteInputControlModel } from './string-autocomplete-input-control-model';
import { UploadFilesControlModel } from './upload-files-control-model';

const cities = () => [new SelectItemModel('M', 'Москва'), new SelectItemModel('O', 'Омск')];

describe('a choice from a list', () => {
  it('waits for the items that its value names', () => {
    const model = new SelectControlModel('City', 'O', null, { required: true });
    expect([model.CurrentValue, model.errors]).toEqual([null, { required: true }]);
    const [moscow, omsk] = cities();
    model.setItems([moscow, omsk]);
    expect([model.Control.value, model.CurrentValue, model.errors]).toEqual([omsk, 'O', null]);
    model.setItems([moscow]);
    expect(model.CurrentValue).toBe('O');
    // An unknown value clears the choice: undefined in the field, null for the application. The
    // shorter list above did not, although 'O' was no longer in it.
    model.setValue('?');
    expect([model.Control.value, model.CurrentValue]).toEqual([undefined, null]);
  });

  it('gives the chosen items of several', () => {
    const items = cities();
    // The flag is set before the model is made: with `multi` the flagged item is the value, and
    // the 'M' passed as the value adds nothing.
    items[1].Selected = true;
    const model = new SelectControlModel('City', 'M', items, { multi: true });
    expect(model.CurrentValue).toEqual([items[1]]);
  });

  it('hides and shows items by their values', () => {
    const items = cities();
    const model = new SelectControlModel('City', null, items);
    model.hideSomeAndShowOtherItems('M');
    expect(items.map(({ Visible }) => Visible)).toEqual([false, true]);
    model.showSomeAndHideOtherItems('M');
    expect(items.map(({ Visible }) => Visible)).toEqual([true, false]);
  });

  it('finds a product by its id', () => {
    const card = { Id: '7' };
    const model = new SelectProductControlModel('Source', '7', [card]);
    expect(model.CurrentValue).toBe(card);
    model.setValue('8');
    expect(model.CurrentValue).toBeUndefined();
  });
});

describe('a text with suggestions', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    ['омс', [false, true]],
    ['o', [false, true]],
    ['', [true, true]],
    ['.', [false, false]],
  ])('searches for "%s"', (query, visible) => {
    const items = cities();
    const model = new StringAutocompleteInputControlModel('City', null, items, {});
    // Starts empty, so a search that announces nothing fails even for '.', which expects two
    // hidden items rather than no items.
    let found: SelectItemModel[] = [];
    model.filteringCallback.subscribe((list) => (found = list));
    model.onChageQuery.next(query);
    expect(found.map(({ Visible }) => Visible)).toEqual(visible);
  });

  it('finds a code that is pasted in groups', () => {
    const code = new SelectItemModel('18210102010011000110', 'Налог');
    const model = new StringAutocompleteInputControlModel('Kbk', null, [...cities(), code], {});
    // Without its blanks the query equals the 20 digits of the item's value.
    model.onChageQuery.next('182 1 01 02010 01 1000 110');
    expect(model.items?.map(({ Visible }) => Visible)).toEqual([false, false, true]);
  });

  it('asks for the item of its first value and takes the only answer', () => {
    const model = new StringAutocompleteInputControlModel('City', 'омск', null, { minLength: 3 });
    const queries: unknown[] = [];
    model.onChageQuery.subscribe((query) => queries.push(query));
    vi.runAllTimers();
    model.setItems([new SelectItemModel('O', 'Омск', 'Сибирь')], true);
    expect([queries, model.CurrentValue, model.Description]).toEqual([['омск'], 'O', 'Сибирь']);
    expect(model.errors).toHaveProperty('minlength');
  });
});

it('a read-only box can not be ticked until it is freed', () => {
  const model = new CheckboxControlModel('Agree', null, { required: true });
  expect(model.CurrentValue).toBe(false);
  // Locks twice: `Readonly` is set and the control is disabled. Freeing the box has to undo both,
  // or `isLocked` would stay true.
  model.setReadonly(true);
  expect(model.isLocked).toBe(true);
  model.setReadonly(false);
  model.setValue(true);
  expect([model.isLocked, model.CurrentValue]).toEqual([false, true]);
});

it('an uploader holds files, never nothing', () => {
  const model = new UploadFilesControlModel('Files', { hideList: true });
  expect([model.CurrentValue, model.ShowList, model.AllowedExtensions]).toEqual([
    [],
    false,
    undefined,
  ]);
  const file = new File([], 'паспорт.pdf');
  model.setFiles([file]);
  expect(model.CurrentValue).toEqual([file]);
  // A reset in the base leaves null in the control; the application must get an empty list
  // instead.
  model.resetValue();
  expect(model.CurrentValue).toEqual([]);
});

// The stops are sorted and evenly spread, and the second number of a pair is the distance to the
// next stop: 24, 3, 12, 6 becomes 3, 6, 12, 24 with steps 3, 6, 12 and 0. The percentages are keys
// compared as exact text, so rounding them differently breaks the match. `start` is the first
// number as given, not the smallest.
it.each([
  [[3, 1, 2], { min: [1, 1], '50%': [2, 1], max: [3, 0] }],
  [
    [24, 3, 12, 6],
    { min: [3, 3], '33.333333333333336%': [6, 6], '66.66666666666667%': [12, 12], max: [24, 0] },
  ],
])('a slider stops at %j', (values, range) => {
  const model = new RangeSliderControlModel('Term', null, undefined, { RangeList: values });
  expect(model.Config).toMatchObject({ start: values[0], range });
});

// `replaceOptions()` passes the merged options, `required` included, to `getValidators()`.
// Angular's required validator rejects an empty list, so null errors mean that the uploader
// doesn't use it.
it('required files only wear the star, also after their options have changed', () => {
  const model = new UploadFilesControlModel('Files', { required: true });
  model.replaceOptions({ label: 'Документы' });
  expect([model.IsRequired, model.errors]).toEqual([true, null]);
});
