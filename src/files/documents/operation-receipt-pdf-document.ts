import { formatDate } from '@bank/core/dates/date-format-utils';
import { addAmounts, readAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { PdfContent, PdfDefinition } from '../builder/pdf-definition';
import { PrintableRow, shownRows } from './info-row';
import {
  getTable,
  MOMENT_LABEL,
  receiptContent,
  receiptPage,
  receiptRow,
  receiptStyles,
  TOTAL_LABEL,
} from './receipt-layout';

type Rows = readonly PrintableRow[] | null;

/** The details of an operation, as far as its receipt reads them. */
export interface ReceiptViewModel {
  OperationTable?: Rows;
  AcquirerRequisitesTable?: Rows;
  ParamsTable?: Rows;
  VendorRequisites?: Rows;
  PaymentOrderAttributes?: readonly { Name: string; Value?: string | null }[] | null;
  StatusTitle?: string | null;
}

/** The operation's line in a statement; it fills in what the rows don't say. */
export interface ReceiptTransaction {
  DocDate?: Date | null;
  /** Without the fee. */
  Amount?: number | null;
  IssuerFee?: number | null;
  /** "+" for money in. */
  Sign?: string | null;
  Currency?: string | number | null;
  Status?: string | null;
  StatusName?: string | null;
  OperType?: string | null;
  Title?: string | null;
}

const SUM_LABEL = 'Сумма';
const TOTAL_LABELS = [TOTAL_LABEL, 'Сумма в валюте операции', SUM_LABEL];
const STATUS_LABEL = 'Статус операции';
const FEE_LABEL = 'Комиссия';
const statusTexts: Record<string, string> = { Processed: 'Выполнено', InProcess: 'В процессе' };

/** The receipt of one operation. */
export class OperationReceiptPdfDocument {
  private readonly _operation: PrintableRow[];
  private readonly _acquirer: PrintableRow[];
  private readonly _vendor: PrintableRow[];

  constructor(
    private readonly _model: ReceiptViewModel,
    private readonly _transaction?: ReceiptTransaction | null,
  ) {
    this._operation = operationRows(_model);
    this._acquirer = shownRows(_model.AcquirerRequisitesTable);
    this._vendor = shownRows(_model.VendorRequisites);
  }

  get pdfContent(): PdfDefinition {
    return { ...receiptPage, content: [this._block()], styles: receiptStyles };
  }

  getTable(rows: Rows | undefined): PdfContent[] {
    return getTable(rows);
  }

  private _block(): PdfContent {
    if (!this._operation.length) return { text: '' };
    const paid = paidWithFee(this._transaction);
    const total = paid?.total ?? this._total();
    const rows = paid
      ? [paid.sum, ...this._operation.filter(({ text }) => text !== SUM_LABEL)]
      : this._operation;
    const [date, time] = this._moment();
    const { OperType, Title } = this._transaction ?? {};
    return receiptContent({
      title: OperType === 'SBP_TRANSFER' ? 'Перевод СБП' : (Title ?? ''),
      date,
      time,
      total,
      status: this._status(),
      operation: rows.filter((row) => isListed(row, total)).map(receiptRow),
      acquirer: getTable(this._acquirer),
      vendor: getTable(this._vendor),
    });
  }

  private _moment(): [date: string, time: string] {
    const row = this._operation.find(({ text }) => text === MOMENT_LABEL);
    if (row) {
      const [date, ...time] = (row.value[0] ?? '').split(' ');
      return [date, time.join(' ')];
    }
    const moment = this._transaction?.DocDate;
    return [formatDate(moment, 'DD.MM.YYYY'), formatDate(moment, 'HH:mm')];
  }

  private _total(): string {
    const row = this._operation.find(({ text }) => TOTAL_LABELS.includes(text));
    if (row) return row.value[0] ?? '';
    return formatMoneyText(this._transaction?.Amount, this._transaction?.Currency, false);
  }

  private _status(): string {
    const key = this._model.StatusTitle || this._transaction?.Status || '';
    return this._transaction?.StatusName || (statusTexts[key] ?? key);
  }
}

/** Beside a fee, the total is what has left the account, and the sum without it a row of its own. */
function paidWithFee(
  transaction: ReceiptTransaction | null | undefined,
): { total: string; sum: PrintableRow } | undefined {
  const { Amount, IssuerFee, Sign, Currency } = transaction ?? {};
  if (!Amount || !IssuerFee || Sign?.includes('+')) return undefined;
  const sum = Math.abs(Amount);
  return {
    total: formatMoneyText(addAmounts(sum, IssuerFee), Currency),
    sum: { text: SUM_LABEL, value: [formatMoneyText(sum, Currency)] },
  };
}

/**
 * A payment order's attributes win over the parameters, and these over the operation's own table. A
 * fee that the attributes leave out is still named: the total holds it.
 */
function operationRows(model: ReceiptViewModel): PrintableRow[] {
  const parameters = shownRows(model.ParamsTable);
  if (model.PaymentOrderAttributes?.length) {
    const attributes = model.PaymentOrderAttributes.map(({ Name, Value }) => ({
      text: Name,
      value: [Value],
    })).filter(({ text, value }) => text !== FEE_LABEL || value[0]);
    return attributes.some(({ text }) => text === FEE_LABEL)
      ? attributes
      : [...attributes, ...parameters.filter(({ text }) => text === FEE_LABEL)];
  }
  return model.ParamsTable?.length ? parameters : shownRows(model.OperationTable);
}

/** "Итого" is listed when the top of the receipt names another sum, as one without the fee. */
function isListed({ text, value }: PrintableRow, total: string): boolean {
  if (text === TOTAL_LABEL) return moneyOf(value[0] ?? '') !== moneyOf(total);
  return text !== MOMENT_LABEL && text !== STATUS_LABEL;
}

/** Amount and currency of a printed sum, however its digits are set. */
function moneyOf(printed: string): string {
  return printed
    .replace(/\s/g, '')
    .replace(/\d+([.,]\d+)?/, (digits) => String(readAmount(digits) ?? digits));
}
