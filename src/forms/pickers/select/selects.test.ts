/*
 * Drives the selects as a client would: a test builds a model, draws a control for it, opens the
 * list, taps by visible text, then compares rows and the field's face with the model. Most cases
 * start from `cities`, whose third option is disabled. The groups cover the single choice, the
 * choice of several and the segmented buttons. Where a model is changed behind the screen's back,
 * `pass` usually lets the view catch up before the next step.
 */
import { TestScreen } from '@bank/forms/testing/test-screen';
import { SelectControlModel, SelectControlModelOptions } from '../../model/select-control-model';
import { SelectItemModel } from '../../model/select-item-model';
import { SelectCreateCardControl } from './create-card/select-create-card-control';
import { SelectButtonControl } from './select-button/select-button-control';
import { SelectControl } from './simple/select-control';

/**
 * Омск is the disabled entry that tests tap to see nothing happen. `options` is spread last, so a
 * test can also replace the label.
 */
function cities(value: string | null, options: SelectControlModelOptions = {}) {
  const items = [
    new SelectItemModel('msk', 'г Москва'),
    new SelectItemModel('kzn', 'Казань'),
    new SelectItemModel('omsk', 'Омск', '', '', '', null, true),
  ];
  return new SelectControlModel('City', value, items, { label: 'Город', ...options });
}

describe('a choice of one', () => {
  // `CurrentValue` is 'kzn' in both runs; only the reactive control differs, holding the option
  // object for 'object' and the bare 'kzn' for 'string'.
  it.each(['object', 'string'])('gives the form the value shown, as %s', async (resultValue) => {
    const model = cities(null, { resultValue, required: true });
    const screen = await TestScreen.draw(SelectControl, { model });
    expect(screen.face).toBe('Выберите');
    await screen.open();
    await screen.tap('Омск');
    // The tap on the disabled Омск must neither choose nor close: all three rows are still there.
    expect(screen.rows).toHaveLength(3);
    await screen.tap('Казань');
    expect([screen.face, model.CurrentValue, screen.rows]).toEqual(['Казань', 'kzn', []]);
    expect(model.Control.value).toBe(resultValue === 'string' ? 'kzn' : model.ListItems[1]);
    // Choosing a value does not count as leaving the field, so no error may appear yet.
    expect(model.isTouched).toBe(false);

    // Now the list is closed with nothing chosen. Only that makes the required field show its
    // error.
    model.resetValue();
    await screen.open();
    await screen.back();
    expect([screen.face, model.showErrorMessage]).toEqual(['Выберите', true]);
  });

  it('hides only what is told to hide, and loses nothing by it', async () => {
    const model = cities(null);
    // Undefined has to count as visible, since `getOptions` drops an option for `false` alone.
    model.ListItems[0].Visible = undefined;
    model.ListItems[1].Visible = false;
    const screen = await TestScreen.draw(SelectControl, { model });
    // The order of these pairs matters, because the names are written into the options' own
    // `Visible` flags. Without names Казань keeps its `false`; 'казань' finds nothing, as names
    // are compared with their case; the closing empty list sets all three flags to true, so Казань
    // returns although it began hidden.
    for (const [names, rows] of [
      [undefined, ['г Москва', 'Омск']],
      [['Омск', 'казань'], ['Омск']],
      [['Казань'], ['Казань']],
      [[], ['г Москва', 'Казань', 'Омск']],
    ]) {
      model.ItemNamesForShow = names;
      await screen.pass();
      await screen.open();
      expect(screen.rows).toEqual(rows);
      await screen.back();
    }
  });

  it('searches after a pause, and shows all at once when the search is cleared', async () => {
    const screen = await TestScreen.draw(SelectControl, { model: cities(null), searchMode: true });
    await screen.open();
    await screen.type('моск');
    // The pause is 500 ms: at 499 the list is still whole, and one more millisecond applies the
    // query. 'моск' then fits 'г Москва' whatever the case, but not Омск, whose letters stand in
    // another order.
    await screen.pass(499);
    expect(screen.rows).toHaveLength(3);
    await screen.pass(1);
    expect(screen.rows).toEqual(['г Москва']);
    // No time passes between this tap and the check: clearing goes around the debounce, so a wait
    // here would hide a broken shortcut.
    await screen.tap('Очистить');
    expect(screen.rows).toHaveLength(3);
  });

  it('offers an option also when the bank writes its name as a number', async () => {
    // The cast lets a real number into a field typed as string. `matches` turns it into text
    // before normalizing, so 57 is offered as '57'.
    const names = ['Гимназия', 57] as string[];
    const items = names.map((name) => new SelectItemModel(name, name));
    const model = new SelectControlModel('School', null, items, {});
    const screen = await TestScreen.draw(SelectControl, { model });
    await screen.open();
    expect(screen.rows).toEqual(['Гимназия', '57']);
  });

  it('keeps the marks of a name and nothing that could run', async () => {
    const model = cities('msk');
    model.ListItems[0].Name = '<b>Москва</b><img src="x" onerror="steal()">';
    const screen = await TestScreen.draw(SelectControl, { model });
    await screen.open();
    // The name is drawn twice, in the field's face and in its row, and both must keep the bold
    // mark.
    expect(screen.texts('b')).toEqual(['Москва', 'Москва']);
    expect(screen.all('[onerror]')).toEqual([]);
  });

  it('opens nothing while locked, and takes its list along when it leaves', async () => {
    const model = cities('msk', { readonly: true });
    const screen = await TestScreen.draw(SelectControl, { model });
    await screen.open();
    expect(screen.rows).toEqual([]);
    // Unlocking the same model must be enough; the control is not drawn anew.
    model.setReadonly(false);
    await screen.pass();
    await screen.open();
    expect(screen.rows).toHaveLength(3);
    // The control goes while its list is open, and the list must not outlive it.
    await screen.leave();
    expect(screen.rows).toEqual([]);
  });

  it('leaves the arrow keys of other fields alone', async () => {
    const screen = await TestScreen.draw(SelectControl, { model: cities(null) });
    await screen.open();
    // `cancelable` is what gives the test its force: without it `preventDefault` has no effect and
    // `defaultPrevented` would stay false whatever the list did. The key is sent to the body,
    // outside the list's rows.
    const key = new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true, cancelable: true });
    document.body.dispatchEvent(key);
    expect(key.defaultPrevented).toBe(false);
  });

  it('marks the entry that opens a new account for a card', async () => {
    // The two names differ only in the case of the first letter, and only the capitalized one may
    // get the mark.
    const names = ['новый счет для выпуска карты', 'Новый счет для выпуска карты'];
    const items = names.map((name) => new SelectItemModel('', name));
    const model = new SelectControlModel('Account', null, items, {});
    const screen = await TestScreen.draw(SelectCreateCardControl, { model });
    await screen.open();
    expect(screen.texts('.isNewAcc')).toEqual([names[1]]);
  });
});

describe('a choice of several', () => {
  // With `multi` the reactive control holds an array of options, here reduced to their values in
  // the order held.
  const values = (model: SelectControlModel) =>
    (model.Control.value as SelectItemModel[]).map(({ Value }) => Value);

  it('changes by its buttons only, and never takes a disabled option', async () => {
    const model = cities(null, { multi: true });
    const screen = await TestScreen.draw(SelectControl, { model });
    // The steps run on one model, each starting from what the former left. Taps on rows are a
    // draft: 'Применить' keeps them in the order tapped, without the disabled Омск, and 'Закрыть'
    // drops them. 'Все значения' acts without 'Применить': it empties a full choice, and otherwise
    // takes all enabled options in list order, hence 'msk' before 'kzn'.
    const steps: [taps: string[], held: string[]][] = [
      [
        ['Казань', 'Омск', 'Москва', 'Применить'],
        ['kzn', 'msk'],
      ],
      [['Все значения'], []],
      [
        ['Казань', 'Все значения'],
        ['msk', 'kzn'],
      ],
      [
        ['Казань', 'Закрыть'],
        ['msk', 'kzn'],
      ],
      [['Сбросить'], []],
    ];
    for (const [taps, held] of steps) {
      await screen.open();
      for (const text of taps) await screen.tap(text);
      // The joined taps serve as the failure message, so a failing step can be told from the
      // others.
      expect(values(model), taps.join()).toEqual(held);
      expect(screen.all('.select-multi__chip')).toHaveLength(held.length);
    }
  });

  it('lets a chip go without opening the list, unless the form has disabled it', async () => {
    const model = cities(null, { multi: true });
    model.Control.setValue(model.ListItems.slice(0, 2));
    const screen = await TestScreen.draw(SelectControl, { model });
    await screen.tap('Убрать: Казань');
    // Empty rows prove that the tap on the chip did not also open the list.
    expect([values(model), screen.rows]).toEqual([['msk'], []]);
    model.Control.disable();
    await screen.pass();
    await screen.tap('Убрать: г Москва');
    expect(values(model)).toEqual(['msk']);
  });
});

describe('segmented buttons', () => {
  it('show the value, and ignore disabled options and a disabled field', async () => {
    const model = cities('msk');
    const screen = await TestScreen.draw(SelectButtonControl, { model });
    const state = () => [model.CurrentValue, ...screen.texts('.is-active')];
    await screen.tap('Омск');
    expect(state()).toEqual(['msk', 'г Москва']);
    await screen.tap('Казань');
    // Disabling the reactive control reaches the buttons through `setDisabledState`, so Казань
    // must stay chosen after the next tap.
    model.Control.disable();
    await screen.pass();
    await screen.tap('Москва');
    expect(state()).toEqual(['kzn', 'Казань']);
    // A value that no option has selects nothing: `CurrentValue` is null and no button is active,
    // which leaves null as the only entry.
    model.setValue('unknown');
    await screen.pass();
    expect(state()).toEqual([null]);
  });
});
