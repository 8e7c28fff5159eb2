import { Component, computed, inject, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { AbstractControl, ValidationErrors } from '@angular/forms';
import { observed } from '../model/observed-control';
import { ValidationService } from './validation.service';

/** The text of a field's first error, once the client has been in the field. */
@Component({
  selector: 'control-messages',
  template: `
    <div
      class="form__validation"
      [class.form__validation_invalid]="!!message()"
      [id]="messageId()"
      aria-live="polite"
    >
      {{ text() }}
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ControlMessages {
  readonly control = input<AbstractControl | null>();
  readonly labelName = input('');
  readonly fieldName = input('');
  readonly readonly = input(false);
  /** Shows errors of a read-only field, too. */
  readonly validationReadonly = input(false);
  /** Errors of a disabled control, to be shown in place of its own. */
  readonly ignoredEnableErrors = input<ValidationErrors | null>();
  /** Ties the message to its field for screen readers. */
  readonly messageId = input('');

  private readonly _validation = inject(ValidationService);

  /** The message that applies; an empty one clears the text, none leaves it while it fades. */
  protected readonly message = computed(() => {
    const control = this.control();
    if (this.readonly() && !this.validationReadonly()) return '';
    if (!control || !observed(control).touched) return undefined;
    const [error] = Object.entries(this.ignoredEnableErrors() ?? control.errors ?? {});
    return error ? this._textOf(...error) : '';
  });
  protected readonly text = linkedSignal<string | undefined, string>({
    source: this.message,
    computation: (message, previous) => message ?? previous?.value ?? '',
  });

  private _textOf(key: string, error: unknown): string {
    const label = this.labelName();
    const text = this._validation.getValidatorErrorMessage(label, key, error, this.fieldName());
    if (!text) return 'Ошибка';
    if (label === 'Новый пароль') return 'Пароль не удовлетворяет требованиям безопасности';
    if (label === 'Код' && key === 'minlength') {
      const { requiredLength } = error as { requiredLength: number };
      return `Введите в поле ${requiredLength} ${requiredLength === 4 ? 'цифры' : 'цифр'}`;
    }
    // What an empty label leaves behind.
    return text.replace('""', '').replace("''", '');
  }
}
