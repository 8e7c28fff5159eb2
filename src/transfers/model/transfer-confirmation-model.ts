import { OperationFact } from '@bank/operations/check/operation-facts';
import { feeText, OperationSums } from '@bank/operations/check/operation-sums';
import { TransferType } from '@bank/operations/transfer-type';
import { SbpTransferFormModel } from './sbp-transfer-form-model';
import { TransferFormModel } from './transfer-form-model';

/** What a client checks before a transfer or a payment order is sent. */
export interface TransferConfirmationModel {
  /** May hold markup. */
  Title: string;
  Text?: string;
  /** From where, to whom, the fee, and the rest. */
  Data: OperationFact[];
  Sums: OperationSums;
  /** The source does not cover amount and fee: nothing can be confirmed. */
  MoneyIsTight?: boolean;
  TransferType?: TransferType;
  IsShowAlertReserveCommission?: boolean;
}

export const CheckTitle = 'Проверьте введенные данные';

/** The check of a transfer to an account or a card, once the bank has named its fee. */
export function pricedTransfer(
  form: TransferFormModel,
  fee: number,
  isPayment: boolean,
  schedule: OperationFact[] = [],
): TransferConfirmationModel {
  const request = form.toModel();
  const recipient =
    form.TransferType === TransferType.ToCard
      ? [{ Name: 'Карта зачисления', Value: spacedCard(request.MaskedPAN || request.PAN) }]
      : [
          { Name: 'Получатель', Value: request.Recipient },
          { Name: 'Счет зачисления', Value: request.AccountNumber },
        ];
  return {
    Title: CheckTitle,
    TransferType: form.TransferType,
    MoneyIsTight: isPayment && form.isMoneyTight(fee),
    Data: [
      { Name: 'Источник списания', Value: request.SourceAccount },
      ...recipient,
      { Name: 'Комиссия', Value: feeText({ Fee: fee }) },
      { Name: 'Имя шаблона', Value: form.TemplateId && (request.Comment || 'Без описания') },
      ...schedule,
    ],
    Sums: { Sum: request.Amount, Fee: fee },
  };
}

/** The check of a transfer by phone to this bank's client. */
export function transferToPerson(form: SbpTransferFormModel): TransferConfirmationModel {
  const request = form.toModel();
  return {
    Title: 'Подтверждение операции',
    Text: `Получатель перевода - ${form.RecipientName ?? ''}`,
    Data: [
      { Name: 'Источник списания', Value: request.SourceAccount },
      { Name: 'Телефон получателя', Value: request.Alias },
      { Name: 'Сообщение получателю', Value: request.MessageToPayee },
    ],
    Sums: { Sum: request.Amount },
  };
}

/** In fours, as it stands on the card, or "* 7781"; other masked numbers stay as they came. */
export function spacedCard(number: string | undefined): string | undefined {
  return number && /^\*?\d+$/.test(number) ? number.replace(/(\*|\d{4})(?=\d)/g, '$& ') : number;
}
