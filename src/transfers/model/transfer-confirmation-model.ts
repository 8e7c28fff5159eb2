import { parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { OperationFact } from '@bank/operations/check/operation-facts';
import { OutsideForm, ToAccountHere, TransferType } from '@bank/operations/transfer-type';
import { TransferFormModel } from './transfer-form-model';
import { TransferRequestModel } from './transfer-request-model';

/** What a client checks before a transfer or a payment order is sent. */
export interface TransferConfirmationModel {
  /** May hold markup. */
  Title: string;
  Data: OperationFact[];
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
  return {
    Title: CheckTitle,
    TransferType: form.TransferType,
    MoneyIsTight: isPayment && form.isMoneyTight(fee),
    Data: [
      { Name: 'Имя шаблона', Value: form.TemplateId && (request.Comment || 'Без описания') },
      { Name: 'Источник списания', Value: request.SourceAccount },
      ...recipientFacts(form.TransferType, request),
      { Name: 'Сумма', Value: formatMoneyText(parseAmount(request.Amount), '810') },
      { Name: 'Комиссия', Value: feeInRoubles(fee) },
      ...schedule,
    ],
  };
}

function recipientFacts(
  kind: TransferType | undefined,
  request: TransferRequestModel,
): OperationFact[] {
  switch (kind) {
    case TransferType.ToCard:
      return [{ Name: 'Карта зачисления', Value: spacedCard(request.MaskedPAN || request.PAN) }];
    case TransferType.FastPaymentSystem:
    case TransferType.Me2Me:
    case TransferType.TransferVisa:
      // Their fee is not known ahead.
      return [];
    default:
      kind satisfies ToAccountHere | OutsideForm | undefined;
      return [
        { Name: 'Получатель', Value: request.Recipient },
        { Name: 'Счет зачисления', Value: request.AccountNumber },
      ];
  }
}

/** Whatever the currency of the transfer. */
export function feeInRoubles(fee: number): string {
  return fee ? formatMoneyText(fee, '810') : '0 ₽';
}

/** In fours, as it stands on the card, or "* 7781"; other masked numbers stay as they came. */
export function spacedCard(number: string | undefined): string | undefined {
  return number && /^\*?\d+$/.test(number) ? number.replace(/(\*|\d{4})(?=\d)/g, '$& ') : number;
}
