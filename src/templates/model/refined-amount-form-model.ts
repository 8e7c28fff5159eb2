/*
 * Holds one pair of operation number and amount in a two-field form. The constructor arguments
 * seed both the model and the controls, and updateModel carries the fields back once they are
 * valid.
 */
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { NumberControlModel } from '@bank/forms/model/number-control-model';

/** The amount that the execution with this number has in place of the template's. */
export class RefinedAmountModel {
  constructor(
    public Key?: number,
    public Amount?: number,
  ) {}
}

/** One correction of a schedule. */
export class RefinedAmountFormModel extends FormModel<RefinedAmountModel> {
  constructor(
    private readonly _key?: number,
    private readonly _amount?: number,
  ) {
    super(() => new RefinedAmountModel(_key, _amount));
    // Comes after super, because getControls reads _key and _amount, which are assigned once super
    // has returned.
    this.initialize();
  }

  override updateModel(model: RefinedAmountModel): void {
    if (!this.Valid) return;
    // Number makes a text such as '3' the number 3.
    model.Key = Number(this.getFormValue('Key'));
    model.Amount = this.getFormValue('Amount');
  }

  protected override getControls(): ControlModel[] {
    return [
      new NumberControlModel('Key', this._key, {
        label: 'Порядковый номер операции',
        required: true,
        minValue: 1,
      }),
      new AmountControlModel('Amount', this._amount, {
        label: 'Сумма корректировки',
        required: true,
        minValue: 0.01,
      }),
    ];
  }
}
