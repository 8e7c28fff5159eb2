/*
 * Holds the fields of one service on a new receipt: name, unit price and quantity. The fields are
 * built in the constructor, and `updateModel` turns their values into a receipt line.
 */
import { newGuid } from '@bank/core/utils/values';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { SelfEmployedServiceLine } from './records';

/** One line of a new receipt. */
export class SelfEmployedServiceFormModel extends FormModel<SelfEmployedServiceLine> {
  /** Tells the lines apart. */
  readonly giud = newGuid();

  constructor() {
    super(() => ({}) as SelfEmployedServiceLine);
    this.initialize();
  }

  /**
   * A missing name becomes an empty string and a missing price 0.
   */
  override updateModel(line: SelfEmployedServiceLine): void {
    line.name = this.getFormValue('Name') ?? '';
    line.amount = this.getFormValue('Amount') ?? 0;
    // The quantity is edited as text while the line needs a number: "3" becomes 3.
    line.quantity = Number(this.getFormValue('Quantity'));
  }

  /**
   * The price starts at 0, below its own minimum of 0.01, so one has to be entered; the quantity
   * starts at 1.
   */
  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('Name', '', { required: true, label: 'Наименование' }),
      new AmountControlModel('Amount', 0, {
        required: true,
        label: 'Цена',
        minValue: 0.01,
        currency: '810',
        showFastButton: false,
      }),
      new TextControlModel('Quantity', '1', {
        required: true,
        label: 'Количество',
        // No number field of the browser: the wheel that scrolls the page would count in it.
        inputMode: 'numeric',
        customValidators: [FormValidators.quantityValidator],
      }),
    ];
  }
}
