/*
 * Draws form controls with real models, acts on them as a client would, and compares the model's
 * value with what the page shows. `draw` puts the component into the shared `fixture`, which
 * `all`, `texts` and `tap` then read, so it has to come first in a test. Links that a control
 * opens end in the `open` stub. Two cases let a listener put the old value back during the change,
 * where the browser's own mark and the model could part.
 */
import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { CheckboxControlModel, CheckboxControlModelOptions } from '../model/checkbox-control-model';
import { CreditCreateSmallRadioControlModel } from '../model/credit-create-small-radio-control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '../model/radio-button-control-model';
import { TextAreaControlModel } from '../model/text-area-control-model';
import { TextControlModel } from '../model/text-control-model';
import { ToggleControlModel } from '../model/toggle-control-model';
import { CheckboxControl } from './checkbox-control/checkbox-control';
import { ChipsSelectorCarousel } from './chips-selector-carousel/chips-selector-carousel';
import { RadioButtonControl } from './radio-button-control/radio-button-control';
import { RadioButtonControlSmall } from './radio-button-control/radio-button-control-small';
import { SearchControl } from './search-control/search-control';
import { SwitchToggleControl } from './switch-toggle-control/switch-toggle-control';
import { TextareaControl } from './textarea-control/textarea-control';

let fixture: ComponentFixture<unknown>;
/**
 * Shared by the whole run and cleared before each test, so a test that compares its calls sees its
 * own alone.
 */
const open = vi.fn();

beforeEach(() => {
  open.mockClear();
  // The empty `ModalService` is enough because nothing here opens a modal: `ControlFrame` asks for
  // the service when a detail is shown, not when it is drawn.
  TestBed.configureTestingModule({
    providers: [
      { provide: InAppBrowser, useValue: { open } },
      { provide: ModalService, useValue: {} },
    ],
  });
});

/**
 * Inputs are set by name before the first wait, so the component is first rendered with its model
 * in place. A subscription made on the returned instance therefore misses whatever is emitted
 * during that first render.
 */
async function draw<Control>(
  component: Type<Control>,
  inputs: Record<string, unknown>,
): Promise<Control> {
  const drawn = (fixture = TestBed.createComponent(component));
  for (const entry of Object.entries(inputs)) drawn.componentRef.setInput(...entry);
  await drawn.whenStable();
  return drawn.componentInstance;
}

/**
 * Queries the page anew on each call and returns a plain array in document order, whatever the
 * order within the selector. The element type is a convenience for `checked` and `value`; labels,
 * links and buttons come through here too.
 */
const all = (selector: string): HTMLInputElement[] => [
  ...fixture.nativeElement.querySelectorAll(selector),
];
const texts = (selector: string): string[] => all(selector).map((part) => part.textContent.trim());

/**
 * An index without an element throws, so a missing target fails the test instead of passing for a
 * tap that did nothing.
 */
async function tap(selector: string, index = 0): Promise<void> {
  all(selector)[index].click();
  await fixture.whenStable();
}

describe('checkbox-control', () => {
  const address = 'https://bank.example/rules';
  const link = { isCaptionLink: true, captionLink: address };
  // Both flags matter: together they mark a consent that is locked until its document is opened.
  // In the table below its label does nothing, while its link opens the document and ticks the
  // box.
  const unread = { ...link, captionLinkText: 'правила', readonly: true, validationReadonly: true };

  // The columns after the name are the options, the selector to tap, the tick expected afterwards
  // and whether the link must have opened. Each row starts from an unticked box.
  it.each<[string, CheckboxControlModelOptions, string, boolean, boolean]>([
    ['the label', {}, 'label', true, false],
    ['a read-only label', { readonly: true }, 'label', false, false],
    ['a disabled label', { disabled: true }, 'label', false, false],
    ['a link in the label', { label: `<a href="${address}"><b>тарифы</b></a>` }, 'b', false, true],
    ['the link text', { ...link, captionLinkText: 'правила' }, 'a', false, true],
    ['the label of an unread consent', unread, 'label', false, false],
    ['the link of an unread consent', unread, 'a', true, true],
    ['the caption', { ...link, caption: 'Правила' }, 'a', true, true],
    [
      'a caption that only opens',
      { ...link, caption: 'Правила', notChangeCheckedAfterClick: true },
      'a',
      false,
      true,
    ],
    ['the personal data link', { personalDataLink: address }, 'a', false, true],
  ])('answers a tap on %s', async (_, options, target, isTicked, isOpened) => {
    // The options are spread last, so the row with a link in its label replaces the default one.
    const model = new CheckboxControlModel('Agree', false, { label: 'Согласен', ...options });
    await draw(CheckboxControl, { model });
    const around = vi.fn();
    // Listens on the component's own host element. A tap on a label makes the browser send a
    // second click to its input, and neither of the two may get out.
    fixture.nativeElement.addEventListener('click', around);
    await tap(target);
    // Model and native box are compared separately, since the browser ticks the box by itself
    // before any handler has run.
    expect([model.CurrentValue, all('input')[0].checked]).toEqual([isTicked, isTicked]);
    expect(open.mock.calls).toEqual(isOpened ? [[address, '_system']] : []);
    expect(around).not.toHaveBeenCalled();
  });

  it('lets a consent be taken back once its document has been opened', async () => {
    const model = new CheckboxControlModel('Agree', false, { ...unread });
    model.setReadonly(true);
    await draw(CheckboxControl, { model });
    await tap('a');
    await tap('label');
    // The value goes from false to true by the link and back to false by the label. As false is
    // also where it started, the enabled control is checked along with it.
    expect([model.CurrentValue, model.Control.enabled]).toEqual([false, true]);
  });

  it('shows markup without its scripts, and names the field without markup', async () => {
    // The tags have to stay in the drawn label but not in the message: there `labelName` of the
    // frame cuts them out, the whole `img` with its attributes included, and leaves "Согласие".
    const label = '<b>Согласие</b><img src="x" onerror="alert(1)">';
    const model = new CheckboxControlModel('Agree', null, { label, required: true });
    model.Control.markAsTouched();
    await draw(CheckboxControl, { model });
    expect([texts('b'), all('[onerror]')]).toEqual([['Согласие'], []]);
    expect(texts('.form__validation')).toEqual(['Поле "Согласие" обязательно для заполнения']);
  });

  it('shows no tick that a listener has refused', async () => {
    const model = new CheckboxControlModel('Agree', false);
    // The model is false before and after the tap, so a binding to its value sees no change, while
    // the browser has already ticked the box. The control has to take that tick back itself.
    model.ValueChanges.subscribe(() => model.setValue(false, false));
    await draw(CheckboxControl, { model });
    await tap('input');
    expect(all('input')[0].checked).toBe(false);
  });
});

describe('switch-toggle-control', () => {
  it.each<[Partial<ToggleControlModel>, boolean]>([
    [{}, true],
    [{ LabelNotClickable: true }, false],
    [{ Readonly: true }, false],
    [{ ActivateDisabledCss: true }, false],
  ])('with %j is on after a tap on its label: %s', async (state, isOn) => {
    // The rows hold properties of the model, not constructor options, hence they are assigned once
    // it is made.
    const model = Object.assign(
      new ToggleControlModel('Push', false, { label: 'Все уведомления' }),
      state,
    );
    await draw(SwitchToggleControl, { model });
    await tap('.toggle-control__label');
    expect([model.CurrentValue, all('ion-toggle')[0].checked]).toEqual([isOn, isOn]);
  });
});

describe('radio groups', () => {
  // Made anew for each call, because a test changes its items. Each `Model` is an object of its
  // own, which matters where values are compared by identity.
  const items = () =>
    [1, 2, 3].map(
      (answerId) =>
        new RadioButtonItemModel(
          `Ответ ${answerId}`,
          { answerId },
          `Почему ${answerId}`,
          answerId === 2 ? 'success' : 'fail',
        ),
    );
  // Position of the marked radio, or -1 when none is marked.
  const checked = (): number => all('input').findIndex((radio) => radio.checked);

  it.each([
    [undefined, false],
    [RadioButtonType.Column, false],
    [RadioButtonType.RowNew, false],
    [RadioButtonType.ColumnNew, true],
    [RadioButtonType.Rectangle, true],
  ])('in layout %s a tap beside the label chooses: %s', async (type, chooses) => {
    const model = new RadioButtonControlModel('Answer', null, items(), { type });
    const heard = vi.fn();
    model.ValueChanges.subscribe(heard);
    await draw(RadioButtonControl, { model });
    await tap('label', 0);
    expect(model.CurrentValue).toBe(model.Items[0].Model);
    // The browser repeats a label's click on its input; the choice must still be told once.
    expect(heard).toHaveBeenCalledTimes(1);
    // The click goes to the row itself, past its label: layouts that choose by the whole row move
    // the mark from 0 to 1, the others leave it at 0.
    await tap('.radio-button', 1);
    expect(checked()).toBe(chooses ? 1 : 0);

    // A disabled item and then a read-only group are tapped. In layouts that choose by the whole
    // row the mark must stay at 1, not go to 2 or 0.
    model.Items[2].Disabled = true;
    await tap('.radio-button', 2);
    model.setReadonly(true);
    await tap('.radio-button', 0);
    expect(checked()).toBe(chooses ? 1 : 0);
    // Same content as the first item's value but another object, so no radio matches and the mark
    // disappears.
    model.setValue({ answerId: 1 });
    await fixture.whenStable();
    expect(checked()).toBe(-1);
  });

  it('shows of a given answer its comment, its result and the right one', async () => {
    const model = new RadioButtonControlModel('Answer', null, items(), {
      type: RadioButtonType.Rectangle,
    });
    // The answer comes from the inputs, as the model holds null. Item 1 is a "fail" as well, yet
    // gets neither comment nor icon, being neither chosen nor correct.
    await draw(RadioButtonControl, { model, idSelected: 3, correctAnswer: 2 });
    expect(texts('.radio-button_rect__description')).toEqual(['Почему 3']);
    expect(texts('.radio-button__text:has(.radio-button__result-icon_success)')).toEqual([
      'Ответ 2',
    ]);
    expect(texts('.radio-button__text:has(.radio-button__result-icon_fail)')).toEqual(['Ответ 3']);
  });

  it('keeps the mark where a listener holds the value', async () => {
    const list = items();
    const model = new CreditCreateSmallRadioControlModel('Answer', list[0].Model, list);
    model.ValueChanges.subscribe(() => model.setValue(list[0].Model, false));
    await draw(RadioButtonControlSmall, { model });
    await tap('label', 1);
    expect(checked()).toBe(0);
  });
});

it('writes the chosen chip into the entries and tells of every tap', async () => {
  // RU and EN both start as selected, so the tap on DE must clear two entries. The control writes
  // into these very objects, which is why the test can filter its own array afterwards.
  const carousel = ['RU', 'EN', 'DE'].map((title) => ({ title, isSelected: title !== 'DE' }));
  const heard = vi.fn();
  (await draw(ChipsSelectorCarousel, { carousel })).onChange.subscribe(heard);
  await tap('button', 2);
  await tap('button', 2);
  expect([texts('.selected'), carousel.filter(({ isSelected }) => isSelected)]).toEqual([
    ['DE'],
    [carousel[2]],
  ]);
  expect(heard.mock.calls).toEqual([[carousel[2]], [carousel[2]]]);
});

describe('search-control', () => {
  it('tells of the cross while the text is still there', async () => {
    const model = new TextControlModel('Search', 'свет', { placeholder: 'Поиск' });
    const heard: unknown[] = [];
    // Reads the model at the moment of the event: "свет" shows that the event comes before the
    // clearing.
    (await draw(SearchControl, { model })).onClearBtn.subscribe(() =>
      heard.push(model.CurrentValue),
    );
    await tap('button');
    const [field] = all('input');
    expect([heard, field.value, all('button'), document.activeElement]).toEqual([
      ['свет'],
      '',
      [],
      field,
    ]);
    expect(field.getAttribute('aria-label')).toBe('Поиск');
  });

  it.each([true, false])(
    'with a button (%s) searches on Enter and leaves the field',
    async (searchBtn) => {
      const model = new TextControlModel('Search', 'свет');
      const [searched, ended] = [vi.fn(), vi.fn()];
      (await draw(SearchControl, { model, searchBtn })).toSearch.subscribe(searched);
      model.OnBlur.subscribe(ended);
      const [field] = all('input');
      field.focus();
      // The events don't bubble, so they reach just the handlers on the input. One press sends
      // both, yet counts as one search.
      for (const name of ['keydown', 'keyup'])
        field.dispatchEvent(new KeyboardEvent(name, { key: 'Enter' }));
      // With the button there is one search and the focus is gone; without it there is none and
      // the focus stays. `OnBlur` is told in both cases.
      expect([searched.mock.calls.length, document.activeElement === field]).toEqual([
        Number(searchBtn),
        !searchBtn,
      ]);
      expect(ended).toHaveBeenCalledWith('свет');
    },
  );
});

describe('textarea-control', () => {
  it('cleans, counts and tells of its limit while the client types', async () => {
    const model = new TextAreaControlModel('Note', '', { maxLength: 4, regexpReplaceMask: /^\s+/ });
    await draw(TextareaControl, { model, showClearIcon: true });
    const [field] = all('textarea');
    // Assigning a value fires no event, so the input event is sent by hand. The two leading spaces
    // are removed and six characters remain: over the limit of 4, but counted and reported, not
    // cut.
    field.value = '  За всё';
    field.dispatchEvent(new InputEvent('input'));
    await fixture.whenStable();
    expect([field.value, model.CurrentValue]).toEqual(['За всё', 'За всё']);
    expect(texts('.textarea-control__symbol-count, .form__validation')).toEqual([
      '6',
      'Максимальная длина 4 символов',
    ]);
    await tap('button');
    expect([field.value, texts('.textarea-control__symbol-count')]).toEqual(['', ['0']]);
  });

  it('parts no word by the Enter key where it takes no line breaks', async () => {
    const model = new TextAreaControlModel('Note', '', { regexpReplaceMask: /[\r\n]+/ });
    await draw(TextareaControl, { model });
    const key = new InputEvent('beforeinput', { inputType: 'insertLineBreak', cancelable: true });
    // `dispatchEvent` returns false when a handler has prevented a cancelable event, so the line
    // break is stopped before it enters the text.
    expect(all('textarea')[0].dispatchEvent(key)).toBe(false);
  });

  it('can not be emptied while it is read-only', async () => {
    const model = new TextAreaControlModel('Note', 'За всё', { readonly: true });
    // Calls `clear` directly, because the missing button alone wouldn't show that the method
    // itself respects the lock.
    (await draw(TextareaControl, { model, showClearIcon: true })).clear();
    expect([all('button'), model.CurrentValue]).toEqual([[], 'За всё']);
  });
});
