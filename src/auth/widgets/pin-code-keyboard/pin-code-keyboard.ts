import { booleanAttribute, Component, ElementRef, inject, input, output } from '@angular/core';
import { signal, ViewEncapsulation } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The keypad of a PIN: a form control whose value is the digits typed, here or on a hardware keyboard. */
@Component({
  selector: 'pin-code-keyboard',
  imports: [SvgComponent],
  templateUrl: './pin-code-keyboard.html',
  styleUrl: './pin-code-keyboard.scss',
  encapsulation: ViewEncapsulation.None,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: PinCodeKeyboardComponent, multi: true }],
  host: {
    class: 'pin-keyboard',
    role: 'group',
    'aria-label': 'Клавиатура',
    '[class.pin-keyboard_masked]': 'isFingerprintMask()',
    '(document:keydown)': 'onKeyDown($event)',
  },
})
export class PinCodeKeyboardComponent implements ControlValueAccessor {
  /** Offers "Забыли код?". */
  readonly isReset = input(false, { transform: booleanAttribute });
  /** Offers "Выход". */
  readonly isLogout = input(false, { transform: booleanAttribute });
  /** Offers the biometric key while nothing is typed. */
  readonly isTouchId = input(false);
  /** A style class for the biometric key. */
  readonly typeSecure = input('');
  /** The biometric key shows a face in place of a finger. */
  readonly isFace = input(false);
  /** The digit, erase and biometric keys work only while this is true. */
  readonly modalShown = input(true);
  readonly isFingerprintMask = input(false);

  readonly resetEvent = output();
  readonly touchEvent = output();
  readonly onLogout = output();

  protected readonly digits = [...'123456789'];
  protected readonly value = signal('');
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _onChange?: (value: string) => void;
  private _onTouched?: () => void;

  writeValue(value: string | null): void {
    this.value.set(value ?? '');
  }

  registerOnChange(onChange: (value: string) => void): void {
    this._onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this._onTouched = onTouched;
  }

  protected type(digit: string): void {
    this._write(this.value() + digit);
  }

  protected erase(): void {
    if (this.value()) this._write(this.value().slice(0, -1));
  }

  protected touch(): void {
    if (this.modalShown()) this.touchEvent.emit();
  }

  protected onKeyDown({ key, repeat, ctrlKey, altKey, metaKey }: KeyboardEvent): void {
    const isOutOfReach = this._host.closest('[inert], .ion-page-hidden');
    if (isOutOfReach || ctrlKey || altKey || metaKey) return;
    if (key === 'Backspace') this.erase();
    // A key held down must not use up the attempts.
    else if (/^\d$/.test(key) && !repeat) this.type(key);
  }

  private _write(value: string): void {
    if (!this.modalShown()) return;
    this.value.set(value);
    this._onTouched?.();
    this._onChange?.(value);
  }
}
