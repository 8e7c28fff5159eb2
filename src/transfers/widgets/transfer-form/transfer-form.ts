import { Component, input, ViewEncapsulation } from '@angular/core';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { TransferType } from '@bank/operations/transfer-type';
import { isOwnBank } from '../../model/banks';
import { SbpTransferFormModel } from '../../model/sbp-transfer-form-model';

/** The fields of a transfer: who pays, who gets, the message, the amount. */
@Component({
  selector: 'transfer-form',
  imports: [GenericControl],
  template: `
    @let form = model();
    @if (form.Initialized) {
      @for (control of form.GenericControls; track control) {
        <generic-control [model]="control" [form]="form.Form" />
      }
      @if (showComment() && form.CommentControl; as comment) {
        <generic-control [model]="comment" [form]="form.Form" />
      }
      @if (isMessageVisible() && form.MessageControl; as message) {
        <generic-control [model]="message" [form]="form.Form" />
      }
      @if (form.AmountControl; as amount) {
        <generic-control [model]="amount" [form]="form.Form" />
      }
    }
  `,
  styles: 'transfer-form { display: block; }',
  encapsulation: ViewEncapsulation.None,
})
export class TransferFormComponent {
  readonly model = input.required<SbpTransferFormModel>();

  showComment(): boolean {
    return this.model().TransferType === TransferType.TransferVisa;
  }

  /** A card's message shows itself only on the hub's road. */
  isMessageVisible(): boolean {
    const { TransferType: kind, bank } = this.model();
    if (kind === TransferType.FastPaymentSystem) return !!bank && !isOwnBank(bank.Id);
    return kind === TransferType.TransferVisa || kind === TransferType.ToCard;
  }
}
