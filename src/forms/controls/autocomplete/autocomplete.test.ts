/*
 * Drives the autocomplete through a drawn screen, from typing to the value in the model and the
 * text on the field's face. Each case starts from `search`, which leaves the search already open,
 * so cases that need a closed field go back first. Time is moved on by hand with `pass`, since a
 * query is told only after a pause of 500.
 */
import { TestScreen } from '@bank/forms/testing/test-screen';
import { SelectItemModel } from '../../model/select-item-model';
import {
  StringAutocompleteInputControlModel,
  StringAutocompleteInputControlModelOptions,
} from '../../model/string-autocomplete-input-control-model';
import { StringAutocompleteInputControl } from './string-autocomplete-input-control';

const items = (...names: string[]) => names.map((name) => new SelectItemModel(name, name));

/**
 * A `null` list stands for a model without options, which differs from an empty list. `queries`
 * gathers what the owner is asked, in order.
 */
async function search(
  list: SelectItemModel[] | null,
  options: StringAutocompleteInputControlModelOptions = {},
) {
  const model = new StringAutocompleteInputControlModel('City', '', list, options);
  const queries: unknown[] = [];
  model.onChageQuery.subscribe((query) => queries.push(query));
  const screen = await TestScreen.draw(StringAutocompleteInputControl, { model });
  await screen.open();
  const enter = (): Promise<void> => {
    screen.all('[name=Query]')[0].dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    // 600 outlasts the pause of 500, so a query wrongly left waiting after Enter would still fire
    // before the checks.
    return screen.pass(600);
  };
  return { model, queries, screen, enter };
}

describe('an autocomplete', () => {
  it('asks once after a pause, and waits only until it is answered', async () => {
    const { model, queries, screen } = await search([], { offDefaultSearch: true });
    // Each text comes 499 after the one before, so each restarts the pause and none is told. One
    // more unit completes the last pause, and "каз" arrives trimmed.
    for (const text of ['к', 'ка', ' каз ']) {
      await screen.type(text);
      await screen.pass(499);
    }
    expect([queries, screen.all('.loader').length, screen.rows]).toEqual([[], 1, []]);
    await screen.pass(1);
    expect([queries, screen.all('.loader').length, screen.rows]).toEqual([['каз'], 1, []]);
    await screen.type('казан');
    // This list answers "каз" while "казан" still waits for its pause, so the waiting mark must
    // stay and no empty result may show.
    model.setItems([]);
    await screen.pass();
    expect([screen.all('.loader').length, screen.rows]).toEqual([1, []]);
    await screen.pass(500);
    model.setItems(items('Казань'));
    await screen.pass();
    expect([screen.all('.loader'), screen.rows]).toEqual([[], ['Казань']]);
  });

  // The first list is narrowed to one row, whose tags must appear as plain characters despite
  // highlighting. With no list at all, the waiting still ends and the typed text is offered as a
  // row.
  it.each([
    [items('Омск', '<i>Казань</i>'), ['<i>Казань</i>']],
    [null, ['каз']],
  ])('does not wait for its own search, and shows names as text', async (list, rows) => {
    const { screen } = await search(list, { highlightSearch: true });
    await screen.type('каз');
    await screen.pass(500);
    expect([screen.all('.loader'), screen.rows]).toEqual([[], rows]);
  });

  it('offers no typed text that it would not take', async () => {
    const { screen } = await search([], { allowInput: false });
    await screen.type('каз');
    await screen.pass(500);
    expect(screen.rows).toEqual([]);
  });

  // Without free text, an unknown "Тверь" empties the field rather than restoring "Омск". "Омск"
  // passes as the present value, and "Казань" as the only option in its list. With free text,
  // spaces between digit groups go, the no-break one included.
  it.each([
    [true, ['Омск', 'Казань'], ' Тверь ', 'Тверь'],
    [true, ['Омск', 'Казань'], '182 1 01\u00a002010 ', '18210102010'],
    [true, ['Омск', 'Казань'], '', null],
    [false, ['Омск', 'Казань'], 'Тверь', null],
    [false, ['Омск', 'Казань'], 'Омск', 'Омск'],
    [false, ['Казань'], 'Казань', 'Казань'],
  ])('with free text %s and %j, "%s" and Enter give %s', async (allowInput, names, text, value) => {
    const { model, screen, enter } = await search(items(...names), { allowInput });
    await screen.back();
    model.setValue('Омск');
    await screen.open();
    await screen.type(text);
    await enter();
    expect([model.CurrentValue, screen.face]).toEqual([value, value ?? '']);
  });

  it('keeps the numbers of a purpose apart', async () => {
    const { model, screen, enter } = await search([], { allowInput: true, textarea: true });
    // A text of several lines loses only its outer spaces, so the two numbers don't merge into
    // 45122026.
    await screen.type('4512 2026 ');
    await enter();
    expect(model.CurrentValue).toBe('4512 2026');
  });

  it('keeps its value, and options that fit it, when a search is given up', async () => {
    const { model, screen } = await search(items('Омск', 'Казань'));
    await screen.tap('Казань');
    await screen.open();
    await screen.type('ом');
    await screen.pass(500);
    // The query "ом" has been told by now and has narrowed the list. Going back asks again with
    // the value "Казань", which is why the reopened search shows that row.
    await screen.back();
    expect([model.CurrentValue, screen.face]).toEqual(['Казань', 'Казань']);
    await screen.open();
    expect(screen.rows).toEqual(['Казань']);
  });

  it('keeps a text that needs no choice, however soon and in whichever way its search is closed', async () => {
    const list = items('Оплата заказа', 'Погашение кредита');
    const { model, screen } = await search(list, { textarea: true, keepsTyped: true });
    await screen.back();
    model.setValue('Погашение кредита', true, false);
    await screen.open();
    await screen.back();
    // Closing with the text unchanged must not write the value again, or the control would become
    // dirty.
    expect(model.Control.dirty).toBe(false);
    // Neither text waits for the pause: the value is taken from the field on closing, not from a
    // query already told.
    for (const [text, close] of [
      ['Оплата', () => screen.back()],
      ['По счёту 118', () => screen.tap('Закрыть')],
    ] as const) {
      await screen.open();
      await screen.type(text);
      await close();
      expect([model.CurrentValue, screen.face]).toEqual([text, text]);
    }
  });

  it('goes on from what was typed when a search was closed without a choice, and takes none of it', async () => {
    const { model, screen } = await search(items('Омск', 'Казань'));
    await screen.type('ом');
    await screen.back();
    // The value stays the initial empty string; a written empty choice would have made it `null`.
    expect([model.CurrentValue, screen.face]).toEqual(['', '']);
    // Reopening asks with the leftover text at once, so "Омск" is there without a pause.
    await screen.open();
    expect([screen.all<HTMLInputElement>('[name=Query]')[0].value, screen.rows]).toEqual([
      'ом',
      ['Омск'],
    ]);
    await screen.tap('Омск');
    expect(model.CurrentValue).toBe('Омск');
  });

  it('draws a long list a hundred rows at a time', async () => {
    const { screen } = await search(items(...Array.from({ length: 250 }, (_, n) => `№${n}`)));
    expect(screen.rows).toHaveLength(100);
    await screen.tap('Показать ещё');
    expect(screen.rows).toHaveLength(200);
    await screen.tap('Показать ещё');
    // The third window allows 300 rows and gets 250, so the button goes.
    expect([screen.rows.length, screen.all('tv-ui-button')]).toEqual([250, []]);
  });

  it('gives the form the value of a whole option written into it', async () => {
    const { model, screen } = await search([], { showDescription: true });
    model.Control.setValue(new SelectItemModel('044525101', 'БИК', 'Северный банк'));
    await screen.pass();
    // The field turns the option into its `Value` and hands that back to the form. The face shows
    // the value too, not the name "БИК".
    expect([model.CurrentValue, screen.face]).toEqual(['044525101', '044525101']);
    expect(screen.texts('.autocomplete__description')).toEqual(['Северный банк']);
  });
});
