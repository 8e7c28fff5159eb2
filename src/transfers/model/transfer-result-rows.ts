import { formatMoment } from '@bank/core/dates/date-format-utils';
import { formatFigure } from '@bank/core/money/figures';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { OperationFact } from '@bank/operations/check/operation-facts';
import { feeText } from '@bank/operations/check/operation-sums';
import { ByNumber, TransferType } from '@bank/operations/transfer-type';
import { isOwnBank, PARTNER_BANK_TITLE } from './banks';
import { spacedCard } from './transfer-confirmation-model';
import { foldMessage } from './transfer-request-model';
import { TransferTitleModel } from './transfer-title-model';

export const FastPaymentsLogo = {
  src: 'static/defaultImg/fast_payment_system.svg',
  alt: 'Система быстрых платежей',
};
export const VisaLogo = { src: '/static/defaultImg/visa.svg', alt: 'Visa' };

const row = (Name: string, Value: string | null | undefined): OperationFact => ({ Name, Value });
const momentRow = (moment: unknown) => row('Дата и время операции', formatMoment(moment));

/** What the sum is called: by the kind of the transfer, where no row tells it. */
export function sumNameOf(model: TransferTitleModel): string {
  const { TransferType: kind, RequestModel, Title, isSberHub } = model;
  const plain = 'Сумма перевода';
  if (isSberHub) return plain;
  switch (kind) {
    case TransferType.KgzTransfer:
      return 'За рубеж';
    case TransferType.FastPaymentSystem:
      return isOwnBank(RequestModel?.PayeeBankId) ? 'Клиенту банка по номеру счета' : plain;
    case TransferType.Me2Me:
    case TransferType.TransferVisa:
    case TransferType.PaymentOrder:
    case TransferType.PaymentOrderNew:
      return plain;
    default:
      kind satisfies ByNumber | TransferType.TransferNspk | undefined;
      return Title || plain;
  }
}

/** The result of an operation that the platform's history knows: from where, to whom, the fee, the rest. */
export function resultRows(
  model: TransferTitleModel,
  details: OperationDetailsModel,
): OperationFact[] {
  const request = model.RequestModel ?? {};
  const source = row('Источник списания', details.SourceAccount);
  const fee = row(
    'Комиссия',
    feeText({ Fee: details.IssuerFee ?? 0, Currency: details.IssuerFeeCurrency }),
  );
  const moment = momentRow(details.ExecutionDateTime);

  switch (model.TransferType) {
    case TransferType.FastPaymentSystem:
      if (isOwnBank(request.PayeeBankId)) {
        return [
          source,
          row('Получатель', details.PayeeName),
          row('Счет зачисления', details.AccountNumber),
          fee,
          moment,
        ];
      }
      return [
        source,
        row('Получатель', details.PayeeName),
        row('Телефон получателя', details.Alias),
        row('Банк получателя', details.PayeeBankTitle),
        fee,
        row('Сообщение получателю', foldMessage(request.MessageToPayee)),
        moment,
        row('Идентификатор операции', details.ExternalTranId),
      ];
    case TransferType.Me2Me:
      return [
        row('Из банка', request.PayeeBankTitle),
        row('Счет зачисления', request.SourceAccount),
        fee,
      ];
    case TransferType.TransferVisa:
      return [
        source,
        row('Получатель', details.PayeeName),
        row('Телефон получателя', details.Alias),
        fee,
        row('Сообщение получателю', request.MessageToPayee),
        moment,
      ];
    case TransferType.PaymentOrder:
    case TransferType.PaymentOrderNew:
      return [
        row('Счет списания', details.SourceAccount),
        row('Наименование получателя', details.FIELD_16),
        row('Счет получателя', details.FIELD_17),
        row('ИНН получателя', details.FIELD_61),
        row('КПП получателя', details.FIELD_103),
        row('Банк получателя', details.FIELD_13),
        fee,
        row('Назначение платежа', details.FIELD_24),
        row('Дата совершения операции', formatMoment(details.ExecutionDateTime)),
      ];
    case TransferType.KgzTransfer:
      return [
        source,
        row('Получатель', request.Recipient),
        row('Телефон получателя', `+${request.BenefAccount}`),
        row('Страна', 'Кыргызстан'),
        fee,
        row('Курс', formatFigure(request.CurrRate)),
        moment,
      ];
    default:
      model.TransferType satisfies ByNumber | TransferType.TransferNspk | undefined;
      return [
        source,
        row('Получатель', request.Recipient),
        row(
          model.TransferType === TransferType.ToCard ? 'Карта зачисления' : 'Счет зачисления',
          model.MainAttribute,
        ),
        fee,
        moment,
      ];
  }
}

/** The result of a transfer through the partner's hub, of which only the transfer itself tells. */
export function sberHubResultRows({
  TransferType: kind,
  RequestModel: request = {},
}: TransferTitleModel): OperationFact[] {
  const isByPhone = kind === TransferType.FastPaymentSystem;
  return [
    row('Источник списания', request.SourceAccount),
    row('Получатель', request.customerName),
    isByPhone
      ? row('Телефон получателя', request.Alias)
      : row('Карта получателя', spacedCard(request.PAN)),
    row('Банк получателя', isByPhone ? request.PayeeBankTitle : PARTNER_BANK_TITLE),
    row('Комиссия', feeText({ Fee: request.Fee ?? 0, Currency: request.Currency })),
    row('Сообщение получателю', request.MessageToPayee),
    momentRow(request.TermTime),
    row('Идентификатор операции', request.RequestId),
  ];
}
