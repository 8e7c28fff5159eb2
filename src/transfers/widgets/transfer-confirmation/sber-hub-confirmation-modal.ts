import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { PARTNER_BANK_TITLE } from '../../model/banks';
import { getMaskedPhone } from '../../model/recipient-phone';
import {
  CheckTitle,
  spacedCard,
  TransferConfirmationModel,
} from '../../model/transfer-confirmation-model';
import { TransferRequestModel } from '../../model/transfer-request-model';
import { TransferConfirmationComponent } from './transfer-confirmation';

/** The check of a transfer through the partner's hub, with the name and the fee that the hub has given. */
@Component({
  selector: 'sber-hub-confirmation',
  imports: [TransferConfirmationComponent],
  template: `
    @if (model(); as model) {
      <transfer-confirmation
        [model]="model"
        (apply)="submit.next()"
        (dismiss)="cancel.next(undefined)"
      />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SberHubConfirmationModalComponent extends ModalComponentBase<void> {
  protected readonly model = signal<TransferConfirmationModel | null>(null);

  override initialize(transfer: TransferRequestModel, moneyIsTight: boolean): void {
    this.model.set({
      Title: CheckTitle,
      MoneyIsTight: moneyIsTight,
      Data: [
        { Name: 'Телефон получателя', Value: getMaskedPhone(transfer.Alias ?? '') },
        { Name: 'Получатель', Value: transfer.customerName },
        { Name: 'Банк получателя', Value: transfer.PayeeBankTitle || PARTNER_BANK_TITLE },
        { Name: 'Карта получателя', Value: spacedCard(transfer.PAN) },
        { Name: 'Источник списания', Value: transfer.SourceAccount },
        { Name: 'Сообщение получателю', Value: transfer.MessageToPayee },
      ],
      Sums: {
        Sum: transfer.Amount,
        Fee: transfer.Fee,
        Currency: transfer.Currency,
        TotalName: 'К переводу',
      },
    });
  }
}
