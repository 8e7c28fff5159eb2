import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { feeText } from '@bank/operations/check/operation-sums';
import { PARTNER_BANK_TITLE } from '../../model/banks';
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
    const { Amount: Sum, Fee, Currency } = transfer;
    this.model.set({
      Title: CheckTitle,
      MoneyIsTight: moneyIsTight,
      Data: [
        { Name: 'Источник списания', Value: transfer.SourceAccount },
        { Name: 'Телефон получателя', Value: transfer.Alias },
        { Name: 'Получатель', Value: transfer.customerName },
        { Name: 'Банк получателя', Value: transfer.PayeeBankTitle || PARTNER_BANK_TITLE },
        { Name: 'Карта получателя', Value: spacedCard(transfer.PAN) },
        { Name: 'Комиссия', Value: feeText({ Fee, Currency }) },
        { Name: 'Сообщение получателю', Value: transfer.MessageToPayee },
      ],
      Sums: { Sum, Fee, Currency, TotalName: 'К переводу' },
    });
  }
}
