import { Directive, effect, ElementRef, inject, input, signal, untracked } from '@angular/core';
import { TabOnGoDirective } from '@bank/ui-kit/directives/tab-on-go.directive';
import { readEdit, selectWhole, TypedText } from '@bank/ui-kit/masks/typed-text';
import { AmountControlModel } from '../../model/amount-control-model';
import { shapeAmount } from './amount-edit';

/** With what the keys of point and comma write in the other layout of a keyboard. */
const separators = /^[.,юб/?]$/i;

/**
 * Makes an input the field of an amount: groups the digits while they are typed, tells the model of
 * each edit at once, and shows the zeros of the kopecks only while the client is elsewhere.
 */
@Directive({
  selector: 'input[amountField]',
  exportAs: 'amountField',
  hostDirectives: [TabOnGoDirective],
  host: {
    class: 'amount-control__input',
    type: 'text',
    placeholder: '0',
    autocomplete: 'off',
    enterkeyhint: 'done',
    '[class.amount-control__input_with-prefix]': 'amountField().ValuePrefix',
    '[class.amount-control__input_with-currency]': 'amountField().Currency',
    '[attr.inputmode]': 'amountField().InputMode ?? "decimal"',
    '[readOnly]': 'amountField().isLocked',
    '(input)': 'formattingInputValue($event)',
    '(keydown.enter)': 'onEnter($event)',
    '(focus)': 'onFocus()',
    '(blur)': 'onBlur()',
    '(pointerdown)': 'startAnew()',
    '(dblclick)': 'selectWhole($event)',
    '(contextmenu)': 'selectWhole($event)',
  },
})
export class AmountField {
  readonly amountField = input.required<AmountControlModel>();
  /** What stands in the field. */
  readonly text = signal('');
  protected readonly selectWhole = selectWhole;

  /** A separator was typed where there is no fraction: "12,5" must not become 125. */
  private _isInRefusedFraction = false;
  private readonly _element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private _isEditing = false;

  constructor() {
    effect(() => {
      const text = this.amountField().getInputValue();
      untracked(() => this._follow(text));
    });
  }

  protected formattingInputValue(event: Event): void {
    const model = this.amountField();
    const { data } = event as InputEvent;
    let edit = readEdit(event, this.text(), /^ $/);
    const value = edit.text;
    const key = data?.length === 1 && value[edit.caret - 1] === data ? data : '';
    // Whatever else is typed at the end parts two numbers as well: 1500=50 is not 150050.
    const isAtEnd = !!key && edit.caret === value.length;
    const isSeparator = separators.test(key) || (isAtEnd && /\d\s*[^\d\s]$/.test(value));

    this._isInRefusedFraction =
      model.isWhole && !!key && (this._isInRefusedFraction || isSeparator);
    if (model.isLocked || this._isInRefusedFraction) {
      this._show(this.text(), edit.caret - 1);
      return;
    }
    // A lone zero gives way, on whichever side of it the caret has stood.
    if (this.text() === '0') edit.text = value.slice(0, edit.caret || undefined);
    // A typed point is the decimal one: only a pasted text may group its digits with points.
    if (isSeparator) edit = withLastKey(edit, model.DecimalSeparator);
    if (!key) edit.text = firstAmount(withKopecks(edit.text, model.DecimalSeparator));

    const { text, caret } = shapeAmount(model, edit);
    this._show(text, caret);
    model.setInputValue(text);
    model.OnInput.next(text);
    // The model or a listener may have put another amount in its place.
    this._follow(model.getInputValue());
  }

  /** Screens send their payment on it: a held key counts once. */
  protected onEnter(event: Event): void {
    const model = this.amountField();
    if (!model.isLocked && !(event as KeyboardEvent).repeat) model.OnEnter.next();
  }

  protected onFocus(): void {
    const model = this.amountField();
    if (model.isLocked) return;
    this._isEditing = true;
    const { selectionStart, selectionEnd } = this._element;
    const text = model.hideZeroFraction(this.text());
    if (text === this.text()) return;
    this._show(text);
    // A key that brings the focus selects the whole text, to be typed over.
    this._element.setSelectionRange(selectionStart, selectionEnd);
  }

  protected startAnew(): void {
    this._isInRefusedFraction = false;
  }

  protected onBlur(): void {
    this._isEditing = false;
    this.startAnew();
    this._follow(this.amountField().getInputValue());
  }

  private _follow(text: string): void {
    const model = this.amountField();
    if (!this._isEditing) {
      this._show(model.setFraction(text));
      return;
    }
    // The same amount written anew leaves a half-typed "12," alone.
    const isSame =
      !text === !this.text() && model.valueToNumber(text) === model.valueToNumber(this.text());
    if (!isSame) this._show(model.hideZeroFraction(text));
  }

  private _show(text: string, caret?: number): void {
    this.text.set(text);
    if (this._element.value !== text) this._element.value = text;
    if (caret !== undefined && this._isEditing) this._element.setSelectionRange(caret, caret);
  }
}

function withLastKey({ text, caret }: TypedText, key: string): TypedText {
  return { text: text.slice(0, caret - 1) + key + text.slice(caret), caret };
}

/** What follows the digits behind some other sign is no part of them. Apostrophes group them. */
function firstAmount(text: string): string {
  return text.replace(/(\d[\s.,]*)[^\d\s.,'’].*$/su, '$1');
}

/** Documents write "1500-00" or "1 500 руб. 50 коп.": a separator of the same length goes between. */
function withKopecks(text: string, separator: string): string {
  return text.replace(
    /(\d)(\s*(?:[-–—−/]|\p{L}+\.?)\s*)(?=\d\d(?!\d))/u,
    (_, digit: string, gap: string) => digit + separator.padEnd(gap.length),
  );
}
