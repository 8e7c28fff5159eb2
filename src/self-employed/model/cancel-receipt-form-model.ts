/*
 * Offers two reasons for cancelling a receipt and writes the chosen one into a request. The
 * constructor fixes `inn` and `receiptId` in the starting request, so `fromModel()` and
 * `updateModel()` move nothing but the reason between request and control.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { SelfEmployedCancelReason, SelfEmployedCancelReceiptRequest } from './records';

/** Why a receipt is cancelled. */
export class SelfEmployedCancelReceiptFormModel extends FormModel<SelfEmployedCancelReceiptRequest> {
  constructor(inn: string, receiptId: string) {
    super(() => ({ inn, receiptId, reasonCode: null }));
    this.initialize();
  }

  /**
   * Without a request the present choice stays as it is.
   */
  override fromModel(request?: SelfEmployedCancelReceiptRequest | null): void {
    if (request) this.setFormValue('ReasonCode', request.reasonCode);
  }

  override updateModel(request: SelfEmployedCancelReceiptRequest): void {
    request.reasonCode = this.getFormValue('ReasonCode') ?? null;
  }

  /**
   * Nothing is chosen at first, and the field is required, so the form does not suggest a reason
   * by itself.
   */
  protected override getControls(): ControlModel[] {
    return [
      new RadioButtonControlModel<SelfEmployedCancelReason>(
        'ReasonCode',
        null,
        [
          new RadioButtonItemModel('Чек сформирован ошибочно', 'REGISTRATION_MISTAKE'),
          new RadioButtonItemModel('Возврат средств', 'REFUND'),
        ],
        { type: RadioButtonType.Column, showLabel: false, required: true },
      ),
    ];
  }
}
