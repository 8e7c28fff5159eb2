import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { concealMiddle } from '../directives/conceal-middle';
import { Mask } from './mask';
import { MaskAccessor } from './mask-accessor';
import { editMasked, FieldEdit, findWholePhone } from './mask-edit';
import { MaskOptions } from './mask-options';

/**
 * A mask for fields that clients also paste into or have filled for them: a phone number that
 * arrives as a whole takes the place of the former one, in whatever way it is written.
 */
@Directive({
  selector: '[tvMaskNew]',
  exportAs: 'tvMaskNew',
  host: { '(paste)': 'onPaste()' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: TvMaskNew, multi: true }],
})
export class TvMaskNew extends MaskAccessor {
  readonly tvMaskNew = input<MaskOptions | null>();
  /** Brings the field's text in order before the mask sees it. */
  readonly cleanText = input<(text: string) => string>();
  /** How long that text may be. */
  readonly limit = input<number>();
  /** Hides the middle of a card or account number while the field has no focus. */
  readonly blurTextMask = input<{ enabled?: boolean }>();
  /** A number was put into the field that is no Russian phone's; the field has kept its own. */
  readonly foreignPhone = output<void>();
  protected readonly options = this.tvMaskNew;
  private readonly _field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** A number put into the middle of the printed "+7 (" takes the place of that as well. */
  protected onPaste(): void {
    const { selectionStart, selectionEnd } = this._field;
    const mask = this.mask();
    if (mask?.isForPhones && selectionStart !== null && selectionStart < mask.start.length) {
      this._field.setSelectionRange(0, selectionEnd);
    }
  }

  protected override get most(): number {
    return this.limit() ?? Infinity;
  }

  protected override clean(text: string): string {
    return this.cleanText()?.(text) ?? text;
  }

  protected override conceal(text: string): string {
    return this.blurTextMask()?.enabled ? concealMiddle(text) : text;
  }

  protected override read(text: string): string {
    return this.mask()?.readValue(text) ?? text;
  }

  protected override edit(mask: Mask, edit: FieldEdit): ReturnType<typeof editMasked> {
    const phone = mask.isForPhones && findWholePhone(mask, edit);
    if (!phone) return editMasked(mask, edit);
    const text = mask.maskPhone(phone);
    if (text === null) this.foreignPhone.emit();
    const shown = text ?? edit.before;
    return { text: shown, caret: shown.length, isDeletion: false };
  }
}
