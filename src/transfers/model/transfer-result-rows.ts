import { formatMoment, formatPaymentMoment } from '@bank/core/dates/date-format-utils';
import { parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { OperationFact } from '@bank/operations/check/operation-facts';
import { ToAccountHere, TransferType } from '@bank/operations/transfer-type';
import { isOwnBank, PARTNER_BANK_TITLE } from './banks';
import { spacedCard } from './transfer-confirmation-model';
import { foldMessage } from './transfer-request-model';
import { TransferTitleModel } from './transfer-title-model';

export const FastPaymentsLogo = {
  src: 'static/defaultImg/fast_payment_system.svg',
  alt: 'Система быстрых платежей',
};
export const VisaLogo = { src: '/static/defaultImg/visa.svg', alt: 'Visa' };

/** What was done, in lines that need no titles. */
export interface ResultBrief {
  name?: string;
  account?: string;
  sum: string;
  fee: string;
}

/** One of the two, by the kind of the transfer. */
export interface ResultFacts {
  rows?: OperationFact[];
  brief?: ResultBrief;
}

const row = (Name: string, Value: string | null | undefined): OperationFact => ({ Name, Value });
const momentRow = (moment: unknown) => row('Дата и время операции', formatMoment(moment));
const messageRow = (message: string | null | undefined) =>
  row('Сообщение получателю', message || '-');
const sumOf = ({ RequestModel }: TransferTitleModel) =>
  formatMoneyText(parseAmount(RequestModel?.Amount), RequestModel?.Currency);
const sumRows = (model: TransferTitleModel, fee: unknown, feeCurrency?: string) => [
  row('Сумма перевода', sumOf(model)),
  row('Комиссия', formatMoneyText(parseAmount(fee), feeCurrency || '810')),
];

/** The result of an operation that the platform's history knows. */
export function resultFacts(
  model: TransferTitleModel,
  details: OperationDetailsModel,
): ResultFacts {
  const request = model.RequestModel ?? {};
  const { IssuerFee, IssuerFeeCurrency } = details;
  const source = row('Источник списания', details.SourceAccount);
  const sums = sumRows(model, IssuerFee, IssuerFeeCurrency);
  const inBrief = (name: string | undefined, account: string | undefined): ResultFacts => {
    const fee = parseAmount(IssuerFee);
    const feeText = fee ? `Комиссия: ${formatMoneyText(fee, IssuerFeeCurrency)}` : 'Без комиссии';
    return { brief: { name, account, sum: sumOf(model), fee: feeText } };
  };

  switch (model.TransferType) {
    case TransferType.FastPaymentSystem:
      if (isOwnBank(request.PayeeBankId)) {
        return inBrief('Клиенту банка по номеру счета', details.AccountNumber);
      }
      return {
        rows: [
          momentRow(details.ExecutionDateTime),
          source,
          row('Телефон получателя', details.Alias),
          row('Банк получателя', details.PayeeBankTitle),
          row('Получатель', details.PayeeName),
          messageRow(foldMessage(request.MessageToPayee)),
          row('Идентификатор операции', details.ExternalTranId),
          ...sums,
        ],
      };
    case TransferType.Me2Me:
      return { rows: [...sums, row('Из банка', request.PayeeBankTitle)] };
    case TransferType.TransferVisa:
      return {
        rows: [
          momentRow(details.ExecutionDateTime),
          source,
          // Of any country, and sent without its plus.
          row('Телефон получателя', details.Alias?.replace(/^(?=\d)/, '+')),
          row('Получатель', details.PayeeName),
          messageRow(request.MessageToPayee),
          ...sums,
        ].filter(({ Value }) => Value),
      };
    case TransferType.PaymentOrder:
    case TransferType.PaymentOrderNew:
      return {
        rows: [
          row('Дата совершения операции', formatPaymentMoment(details.ExecutionDateTime)),
          row('Счет списания', details.SourceAccount),
          row('Назначение платежа', details.FIELD_24),
          row('Счет получателя', details.FIELD_17),
          row('Наименование получателя', details.FIELD_16),
          row('ИНН получателя', details.FIELD_61),
          row('КПП получателя', details.FIELD_103),
          row('Банк получателя', details.FIELD_13),
          ...sums,
        ],
      };
    default:
      model.TransferType satisfies
        | ToAccountHere
        | TransferType.ToCard
        | TransferType.KgzTransfer
        | TransferType.TransferNspk
        | undefined;
      return inBrief(model.Title, model.MainAttribute);
  }
}

/** The result of a transfer through the partner's hub, of which only the transfer itself tells. */
export function sberHubResultRows(model: TransferTitleModel): OperationFact[] {
  const { TransferType: kind, RequestModel: request = {} } = model;
  const name = row('Получатель', request.customerName);
  const recipient =
    kind === TransferType.FastPaymentSystem
      ? [
          row('Телефон получателя', request.Alias),
          name,
          row('Банк получателя', request.PayeeBankTitle),
        ]
      : [
          row('Банк получателя', PARTNER_BANK_TITLE),
          name,
          row('Карта получателя', spacedCard(request.PAN)),
        ];
  return [
    ...recipient,
    momentRow(request.TermTime),
    row('Источник списания', request.SourceAccount),
    row('Идентификатор операции', request.RequestId),
    ...sumRows(model, request.Fee),
    messageRow(request.MessageToPayee),
  ];
}
