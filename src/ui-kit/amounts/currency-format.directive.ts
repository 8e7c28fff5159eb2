import { Directive } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { log } from '@bank/core/diagnostics/log';

/** Shows a developer what a form writes into an element. The form receives nothing from it. */
@Directive({
  selector: '[currency-format]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CurrencyFormatDirective, multi: true }],
})
export class CurrencyFormatDirective implements ControlValueAccessor {
  writeValue(value: unknown): void {
    log(value);
  }

  registerOnChange(): void {}

  registerOnTouched(): void {}
}
