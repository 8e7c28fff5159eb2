import { Component, input, ViewEncapsulation } from '@angular/core';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { OutsideForm, ToAccountHere, TransferType } from '@bank/operations/transfer-type';
import { ContactComponent } from '@bank/ui-kit/widgets/contact';
import { isOwnBank } from '../../model/banks';
import { SbpTransferFormModel } from '../../model/sbp-transfer-form-model';

/** The fields of a transfer: who pays, who gets, the message, the amount. */
@Component({
  selector: 'transfer-form',
  imports: [ContactComponent, GenericControl, TextareaControl],
  template: `
    @let form = model();
    @if (form.Initialized) {
      @for (control of form.GenericControls; track control) {
        <generic-control [model]="control" [form]="form.Form" />
      }
      @if (recipientName(); as name) {
        <contact
          class="transfer-form__recipient"
          direction="row"
          logoType="bank"
          description="Клиент банка ЛЮВ"
          [name]="name"
        />
      }
      @if (showComment() && form.CommentControl; as comment) {
        <textarea-control showSymbolsCount="false" [model]="comment" [form]="form.Form" />
      }
      @if (isMessageVisible() && form.MessageControl; as message) {
        <textarea-control showSymbolsCount="false" [model]="message" [form]="form.Form" />
      }
      @if (form.AmountControl; as amount) {
        <generic-control [model]="amount" [form]="form.Form" />
      }
    }
  `,
  styles: `
    transfer-form {
      display: block;
    }
    .transfer-form__recipient {
      margin-bottom: var(--gap-6);
      padding-inline: var(--gap-4);
      border-radius: var(--radius-control);
      background: var(--surface);
      pointer-events: none;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TransferFormComponent {
  readonly model = input.required<SbpTransferFormModel>();

  /** Known ahead only for this bank's own clients. */
  protected recipientName(): string | undefined {
    const { bank, RecipientName } = this.model();
    return isOwnBank(bank?.Id) ? RecipientName : undefined;
  }

  showComment(): boolean {
    return this.model().TransferType === TransferType.TransferVisa;
  }

  /** A card's message shows itself only on the hub's road. */
  isMessageVisible(): boolean {
    const { TransferType: kind, bank } = this.model();
    switch (kind) {
      case TransferType.FastPaymentSystem:
        return !!bank && !isOwnBank(bank.Id);
      case TransferType.TransferVisa:
      case TransferType.ToCard:
        return true;
      default:
        kind satisfies ToAccountHere | TransferType.Me2Me | OutsideForm | undefined;
        return false;
    }
  }
}
