/*
 * Builds the labelled rows that describe a loan or a credit card. `_rows` makes one full list in
 * display order and drops the rows whose `value` is empty; the phone set takes that list whole,
 * the wide-screen set picks from it by key. Rows can also be present but switched off by `show`,
 * so whoever displays `Items` has to check that flag. A card's `AvailableBalance` must be set on
 * the details before the rows are built, or its row is missing.
 */
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { escapeMarkup } from '@bank/core/markup/escape';
import { BankAmount } from '@bank/core/money/bank-amount';
import { formatMoneyHtml } from '@bank/core/money/text-format-utils';
import { ProductType } from '@bank/core/products/product-enums';
import { toArray } from '@bank/core/utils/object-utils';
import { CreditDetailModel } from './credit-detail-model';

export interface CreditDetailRow {
  /** The label. */
  text: string;
  /** The row's key. */
  title: string;
  /** Markup. */
  value: string[];
  /** The value as plain text. */
  printableValue?: string;
  /**
   * False only in the phone set: `setItems` switches it on for the rows it picks.
   */
  show: boolean;
  /** The address that a tap on the row opens. */
  link?: string;
  /** A hint. */
  description?: string;
}

/** The shorter set of a wide screen, by the rows' keys. */
const desktopRows = [
  'ContractNo',
  'CreateDate',
  'NextPaymentAmount',
  'CurrentDebt',
  'CurPerrcent',
  'DelayedDebt',
  'DelayedPrc',
  'PenaltyDebt',
  'Summary',
  'AccoutNO',
];

/** The facts of a loan as labelled rows; a row without a value is left out. */
export class CreditDetailItems {
  Items: CreditDetailRow[] = [];
  readonly Status?: string;

  /** `account`: the client's account from which the loan is repaid, when it is known. */
  constructor(detail?: CreditDetailModel, phoneRows = false, account?: object) {
    if (!detail) return;
    // The account matters only here; the wide-screen set is built without it.
    if (phoneRows) this.setMobileItems(detail, account);
    else this.setItems(detail);
    this.Status = detail.Status;
  }

  setMobileItems(detail: CreditDetailModel, account?: object): void {
    this.Items = this._rows(detail, !!account);
  }

  setItems(detail: CreditDetailModel): void {
    const rows = this._rows(detail, false);
    // The order is that of `desktopRows`. A key with no row adds nothing, since `flatMap` flattens
    // the empty array away. `show` is forced on, so `CreateDate` is listed even for a loan without
    // a date.
    this.Items = desktopRows
      .flatMap((title) => rows.find((row) => row.title === title) ?? [])
      .map((row) => ({ ...row, show: true }));
  }

  getCorrectId(detail: CreditDetailModel): string[] {
    // An identifier of `CR42` is shown as `№ 42` for a loan and as `№ cr42` for a card. Without an
    // identifier `undefined` is passed on, and the row is dropped.
    const id = detail.Type === ProductType.credit ? detail.ParsedCreditId : detail.CreditId;
    return words(id && `№ ${id}`);
  }

  /**
   * The dates and rates are given as arrays of one string, which the closing filter can't drop, so
   * they carry a `show` condition of their own.
   */
  private _rows(detail: CreditDetailModel, hasAccount: boolean): CreditDetailRow[] {
    const { Currency, CreateDate, CloseDate, InterestRate, NextPaymentAmount } = detail;
    const isCard = detail.Type === ProductType.card;
    // A payment that names no currency is shown in that of the balance.
    const paymentCurrency = detail.NextPaymentCurrency ?? Currency;
    // Two rows share the key `InterestRate`, and at most one has `show` set. A loan shows its
    // rate; a card shows `RateChange` and moves the rate to the hint, so a card with a rate of
    // 29.9 and no grace rate reads `0%`.
    return [
      row('Название кредитного продукта', 'Title', words(detail.Title), !isCard),
      row('Кредитный договор', 'ContractNo', this.getCorrectId(detail)),
      row('Дата заключения договора', 'CreateDate', [formatDateDots(CreateDate)], !!CreateDate),
      row(
        'Срок завершения кредитного договора',
        'CloseDate',
        [formatDateDots(CloseDate)],
        !!CloseDate,
      ),
      row(
        'Сумма кредита',
        'TotalSum',
        money(detail.TotalSum, detail.TotalSumCur || '810'),
        !isCard,
      ),
      row('Доступный остаток', 'AvailableBalance', amount(detail.AvailableBalance), isCard),
      {
        ...row(
          'Сумма очередного платежа',
          'NextPaymentAmount',
          money(NextPaymentAmount, paymentCurrency),
        ),
        printableValue: formatMoneyHtml(NextPaymentAmount || null, paymentCurrency, true, true),
      },
      row(
        'Остаток текущей задолженности',
        'CurrentDebt',
        money(detail.CurrentDebt, detail.CurrentDebtCur ?? Currency),
      ),
      row('Текущие проценты', 'CurPerrcent', money(detail.CurPerrcent, detail.CurPerrcentCur)),
      {
        ...row(
          'Источник средств погашения кредита',
          'CustAccount',
          words(detail.Number),
          hasAccount,
        ),
        link: `/cabinet/mainpage/account/${detail.Number}`,
      },
      row('Номер ссудного счета', 'AccoutNO', words(detail.CorrespondentAccount)),
      row('Ставка', 'InterestRate', [`${InterestRate}%`], !!InterestRate && !isCard),
      {
        ...row('Ставка', 'InterestRate', [`${detail.RateChange}%`], !!InterestRate && isCard),
        description: `При превышении льготного периода ставка равна ${InterestRate}%`,
      },
      row(
        'Просроченная задолженность по основному долгу',
        'DelayedDebt',
        amount(detail.DelayedDebt),
      ),
      row('Просроченные проценты на ссуду', 'DelayedPrc', amount(detail.DelayedPercent)),
      row(
        'Просроченные проценты на просроченную ссуду',
        'PenaltyDebt',
        amount(detail.PenaltyDelDebt),
      ),
      row('Итого общая задолженность', 'Summary', amount(detail.Summary)),
    ].filter(({ value }) => value.length > 0);
  }
}

function row(text: string, title: string, value: string[], show = true): CreditDetailRow {
  return { text, title, value, show };
}

/**
 * `value` is markup, so text from the bank has to be escaped here before it becomes part of a row.
 */
function words(text: string | undefined): string[] {
  return toArray(text && escapeMarkup(text));
}

/**
 * A sum of 0 still makes a row, `0,00 ₽`, while an undefined one makes an empty array and so no
 * row.
 */
function money(value: number | undefined, currency: string | number | undefined): string[] {
  return toArray(formatMoneyHtml(value, currency));
}

function amount(sum: Partial<BankAmount> | undefined): string[] {
  return money(sum?.VALUE, sum?.CURRENCY);
}
