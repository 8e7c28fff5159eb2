/*
 * Builds the rows of an operation's receipt from two sources: the details give the amounts, the
 * moments and the requisites, and the history row gives the payee, the category and the received
 * sum. Every candidate row is created in print order with a condition on the operation's kind, and
 * a final filter keeps those marked to show. `money` turns a zero into an empty text, on which
 * both the rows and the fallbacks rely.
 */
import { formatDateTimeShort } from '@bank/core/dates/date-format-utils';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { MOMENT_LABEL, TOTAL_LABEL } from '@bank/files/documents/receipt-layout';
import { TransferType } from '@bank/operations/transfer-type';
import { DetailsTableRow, shortPan, tableRow, withoutEmpty } from './details-table-row';
import { OperationProperties } from './history-records';
import { HistoryTokenType } from './history-token-type';

/** What the details read of a history row. The details themselves can stand in for one. */
export interface OperationRow {
  Type?: string;
  ImageType?: string;
  TransferType?: string;
  PrintableTransferType?: string;
  StatusTitle?: string;
  Comment?: string;
  SourceAccount?: string;
  MCC?: string;
  MCCTitle?: string;
  PayeeName?: string;
  Alias?: string;
  PayeeBankTitle?: string;
  ExternalTranId?: string;
  TransactionAmount?: number;
  TransactionCurrency?: string;
  Location?: string;
}

/**
 * The details are described by their shape because their model imports `operationTable`, and
 * importing the model here would close a cycle. A plain record won't do, as `getRecipient` is
 * called on it.
 */
export interface TabledOperation extends Omit<OperationProperties, 'VendorAttributes'> {
  StatusTitle?: string;
  MPhone?: string;
  getRecipient(): string | undefined;
}

const green = { currency: true, cssClass: 'green' };

/** The rows of an operation's receipt: those that have a value and belong to its kind. */
export function operationTable(
  details: TabledOperation,
  row: OperationRow,
  operationName?: string,
): DetailsTableRow[] {
  // The kind is read from the details' `TokenType`, not from the row's `Type`.
  const isSbp = details.TokenType === HistoryTokenType.transfernspk;
  const isSberHub = details.TokenType === HistoryTokenType.transfersberhub;
  const isVendor = details.TokenType === HistoryTokenType.vendorPayment;
  // The sign is dropped, so a debit of -1500 prints as 1500.
  const amount = money(Math.abs(parseAmount(details.Amount)), details.Currency);
  // A fee without a currency of its own is taken to be in the operation's currency, as in
  // `totalOf`.
  const fee = money(parseAmount(details.IssuerFee), details.IssuerFeeCurrency || details.Currency);
  const executed = formatDateTimeShort(details.ExecutionDateTime);
  const card = shortPan(details.MaskedPAN);
  const received = money(row.TransactionAmount, row.TransactionCurrency);

  // The order here is the print order. The moment and the category stand twice under opposite
  // conditions, because a transfer of the `transfernspk` kind prints them higher than the others;
  // its category also needs both the title and the code. The total falls back to the fee when
  // `totalOf` is empty, as with a zero amount and a fee in another currency.
  return [
    tableRow('Статус операции', row.StatusTitle || details.StatusTitle),
    tableRow('Операция', operationName),
    tableRow(TOTAL_LABEL, totalOf(details) || fee),
    tableRow('Номер счета списания', row.SourceAccount, !isSbp),
    tableRow('Номер счета списания / пополнения', row.SourceAccount, isSbp),
    tableRow(MOMENT_LABEL, executed, isSbp),
    tableRow('Категория', row.MCCTitle && row.MCC && `${row.MCCTitle}, ${row.MCC}`, isSbp),
    tableRow('Сумма', amount, true, { currency: true }),
    tableRow('Комиссия', fee, isSbp, green),
    tableRow('Получатель', withoutEmpty(row.PayeeName)),
    tableRow('Номер телефона получателя', withoutEmpty(row.Alias), isSbp || isSberHub),
    tableRow('Банк получателя', withoutEmpty(row.PayeeBankTitle)),
    tableRow('Идентификатор операции', withoutEmpty(row.ExternalTranId)),
    tableRow(
      isSberHub ? 'Номер карты' : 'Номер карты зачисления',
      card,
      row.TransferType === TransferType.ToCard && !isSbp,
      { printableValue: card },
    ),
    tableRow(
      'Номер счета зачисления',
      details.AccountNumber,
      row.TransferType === TransferType.ToAccount && !isSbp,
      { printableValue: details.AccountNumber },
    ),
    tableRow('Сумма в валюте операции', amount, !isSbp && !isVendor && !isSberHub, green),
    tableRow('Сумма в валюте счета-получателя', received, !isSbp, green),
    tableRow('Комиссия', fee || '0 ₽', true, green),
    tableRow(MOMENT_LABEL, executed, !isSbp),
    tableRow(
      'Дата/Время проведения операции',
      formatDateTimeShort(details.BusinessDateTime),
      !isSbp,
    ),
    tableRow('Категория', row.MCCTitle, !isSbp),
    tableRow(isVendor ? 'Описание' : 'Сообщение получателю', row.Comment),
    tableRow('Место совершения операции', row.Location),
    tableRow('Получатель', details.getRecipient(), !isSberHub),
    // The first letter is a Latin one.
    tableRow('Mобильный телефон', details.MPhone),
    tableRow('Наименование получателя', details.FIELD_16),
    tableRow('Счет получателя', details.FIELD_17),
    tableRow('Назначение платежа', details.FIELD_24),
    tableRow('Наименование банка получателя', details.FIELD_13),
  ].filter(({ show }) => show);
}

/** What has left the account. A fee in another currency can't be added: it stays in its own row. */
function totalOf({ Amount, Currency, IssuerFee, IssuerFeeCurrency }: TabledOperation): string {
  // Currencies are compared by name, so a code and the name it maps to count as the same; a code
  // that isn't in the map stands for itself.
  const nameOf = (code = ''): string => CoreConstants.NameByCode[code] ?? String(code);
  const isSame = !IssuerFeeCurrency || nameOf(IssuerFeeCurrency) === nameOf(Currency);
  // An amount of -1500 and a fee of 30 in the same currency give 1530. With the fee in another
  // currency the total is 1500. The sign has to go before adding, or the fee would reduce the sum
  // to -1470.
  const total = addAmounts(Math.abs(parseAmount(Amount)), isSame ? parseAmount(IssuerFee) : 0);
  return money(total, Currency);
}

function money(amount: number | undefined, currency: string | undefined): string {
  // Zero and undefined both give an empty text, which lets callers choose a substitute with `||`.
  return amount ? formatMoneyText(amount, currency) : '';
}
