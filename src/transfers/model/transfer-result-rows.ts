import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { formatFigure } from '@bank/core/money/figures';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { TransferType } from '@bank/operations/transfer-type';
import { isOwnBank, PARTNER_BANK_TITLE } from './banks';
import { getMaskedPhone } from './recipient-phone';
import { spacedCard } from './transfer-confirmation-model';
import { foldMessage } from './transfer-request-model';
import { TransferTitleModel } from './transfer-title-model';

export interface TransferResultRow {
  Title: string;
  Value?: string | null;
  /** The row shows the transfer's amount, or its fee: its `Value` then stands for none. */
  Amount?: boolean;
  Comission?: boolean;
}

export interface TransferResultView {
  /** The kind of transfer, where no row tells it. */
  name?: string;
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

const known = (rows: TransferResultRow[]) => rows.filter(({ Value }) => Value);

/** A transfer to an account, a card or abroad. */
const plain = (name: string | undefined, rows: TransferResultRow[]): TransferResultView => ({
  name,
  content: [...known(rows), { Title: 'Комиссия', Comission: true, Value: 'Без комиссии' }],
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
      if (isOwnBank(request.PayeeBankId)) {
        return plain('Клиенту банка по номеру счета', [
          source,
          row('Получатель', details.PayeeName),
          row('Счет зачисления', details.AccountNumber),
        ]);
      }
      return {
        content: [
          momentRow(details.ExecutionDateTime),
          source,
          phoneRow(details.Alias),
          row('Банк получателя', details.PayeeBankTitle),
          row('Получатель', details.PayeeName),
          messageRow(foldMessage(request.MessageToPayee)),
          row('Идентификатор операции', details.ExternalTranId),
          ...sums,
        ],
        logo: FastPaymentsLogo,
      };
    case TransferType.Me2Me:
      return {
        content: [
          ...sums,
          row('Из банка', request.PayeeBankTitle),
          row('Счет зачисления', request.SourceAccount),
        ],
        logo: FastPaymentsLogo,
      };
    case TransferType.TransferVisa: {
      const facts = [
        momentRow(details.ExecutionDateTime),
        source,
        phoneRow(details.Alias),
        row('Получатель', details.PayeeName),
        messageRow(request.MessageToPayee),
      ];
      return { content: [...known(facts), ...sums], logo: VisaLogo };
    }
    case TransferType.PaymentOrder:
    case TransferType.PaymentOrderNew:
      return {
        content: [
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
        ],
      };
    case TransferType.KgzTransfer:
      return plain('За рубеж', [
        source,
        row('Получатель', request.Recipient),
        row('Телефон получателя', `+${request.BenefAccount}`),
        row('Страна', 'Кыргызстан'),
        row('Курс', formatFigure(request.CurrRate)),
      ]);
    default:
      return plain(model.Title, [
        source,
        row('Получатель', request.Recipient),
        row(
          model.TransferType === TransferType.ToCard ? 'Карта зачисления' : 'Счет зачисления',
          model.MainAttribute,
        ),
      ]);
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
  return {
    content: [
      ...recipient,
      momentRow(request.TermTime),
      row('Источник списания', request.SourceAccount),
      row('Идентификатор операции', request.RequestId),
      ...sums,
      messageRow(request.MessageToPayee),
    ],
  };
}
