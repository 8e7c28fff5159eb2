/*
 * Turns a list of operation classes into checkboxes and the ticked boxes back into a list. The
 * keys of one table serve as control names and as the values in that list.
 */
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';

const LABELS = {
  logon: 'Вход в систему',
  external_transfer: 'Внешние переводы',
  financial_transactions: 'Финансовые транзакции',
};

/** The classes of operations that need a one-time code. */
export class ExtraAuthFormModel extends FormModel<string[]> {
  readonly Elements = Object.keys(LABELS);

  constructor() {
    super(() => []);
    this.initialize();
  }

  override fromModel(classes: readonly string[]): void {
    // This only ticks: a class missing from the list leaves its box as it was.
    for (const name of classes) this.setFormValue(name, true);
  }

  override updateModel(classes: string[]): void {
    // Appends in the table's order without emptying the array first.
    classes.push(...this.Elements.filter((name) => this.getFormValue(name)));
  }

  protected override getControls(): ControlModel[] {
    return Object.entries(LABELS).map(
      ([name, label]) =>
        new CheckboxControlModel(name, false, { label, showMessage: false, resetFormGroup: true }),
    );
  }
}
