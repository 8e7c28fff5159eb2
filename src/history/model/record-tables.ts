/*
 * Chooses, by the `OperType` of a record, the rows of its details and the buttons beneath them.
 * `paramsTable` takes label and value pairs from `paramsByType`, puts a payment's own requisites
 * before them and makes rows of both, hiding what is not to be shown instead of dropping it.
 * `actionButtons` looks at the record's sign first and asks `offers` about template and repeat
 * only when that sign has no plus. The record is only read, and nothing is kept between calls.
 */
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { ActionButtonEntry, OperationAction } from '@bank/ui-kit/result/action-button-entry';
import { DetailsTableRow, tableRow } from './details-table-row';
import { IBTransactionKind, StatementOperType } from './statement-kinds';
import { StatementRecord } from './statement-record';

type Params = [label: string, value: string | undefined][];

const NUMBER = 'Номер транзакции';
/** In Cyrillic letters. */
const MCC = 'МСС';
const FEE = 'Комиссия';

/**
 * The order of the pairs is the order of the rows. Just the function of the record's own class is
 * run; a class without an entry gets no parameters, by the `?? []` in `paramsTable`.
 */
const paramsByType: Partial<Record<string, (record: StatementRecord) => Params>> = {
  [StatementOperType.purchase]: (record) => [
    ['Номер карты', record.CardPANMasked],
    [MCC, record.MCCDescr],
    [NUMBER, record.Id],
  ],
  [StatementOperType.income]: (record) => [
    ['Плательщик', record.PayerName],
    ['ИНН плательщика', record.PayerInn],
    ['Название счета зачисления', record.AcctDescr],
    ['Счет зачисления', record.AccountNumber],
    ['Назначение', record.Description],
    [NUMBER, record.BackId],
  ],
  [StatementOperType.cashMachine]: (record) => [
    ['Место совершения операции', record.Location],
    ['Владелец банкомата', record.TermOwner],
    [NUMBER, record.Id],
  ],
  [StatementOperType.payment]: (record) => [
    [FEE, feeOf(record)],
    [NUMBER, record.Id],
    [MCC, record.MCCDescr],
  ],
  [StatementOperType.sbpPayment]: (record) => [
    ['Статус операции', record.StatusName],
    ['Получатель', record.PayeeName],
    ...sbpSides(record),
    ['Наименование юр. лица', record.LegalName],
    ['Назначение платежа', record.MessageToPayee],
    [NUMBER, record.TranId],
  ],
  [StatementOperType.sbpTransfer]: (record) => [
    ['Статус операции', record.StatusName],
    ['Получатель', record.PayeeName],
    ['Отправитель', record.PayerFio],
    ...sbpSides(record),
    ['Сообщение', record.MessageToPayee],
    ['Номер телефона получателя', record.PayeePhone],
    ['Номер телефона отправителя', record.PayerPhone],
    [FEE, feeOf(record)],
    [NUMBER, record.TranId],
  ],
  [StatementOperType.cardTransfer]: (record) => [
    ['Перевод с карты', record.PanFrom],
    ['Перевод на карту', record.PanTo],
    [FEE, feeOf(record)],
    [NUMBER, record.Id],
  ],
  [StatementOperType.ownTransfer]: (record) => [
    ['Счет списания', record.AcctFrom],
    ['Название счета списания', record.AcctFromDescr],
    ['Счет зачисления', record.AcctTo],
    ['Название счета зачисления', record.AcctToDescr],
    [NUMBER, record.Id],
  ],
  [StatementOperType.accountTransfer]: (record) => [
    ['Отправитель', record.PayerFio],
    ['Получатель', record.PayeeName],
    ['Счет получателя', record.AcctTo],
    [NUMBER, record.Id],
  ],
  [StatementOperType.others]: (record) => [[NUMBER, record.BackId]],
};

/**
 * Shared by the two SBP classes, which spread these rows between their own, so a change here shows
 * in both.
 */
function sbpSides(record: StatementRecord): Params {
  return [
    ['Счет списания', record.AccnoOut],
    ['Счет зачисления', record.AccnoIn],
    ['Банк получателя', record.PayeeBankTitle],
    ['Банк отправителя', record.PayerBankTitle],
  ];
}

/** The record's amount is without its fee, and the account is not. */
function feeOf({ IssuerFee, Currency }: StatementRecord): string | undefined {
  // A fee of 0 counts as no fee, like an unset one: the row then has no value.
  return IssuerFee ? formatMoneyText(IssuerFee, Currency) : undefined;
}

/**
 * The parameters of a record's class, those of a payment after its requisites. A row without a value
 * stays in the table, not shown. So does the fee when the requisites or the vendor's rows name it.
 */
export function paramsTable(
  record: StatementRecord,
  vendorRows: readonly DetailsTableRow[] = [],
): DetailsTableRow[] {
  const row = (label: string, value: string | undefined, show = true): DetailsTableRow =>
    tableRow(label, value, show, { printableValue: value });
  // A payment through the vendor-payments service shows the vendor's own fields instead.
  const hasOwn = record.IBTransactionType !== IBTransactionKind.paymentVX;
  // Other classes may carry requisites too, but only a payment shows them in this table.
  const requisites = record.OperType === StatementOperType.payment ? record.PaymentRequisites : [];
  // A requisite without a name would be a value with nothing to explain it, so its row is hidden.
  // For `paymentVX` all of them are hidden.
  const own = requisites.map(({ REQUISITNAME: name = '', REQUISITVALUE }) =>
    row(name, REQUISITVALUE, !!name && hasOwn),
  );
  // Only rows that are shown count. If a hidden requisite named the fee and were counted, the fee
  // row below would be hidden as well and the fee would appear nowhere.
  const isFeeNamed = [...vendorRows, ...own].some(({ text, show }) => show && text === FEE);
  // An unset class is looked up as an empty key, which finds no function, so the table holds no
  // parameters.
  const params = paramsByType[record.OperType ?? '']?.(record) ?? [];
  return [
    ...own,
    ...params.map(([label, value]) => row(label, value, label !== FEE || !isFeeNamed)),
  ];
}

/** The buttons under a record's details. */
export function actionButtons(record: StatementRecord): ActionButtonEntry[] {
  const share = { action: OperationAction.share, title: 'Поделиться', disabled: true };
  // Money that came in can be neither repeated nor made a template of, so sharing is all that
  // remains. `Sign` has to be a string here, since it is read without a check.
  if (record.Sign.includes('+')) return [share];
  const [template, repeat] = offers(record);
  return [
    { action: OperationAction.createTemplate, title: 'В шаблоны', disabled: template },
    { action: OperationAction.repeat, title: 'Повторить', disabled: repeat },
    share,
  ];
}

/** Whether a template and a repeat are offered; what is left unset is offered. */
function offers(record: StatementRecord): [template?: boolean, repeat?: boolean] {
  // Has three states: true with a minus, false with another sign, and undefined without a sign,
  // which by the rule above counts as offered.
  const goesOut = record.Sign ? record.Sign.includes('-') : undefined;
  switch (record.OperType) {
    case StatementOperType.payment: {
      // A kind that is not in this map gives undefined and so counts as offered. `paymentVX` needs
      // the fields of the vendor's form, and `common` is never offered.
      const byKind: Partial<Record<string, boolean>> = {
        [IBTransactionKind.paymentVX]: !!record.VxData,
        [IBTransactionKind.common]: false,
      };
      const kind = record.IBTransactionType;
      // Of a payment that was made elsewhere, such as at a terminal, neither can be made.
      const isOffered = kind ? byKind[kind] : false;
      // `IsSupportRequestRSTEP` takes away the template alone; the repeat still follows the kind.
      return [record.IsSupportRequestRSTEP ? false : isOffered, isOffered];
    }
    case StatementOperType.sbpTransfer:
      return [false, goesOut];
    case StatementOperType.cardTransfer:
      return [record.IsTemplate, record.IsRepeat];
    case StatementOperType.accountTransfer:
      return [goesOut, goesOut];
    case StatementOperType.ownTransfer:
      return [true, true];
    default:
      return [false, false];
  }
}
