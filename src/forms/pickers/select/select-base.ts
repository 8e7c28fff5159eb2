import { Directive } from '@angular/core';
import { SelectField, SelectOption } from './select-field';

/** The base of selects over plain items: the form gets the chosen item itself. */
@Directive()
export abstract class SelectBase<
  Option extends SelectOption = SelectOption,
> extends SelectField<Option> {
  selectValue(option: Option): void {
    this.choose(option);
  }
}
