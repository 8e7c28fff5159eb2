/*
 * Builds the detail rows for operations of the platform's statement: one table for QR payments and
 * their refunds, another for the rest. Both take the operation together with texts derived from it
 * earlier, so those texts must be ready before the call. Rows are listed in print order, each with
 * a condition, and `hasValue` filters them at the end; the helpers for the account and the amounts
 * may therefore return rows that don't apply.
 */
import { amountParts } from '@bank/core/money/amount-text';
import { formatMoneyText, printableCurrencySign } from '@bank/core/money/text-format-utils';
import { MOMENT_LABEL, TOTAL_LABEL } from '@bank/files/documents/receipt-layout';
import { DetailsTableRow, hasValue, tableRow, withoutEmpty } from './details-table-row';
import { OperationStatus, OperationStatusTitle } from './operation-status';
import { IBTransactionKind, StatementOperCode } from './statement-kinds';
import { QRData, StatementOperationModel } from './statement-operation-model';

/** What the details have derived from an operation before its table is built. */
export interface DerivedTexts {
  MaskedPAN?: string;
  ExecutionDateTimeString?: string;
  FIELD_13?: string;
  FIELD_16?: string;
  FIELD_17?: string;
  FIELD_24?: string;
}

/** The codes under which money that comes in is a top-up of the account. */
const TOP_UP_CODES = [44, 5, 48, 99, 8];
const INCOMING_CODE = 42;
const BETWEEN_ACCOUNTS_CODE = 43;

const feeLooks = { currency: true, cssClass: 'green' };

/** 1500,50 $: without blanks between thousands. Nothing for no amount or zero. */
export function printableAmount(
  amount: number | undefined,
  currency: string | number | undefined,
  signed = false,
): string | undefined {
  // Undefined rather than a zero text, so that the row has no value to print.
  if (!amount) return undefined;
  // Unless `signed` is set, the minus is dropped: -1500.5 is split as 1500.5.
  const { whole, fraction } = amountParts(signed ? amount : Math.abs(amount));
  // `\s` also matches no-break spaces, so thousands separated by them are joined as well.
  return `${whole.replace(/\s/g, '')},${fraction} ${printableCurrencySign(currency) ?? ''}`;
}

/** The rows of a payment by QR code, or of its refund. */
export function qrTable(
  operation: StatementOperationModel,
  qr: QRData,
  texts: DerivedTexts,
): DetailsTableRow[] {
  // Any other code is treated as a refund, which turns the captions round: the account is credited
  // and the other party is the sender.
  const isPayment = operation.OperCode === StatementOperCode.qrPayment;
  // The merchant, the bank and the identifier are taken from the QR data, but their rows depend on
  // the matching fields of the operation itself.
  return [
    tableRow('Статус', qrStatus(operation.Status, isPayment)),
    tableRow(
      isPayment ? 'Счёт списания' : 'Счёт зачисления',
      operation.SourceTokenId,
      operation.SourceTokenType === 'account',
    ),
    tableRow(MOMENT_LABEL, texts.ExecutionDateTimeString),
    tableRow(
      isPayment ? 'Получатель' : 'Отправитель',
      qr.MerchantName,
      withoutEmpty(operation.PayeeName),
    ),
    tableRow('Наименование юридического лица', qr.MerchantLegalName),
    tableRow('Назначение платежа', qr.PaymentInformation, true, {
      cssClass: 'history-item-details__break',
    }),
    tableRow(
      isPayment ? 'Банк получателя' : 'Банк отправителя',
      qr.bankName,
      withoutEmpty(operation.PayeeBankTitle),
    ),
    tableRow('Идентификатор операции', qr.ExternalTranId, withoutEmpty(operation.ExternalTranId)),
    tableRow(
      'Сумма',
      printableAmount(operation.TransactionAmount, operation.TransactionCurrency),
      true,
      amountLooks(operation),
    ),
  ].filter(hasValue);
}

/** The rows of any other operation of the platform's statement. */
export function platformTable(
  operation: StatementOperationModel,
  texts: DerivedTexts,
): DetailsTableRow[] {
  const { Amount, OperCode, SourceTokenType, IBTransactionType: kind, MCC } = operation;
  // These transfers are recognised by the operation code here, not by a token type.
  const isSbp = OperCode === StatementOperCode.sbpIn || OperCode === StatementOperCode.sbpOut;
  const isTransfer = kind === IBTransactionKind.transfer;
  const isVendor = kind === IBTransactionKind.vendor_payment;
  // Shared by the two category rows. With code 1234 and title X, a transfer matched by `isSbp`
  // prints "X, 1234" and needs both parts, while other operations print "1234 / X", or just "X"
  // without a code.
  const category = withoutEmpty(operation.MCCTitle);

  // The total is the operation's `Amount` with no fee added, and its row appears if either the
  // amount or the fee is not zero. The moment stands twice under opposite conditions, so it prints
  // once, in the place that suits the kind.
  return [
    tableRow('Номер карты списания', texts.MaskedPAN, SourceTokenType === 'card' && !isSbp, {
      printableValue: texts.MaskedPAN,
    }),
    tableRow(
      TOTAL_LABEL,
      formatMoneyText(Amount ?? 0, operation.Currency, false),
      !!Amount || !!operation.IssuerFee,
    ),
    tableRow(
      'Счет пополнения',
      operation.SourceTokenId,
      SourceTokenType === 'account' && OperCode === StatementOperCode.salary,
    ),
    accountRow(operation),
    tableRow('Счет пополнения', operation.AccountNumber, isTransfer),
    tableRow(MOMENT_LABEL, texts.ExecutionDateTimeString, isSbp),
    ...amountRows(operation, isSbp),
    tableRow(
      'Комиссия',
      printableAmount(operation.IssuerFee, operation.IssuerFeeCurrency),
      isTransfer || isVendor,
      feeLooks,
    ),
    tableRow('Получатель', operation.PayeeName, withoutEmpty(operation.PayeeName)),
    tableRow('Номер телефона получателя', operation.Alias, isSbp && withoutEmpty(operation.Alias)),
    tableRow('Банк получателя', operation.PayeeBankTitle, withoutEmpty(operation.PayeeBankTitle)),
    tableRow(
      'Сообщение получателю',
      operation.MessageToPayee,
      withoutEmpty(operation.MessageToPayee),
    ),
    tableRow(
      'Идентификатор операции',
      operation.ExternalTranId,
      withoutEmpty(operation.ExternalTranId),
    ),
    tableRow('Категория', category && MCC && `${category}, ${MCC}`, isSbp),
    tableRow(
      'Эквайринговая комиссия',
      printableAmount(operation.AcquirerFee, operation.AcquirerFeeCurrency),
      isVendor,
      feeLooks,
    ),
    tableRow(MOMENT_LABEL, texts.ExecutionDateTimeString, !isSbp),
    tableRow('Категория', category && [MCC, category].filter(Boolean).join(' / '), !isSbp),
    tableRow('Место совершения операции', operation.Location),
    tableRow('Наименование получателя', texts.FIELD_16),
    tableRow('Счет получателя', texts.FIELD_17),
    tableRow('Назначение платежа', texts.FIELD_24),
    tableRow('Наименование банка получателя', texts.FIELD_13),
  ].filter(hasValue);
}

function qrStatus(status: string | undefined, isPayment: boolean): string {
  // Has to be tested first: this status has no title, so the last line would report it as a
  // success.
  if (status === 'unknown') return 'Операция в обработке';
  if (status === OperationStatus.approved || status === '1') {
    return isPayment ? 'Успешно завершен' : 'Успешно';
  }
  // A declined operation gets its usual title; an absent status, or one without a title, reads as
  // successful.
  return OperationStatusTitle[status ?? ''] ?? 'Успешно';
}

function accountRow(operation: StatementOperationModel): DetailsTableRow {
  const { OperCode: code, Description, SourceTokenId } = operation;
  // A missing amount counts as zero, so it is not incoming.
  const comesIn = (operation.Amount ?? 0) > 0;
  const isTopUp =
    (comesIn && TOP_UP_CODES.includes(code ?? 0)) ||
    code === StatementOperCode.sbpOut ||
    (code === INCOMING_CODE && operation.Title === 'Входящий перевод');
  const label = isTopUp ? 'Счет пополнения' : 'Счет списания';
  // Returns before the checks below, so this row depends on the description and not on the type of
  // the source.
  if (code === BETWEEN_ACCOUNTS_CODE) {
    // The account that the money came from is named in the description only.
    const named = comesIn ? /\d{11}/.exec(Description ?? '')?.[0] : undefined;
    return tableRow(label, named ?? SourceTokenId, !!Description);
  }
  // A salary paid to an account has its own row in `platformTable` and would print twice, and a
  // card's token is not an account.
  const isOwn = code !== StatementOperCode.salary && operation.SourceTokenType !== 'card';
  return tableRow(label, SourceTokenId, isOwn && withoutEmpty(SourceTokenId));
}

function amountRows(operation: StatementOperationModel, isSbp: boolean): DetailsTableRow[] {
  const { Amount, Currency, TransactionAmount, TransactionCurrency } = operation;
  const looks = amountLooks(operation);
  const grouped = formatMoneyText(TransactionAmount, TransactionCurrency, false);
  // The text is the transaction's amount, but the row depends on the account's `Amount` being
  // non-zero.
  const ofSbp = tableRow('Сумма', grouped, !!Amount && isSbp, looks);
  // Compared as strings because a currency may come as a number or as text. Equal currencies need
  // no second sum.
  if (String(TransactionCurrency) === String(Currency)) {
    return [ofSbp, tableRow('Сумма', grouped, !!Amount && !isSbp, looks)];
  }
  const isVendor = operation.IBTransactionType === IBTransactionKind.vendor_payment;
  // For a transaction of 100 in a foreign currency that took 9200 from the account, the first sum
  // prints 100,00 without a sign, and the second passes on -9200 with its sign. A vendor payment
  // gets only the first. The conditions on `isSbp` are opposite, so at most one row called "Сумма"
  // is left after the filter.
  return [
    ofSbp,
    tableRow(
      'Сумма',
      printableAmount(TransactionAmount, TransactionCurrency),
      !!Amount && !isSbp,
      looks,
    ),
    tableRow(
      'Сумма в валюте счета',
      printableAmount(Amount, Currency, true),
      !!TransactionAmount && !isSbp && !isVendor,
      looks,
    ),
  ];
}

/**
 * The colour follows the sign of the account's `Amount`, not the transaction's: only incoming
 * money is green, and zero or a missing amount gets no class.
 */
function amountLooks({ Amount = 0 }: StatementOperationModel): Partial<DetailsTableRow> {
  return { currency: true, cssClass: Amount > 0 ? 'green' : undefined };
}
