/*
 * Turns a hub transfer into the rows of a check and shows them in the common confirmation view.
 * The opener calls `initialize` with the filled-in request; until then nothing is drawn. The
 * answer comes back as `submit` or `cancel`, and sending and closing are left to the opener.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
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
    const { Currency } = transfer;
    // Both are parsed before they are added, so the total is a sum and not two texts joined: an
    // amount of 100 and a fee of 2 give 102.
    const [amount, fee] = [parseAmount(transfer.Amount), parseAmount(transfer.Fee)];
    // `MoneyIsTight` reaches `canConfirm` in the inner view and blocks the confirmation there. No
    // `TransferType` is given, so `hasTariffsBelow` stays false even for a transfer to a card. The
    // partner's title stands in for an empty bank title as well as for a missing one.
    this.model.set({
      Title: CheckTitle,
      MoneyIsTight: moneyIsTight,
      Data: [
        { Name: 'Телефон получателя', Value: transfer.Alias },
        { Name: 'Получатель', Value: transfer.customerName },
        { Name: 'Банк получателя', Value: transfer.PayeeBankTitle || PARTNER_BANK_TITLE },
        { Name: 'Карта получателя', Value: spacedCard(transfer.PAN) },
        { Name: 'Источник списания', Value: transfer.SourceAccount },
        { Name: 'Сумма', Value: formatMoneyText(amount, Currency) },
        { Name: 'Комиссия', Value: formatMoneyText(fee, Currency) },
        { Name: 'К переводу', Value: formatMoneyText(addAmounts(amount, fee), '810') },
        { Name: 'Сообщение получателю', Value: transfer.MessageToPayee },
      ],
    });
  }
}
