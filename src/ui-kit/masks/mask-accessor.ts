import {
  computed,
  Directive,
  effect,
  ElementRef,
  inject,
  Signal,
  signal,
  untracked,
} from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { Mask } from './mask';
import { editMasked, FieldEdit } from './mask-edit';
import { MaskOptions } from './mask-options';
import { readEdit, selectWhole } from './typed-text';

/** Keeps the text of an input in the form of its mask, and tells the form what stands there. */
@Directive({
  host: {
    '(input)': 'onInput($event)',
    '(focusin)': 'onFocusin()',
    '(focusout)': 'onFocusout()',
    '(dblclick)': 'selectGroups($event)',
    '(contextmenu)': 'selectGroups($event)',
  },
})
export abstract class MaskAccessor implements ControlValueAccessor {
  protected abstract readonly options: Signal<MaskOptions | null | undefined>;

  protected readonly mask = computed(() => Mask.of(this.options()));
  private readonly _element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly _shown = signal('');
  /** What the form holds, as far as the field knows. */
  private _told = '';
  private _untold = false;
  private _isFocused = false;
  private _onChange?: (value: string) => void;
  private _onTouched?: () => void;

  constructor() {
    let former: Mask | null | undefined;
    effect(() => {
      const mask = this.mask();
      // A new mask takes over the text that stands in the field.
      if (former !== undefined && former !== mask) untracked(() => this.writeValue(this._told));
      former = mask;
    });
  }

  /** The text in the field. */
  get CurrentViewValue(): string {
    return this._shown();
  }

  writeValue(value: unknown): void {
    const written = value === null || value === undefined ? '' : String(value);
    const text = this.read(written);
    const shown = this.mask()?.maskValue(text) ?? text;
    this._show(shown);
    this._told = written;
    this._tell(this._formValue(shown));
  }

  registerOnChange(onChange: (value: string) => void): void {
    this._onChange = onChange;
    if (this._untold) onChange(this._told);
    this._untold = false;
  }

  registerOnTouched(onTouched: () => void): void {
    this._onTouched = onTouched;
  }

  setDisabledState(isDisabled: boolean): void {
    this._element.disabled = isDisabled;
  }

  protected onInput(event: Event): void {
    const mask = this.mask();
    // Without the focus nobody edits: the browser's memory has filled the field anew.
    const before = this._isFocused ? this._shown() : '';
    const { text: typed, caret } = readEdit(event, mask ? before : '');
    const after = this.clean(typed);
    const edit: FieldEdit = {
      before,
      after,
      caret: after === typed ? caret : this.clean(typed.slice(0, caret)).length,
    };
    if (!mask) {
      // A text that the form has given may be longer, and loses only what the client deletes.
      const most = Math.max(this.most, edit.before.length);
      const end = Math.max(0, edit.caret - Math.max(0, after.length - most));
      // As much of what is put in as there is room for.
      const text = (after.slice(0, end) + after.slice(edit.caret)).slice(0, most);
      this._show(text, end);
      this._tell(text);
      return;
    }
    const { text, caret: place, isDeletion } = this.edit(mask, edit);
    this._show(text, place);
    const isComplete = !text || text.length === mask.length;
    if (isDeletion || isComplete || !mask.options.emitOnComplete) this._tell(this._formValue(text));
  }

  protected onFocusin(): void {
    this._isFocused = true;
    this._show(this._shown());
  }

  protected onFocusout(): void {
    this._isFocused = false;
    this._onTouched?.();
    const mask = this.mask();
    if (!mask) {
      this._show(this._shown());
      return;
    }
    const text = mask.maskValue(this._shown());
    this._show(mask.options.clearOnBlur ? mask.unmaskValue(text) : text);
    // Also a text that was left incomplete: what stands in the field counts.
    this._tell(this._formValue(text));
  }

  /** A date has no blanks: its year may be corrected alone. */
  protected selectGroups(event: Event): void {
    if (this.mask()?.options.mask?.includes(' ')) selectWhole(event);
  }

  /** How many characters a field without a mask takes. */
  protected get most(): number {
    return Infinity;
  }

  /** A value of the form, before the mask. */
  protected read(text: string): string {
    return text;
  }

  /** The field's text after an edit, before the mask. */
  protected clean(text: string): string {
    return text;
  }

  /** The text as others may see it while the client is elsewhere. */
  protected conceal(text: string): string {
    return text;
  }

  protected edit(mask: Mask, edit: FieldEdit): ReturnType<typeof editMasked> {
    return editMasked(mask, edit);
  }

  private _formValue(text: string): string {
    return this.mask()?.formValue(text) ?? text;
  }

  private _tell(value: string): void {
    if (value === this._told) return;
    this._told = value;
    if (this._onChange) this._onChange(value);
    else this._untold = true;
  }

  private _show(text: string, caret?: number): void {
    const element = this._element;
    this._shown.set(text);
    // An equal text is left alone: writing it would end a keyboard's composition.
    const visible = this._isFocused ? text : this.conceal(text);
    if (element.value !== visible) element.value = visible;
    if (caret === undefined || !this._isFocused || element.selectionEnd === null) return;
    if (element.selectionStart !== caret || element.selectionEnd !== caret) {
      element.setSelectionRange(caret, caret);
    }
  }
}
