import { CheckboxControlModel } from './checkbox-control-model';

/** An option or a consent as the bank describes it. */
export interface OptionCheckboxRecord {
  NAME: string;
  TITLE?: string;
  /** By how many per cent the option lowers the rate. */
  VALUE?: string | number;
  PLACEHOLDER?: string;
  HINT?: string;
}

/** A box whose texts stand beside it: its screen writes them, and the control's own label stays empty. */
export class CreditCreateOptionCheckboxModel extends CheckboxControlModel {
  readonly name: string;
  readonly title?: string;
  readonly rateValue?: string | number;
  readonly placeholder?: string;
  readonly hint?: string;

  constructor({ NAME, TITLE, VALUE, PLACEHOLDER, HINT }: OptionCheckboxRecord) {
    super(NAME, false, {});
    this.name = NAME;
    this.title = TITLE;
    this.rateValue = VALUE;
    this.placeholder = PLACEHOLDER;
    this.hint = HINT;
  }
}
