import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { debounceTime } from 'rxjs';
import { isEmpty } from '@bank/core/utils/values';
import { TvAutoFocusDirective } from '@bank/ui-kit/directives/auto-focus.directive';
import { Mask } from '@bank/ui-kit/masks/mask';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { TvMaskNew } from '@bank/ui-kit/masks/tv-mask-new.directive';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';
import { offersContacts } from '../phone-contacts/offers-contacts';
import { PhoneContacts } from '../phone-contacts/phone-contacts';
import { OneLineModel, TextControlBase } from './text-control-base';

/** The one-line field: names, numbers, codes, secrets, cards and phones. */
@Component({
  selector: 'text-control',
  imports: [
    ControlField,
    ControlFrame,
    PhoneContacts,
    ReactiveFormsModule,
    TvAutoFocusDirective,
    TvMaskNew,
  ],
  templateUrl: './text-control.html',
  styleUrl: './text-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TextControl extends TextControlBase {
  /** Makes the input read-only whatever the model says. */
  readonly readonly = input(false, { transform: booleanAttribute });
  /** The Enter key takes the focus away, and with it the phone's keyboard. */
  readonly hideKeyBoardOnEnter = input(false, { transform: booleanAttribute });
  /** The model's value after each input. */
  readonly changeValue = output<unknown>();
  protected readonly input = viewChild<ElementRef<HTMLInputElement>>('input');
  private readonly _text = viewChild(TvMaskNew);

  protected readonly hasReveal = computed(() => this.isSecret() && !this.model()?.hideIcon);
  private readonly _offersContacts = offersContacts();
  protected readonly hasContacts = computed(
    () => this._offersContacts && !!this.model()?.showContactsIcon && !this.model()?.isLocked,
  );
  protected readonly mask = computed(() => this.model()?.fieldMask);
  protected readonly cleanText = computed(() => {
    const model = this.model();
    return (text: string): string => model?.cleanText(text) ?? text;
  });
  /** The browser would count what the field leaves out, and cut a number that fits without it. */
  protected readonly cutsItself = computed(() => {
    const model = this.model();
    return (
      !!model && (!!model.RegexpReplaceMask || model.isPhoneField || model.InputType === 'number')
    );
  });
  protected readonly inputMode = computed(
    () => this.model()?.InputMode ?? (this.model()?.Type === 'Number' ? 'decimal' : null),
  );
  /** The phone's password manager fills secrets and codes unless the model names something else. */
  protected readonly autocomplete = computed(() => {
    const { Autocomplete, Name = '' } = this.model() ?? {};
    if (Autocomplete) return Autocomplete;
    if (this.isSecret()) return 'current-password';
    return Name === 'OTP0' ? 'one-time-code' : 'off';
  });

  /**
   * Takes over what a password keeper has put into the input without telling anybody: some tell only
   * the field that has the focus. For fields that conceal nothing.
   */
  readFilled(): void {
    const element = this.input()?.nativeElement;
    if (!element || element.value === this._text()?.CurrentViewValue) return;
    element.dispatchEvent(new Event('input', { bubbles: true }));
  }

  protected override onSetModel(model: OneLineModel): void {
    if (!model.OnRequireChangeFocus) return;
    this.listen(model.OnRequireChangeFocus.pipe(debounceTime(100)), (focus) => {
      if (focus !== null) this._focus(focus);
    });
  }

  protected override onfocus(): void {
    super.onfocus();
    const model = this.model();
    const element = this.input()?.nativeElement;
    if (!model || !element || model.isLocked || isEmpty(model.CurrentValue)) return;
    // The browser sets its own caret first.
    setTimeout(() => {
      const end = element.value.length;
      if (model.selectOnFocus) element.setSelectionRange(0, end);
      else if (model.carriageToEnd) element.setSelectionRange(end, end);
    });
  }

  /** A number chosen from the contacts. */
  protected selectedPhone(value: string): void {
    const phone = readPhone(value);
    const takesForeign =
      this.model()?.ControlOptions.foreignContacts || Mask.of(this.mask())?.isInternational;
    if (phone) this.model()?.setValue(`+7${phone}`);
    else if (takesForeign && value.trim().startsWith('+')) {
      this.model()?.setValue(value);
    } else this.refusePhone();
  }

  /** The field has kept its number; the client must see that it is not the one just given. */
  protected refusePhone(): void {
    const control = this.model()?.Control;
    control?.markAsTouched();
    control?.setErrors({ phone: true });
  }

  protected hideKeyboard(): void {
    if (this.hideKeyBoardOnEnter()) this._focus(false);
  }

  /** Going back from an empty box of a code empties the box before it. */
  protected clearFormerCodeBox(event: Event): void {
    const model = this.model();
    const group = model?.Control.parent;
    if (!group || !model.Name.includes('OTP') || model.Control.value) return;
    const names = Object.keys(group.controls);
    const index = names.indexOf(model.Name);
    if (names[0] !== 'OTP0' || index < 1) return;
    event.preventDefault();
    group.get(names[index - 1])?.setValue('');
  }

  private _focus(focus: boolean): void {
    const element = this.input()?.nativeElement;
    if (focus) element?.focus();
    else element?.blur();
  }
}
