import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { TransferType } from '@bank/operations/transfer-type';
import { isOwnBank, PARTNER_BANK_TITLE } from './banks';
import { getMaskedPhone } from './recipient-phone';
import { spacedCard } from './transfer-confirmation-model';
import { foldMessage } from './transfer-request-model';
import { TransferTitleModel } from './transfer-title-model';

export interface TransferResultRow {
  Title: string | undefined;
  Value?: string | null;
  Subtitle?: string;
  /** The row shows the transfer's amount, or its fee. */
  Amount?: boolean;
  Comission?: boolean;
}

export interface TransferResultView {
  /** "default" has two rows: the kind with the amount, and the fee with the target. */
  transferUIType: 'grid' | 'default';
  content: TransferResultRow[];
  logo?: PaymentSystemLogo;
}

export const FastPaymentsLogo = {
  src: 'static/defaultImg/fast_payment_system.svg',
  alt: 'Система быстрых платежей',
};
export const VisaLogo = { src: '/static/defaultImg/visa.svg', alt: 'Visa' };
type PaymentSystemLogo = typeof VisaLogo;

const sums: TransferResultRow[] = [
  { Title: 'Сумма перевода', Amount: true },
  { Title: 'Комиссия', Comission: true },
];

const row = (Title: string, Value: string | null | undefined): TransferResultRow => ({
  Title,
  Value,
});
const phoneRow = (alias: string | null | undefined) =>
  row('Телефон получателя', getMaskedPhone(alias ?? ''));
const messageRow = (message: string | null | undefined) =>
  row('Сообщение получателю', message || '-');
const momentRow = (moment: unknown) =>
  row('Дата и время операции', formatDate(parseDate(moment), 'DD.MM.YYYY, HH:mm:ss'));

const grid = (content: TransferResultRow[], logo?: PaymentSystemLogo): TransferResultView => ({
  transferUIType: 'grid',
  content,
  logo,
});

const brief = (Title: string | undefined, Subtitle: string | undefined): TransferResultView => ({
  transferUIType: 'default',
  content: [
    { Title, Amount: true },
    { Title: 'Комиссия', Comission: true, Subtitle },
  ],
});

/** The result of an operation that the platform's history knows. */
export function resultView(
  model: TransferTitleModel,
  details: OperationDetailsModel,
): TransferResultView {
  const request = model.RequestModel ?? {};
  const source = row('Источник списания', details.SourceAccount);

  switch (model.TransferType) {
    case TransferType.FastPaymentSystem:
      if (isOwnBank(request.PayeeBankId))
        return brief('Клиенту банка по номеру счета', details.AccountNumber);
      return grid(
        [
          momentRow(details.ExecutionDateTime),
          source,
          phoneRow(details.Alias),
          row('Банк получателя', details.PayeeBankTitle),
          row('Получатель', details.PayeeName),
          messageRow(foldMessage(request.MessageToPayee)),
          row('Идентификатор операции', details.ExternalTranId),
          ...sums,
        ],
        FastPaymentsLogo,
      );
    case TransferType.Me2Me:
      return grid([...sums, row('Из банка', request.PayeeBankTitle)], FastPaymentsLogo);
    case TransferType.TransferVisa: {
      const facts = [
        momentRow(details.ExecutionDateTime),
        source,
        phoneRow(details.Alias),
        row('Получатель', details.PayeeName),
        messageRow(request.MessageToPayee),
      ];
      return grid([...facts.filter(({ Value }) => Value), ...sums], VisaLogo);
    }
    case TransferType.PaymentOrder:
    case TransferType.PaymentOrderNew:
      return grid([
        row(
          'Дата совершения операции',
          formatDate(parseDate(details.ExecutionDateTime), 'DD-MM-YYYY HH:mm:ss'),
        ),
        row('Счет списания', details.SourceAccount),
        row('Назначение платежа', details.FIELD_24),
        row('Счет получателя', details.FIELD_17),
        row('Наименование получателя', details.FIELD_16),
        row('ИНН получателя', details.FIELD_61),
        row('КПП получателя', details.FIELD_103),
        row('Банк получателя', details.FIELD_13),
        ...sums,
      ]);
    default:
      return brief(model.Title, model.MainAttribute);
  }
}

/** The result of a transfer through the partner's hub, of which only the transfer itself tells. */
export function sberHubResultView({
  TransferType: kind,
  RequestModel: request = {},
}: TransferTitleModel): TransferResultView {
  const name = row('Получатель', request.customerName);
  const recipient =
    kind === TransferType.FastPaymentSystem
      ? [phoneRow(request.Alias), name, row('Банк получателя', request.PayeeBankTitle)]
      : [
          row('Банк получателя', PARTNER_BANK_TITLE),
          name,
          row('Карта получателя', spacedCard(request.PAN)),
        ];
  return grid([
    ...recipient,
    momentRow(request.TermTime),
    row('Источник списания', request.SourceAccount),
    row('Идентификатор операции', request.RequestId),
    ...sums,
    messageRow(request.MessageToPayee),
  ]);
}
