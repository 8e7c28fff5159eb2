/*
 * Gathers from one operation the title, picture, texts, tables and buttons that its details and
 * receipts show. An operation of the platform has its table filled by the constructor, while a
 * `StatementRecord` gets only the common part there and its tables through later calls of the
 * setters. Those calls have an order: the acquirer's rows come before `setParamsTable`, which
 * reads them, and the attributes come before `setVendorData`, which gives them titles. A setter
 * that gets nothing to work with mostly leaves its table as it was.
 */
import { AccountRequisitesModel } from '@bank/accounts-deposits/model/account-requisites-model';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { escapeMarkup } from '@bank/core/markup/escape';
import { bankAddress } from '@bank/core/requests/bank-address';
import { operationIconKind } from '@bank/core/utils/operation-icon';
import { DocumentAction } from '@bank/operations/documents/document-enums';
import { ActionButtonEntry } from '@bank/ui-kit/result/action-button-entry';
import {
  DetailsTableRow,
  hasValue,
  NameValue,
  pairsOf,
  shortPan,
  tableRow,
} from './details-table-row';
import { menuOf } from './operation-menus';
import { OperationStatusTitle } from './operation-status';
import { platformTable, printableAmount, qrTable } from './platform-tables';
import { actionButtons, paramsTable } from './record-tables';
import { IBTransactionKind, StatementOperCode } from './statement-kinds';
import { AttributeMap, QRData, StatementOperationModel } from './statement-operation-model';
import { StatementRecord } from './statement-record';
import { VendorAttributeDescription, VendorFormField, VendorRecord } from './vendor-records';

/** A requisite under its caption; an attribute that stays off receipts is an empty one. */
type Requisite = Partial<NameValue>;

/** A vendor payment with its attributes and the fields of the vendor's form. */
export interface CompletedPayment {
  IBTransactionType?: string;
  VendorAttributes?: AttributeMap;
  VxData?: readonly VendorFormField[];
}

/** What details and receipts show of an operation of the platform's statement or of the bank's own. */
export class StatementDetailsModel {
  /** Markup; the texts from outside in it are escaped. */
  MainTitle?: string;
  ImageType = '';
  IconPath = '';
  Status?: string;
  MaskedPAN?: string;
  ExecutionDateTimeString?: string;
  BusinessDateTimeString?: string;
  OperationTable: DetailsTableRow[] = [];
  RequisitesTable: DetailsTableRow[] = [];
  ParamsTable: DetailsTableRow[] = [];
  AcquirerRequisitesTable: DetailsTableRow[] = [];
  /**
   * Names and values as they came, without captions; `setVendorData` makes titled rows of them
   * once the vendor is known.
   */
  VendorAttributes: NameValue[] = [];
  PaymentOrderAttributes: NameValue[] = [];
  /** Of a payment order: the payee's name, account and bank, and the purpose. */
  FIELD_16?: string;
  FIELD_17?: string;
  FIELD_13?: string;
  FIELD_24?: string;
  Actions: ActionButtonEntry[] = [];

  /**
   * Without an operation the model keeps its field defaults and has no buttons, but the setters
   * can still fill it.
   */
  constructor(operation?: StatementOperationModel | StatementRecord | null) {
    if (!operation) return;
    // Undefined for a record of the bank's own, so every step that depends on it below is for the
    // platform's operations only.
    const platform = operation instanceof StatementRecord ? undefined : operation;
    if (platform?.QRData) {
      this.MainTitle = qrTitle(platform.QRData, platform.OperCode);
      this.ImageType = 'fps';
    } else {
      // Ends the whole constructor, not just the title: a record with a class but no description
      // gets no status, dates or default buttons, only what the setters add later.
      if (operation instanceof StatementRecord && operation.OperType && !operation.Description)
        return;
      const { Title, Description = '' } = operation;
      // A description that contains one of these pieces is left out of the title. The match is
      // case-sensitive and may fall inside a word: "Без НДС" leaves the title alone, while
      // "Интернет" after "Платеж" gives "Платеж, Интернет".
      this.MainTitle = joinMarkup(Title, /Без|СБП|банке/.test(Description) ? '' : Description);
      this.ImageType = operationIconKind(platform?.OperCode);
    }
    this.Status = operation.Status;
    this.ExecutionDateTimeString = formatDate(operation.ExecutionDateTime, 'DD.MM.YYYY HH:mm');
    this.BusinessDateTimeString = formatDate(operation.BusinessDateTime, 'DD.MM.YYYY HH:mm');
    if (platform) {
      this.MaskedPAN = shortPan(platform.PANMasked);
      this.VendorAttributes = platform.VendorAttributes;
      this.setPaymentOrderAttributes(platform);
      // Comes after the assignments above because the table builders are handed this model itself
      // and should find it filled.
      this.setData(platform);
    }
    this.setActions();
  }

  get StatusTitle(): string | undefined {
    return OperationStatusTitle[this.Status ?? ''];
  }

  /** Fills the operation's table. An operation made in the bank's applications gets them as its place. */
  setData(operation: StatementOperationModel): void {
    // Writes into the operation that was passed in, so its owner sees the new place too. It has to
    // precede the table, which is built from the same operation.
    if (operation.IBTransactionType) operation.Location = 'ЛЮВ-Direct / ЛЮВ-Mobile';
    // QR data win over the currency. With neither, the table stays as it was, which is empty in a
    // new model.
    if (operation.QRData) this.OperationTable = qrTable(operation, operation.QRData, this);
    else if (operation.TransactionCurrency) this.OperationTable = platformTable(operation, this);
  }

  setRequisitesTable(requisites?: AccountRequisitesModel | null): void {
    if (!requisites) return;
    this.RequisitesTable = [
      tableRow('Название банка', requisites.Bank),
      tableRow('Адрес', requisites.Addres),
      tableRow('Корреспондентский счет', requisites.CorrAcc),
      tableRow('БИК', requisites.Bic),
      tableRow('КПП', requisites.Kpp),
      tableRow('ИНН', requisites.Inn),
    ].filter(hasValue);
  }

  setParamsTable(record?: StatementRecord | null): void {
    // The acquirer's rows are passed so that a fee they already show is not shown a second time.
    // Filled later, they would no longer have that effect.
    if (record?.OperType) this.ParamsTable = paramsTable(record, this.AcquirerRequisitesTable);
  }

  setActionBtns(record?: StatementRecord | null): void {
    if (record?.OperType) this.Actions = actionButtons(record);
  }

  setPaymentOrderRequisites(record: StatementRecord): void {
    // Missing names and values become empty texts, and nothing is filtered out, so the list keeps
    // the length and order of the requisites.
    this.PaymentOrderAttributes = record.PaymentRequisites.map((requisite) => ({
      Name: requisite.REQUISITNAME ?? '',
      Value: requisite.REQUISITVALUE ?? '',
    }));
  }

  /** Takes title and picture of the platform's vendor, and its titles for the attributes. */
  setVendorData(vendor: VendorRecord): void {
    // Descriptions for a payment order go first. Even an empty list of them is chosen over the
    // vendor's attributes; `titled` then returns undefined and the table stays as it was.
    this.setAcquirerRequisitesTable(
      vendor.PaymentOrderAttributes
        ? titled(this.PaymentOrderAttributes, vendor.PaymentOrderAttributes)
        : titled(this.VendorAttributes, vendor.VendorAttributes),
    );
    this.MainTitle = joinMarkup(vendor.ParentTitle, vendor.Title);
    this.IconPath = bankAddress(vendor.IconPath) ?? '';
  }

  setPaymentOrderAttributes({ PaymentOrderAttributes }: StatementOperationModel): void {
    this.PaymentOrderAttributes = PaymentOrderAttributes;
    // The first attribute with exactly this name gives the value. A field without an attribute is
    // set to undefined, which also clears a value from an earlier call.
    for (const field of ['FIELD_16', 'FIELD_17', 'FIELD_24', 'FIELD_13'] as const) {
      this[field] = PaymentOrderAttributes.find(({ Name }) => Name === field)?.Value;
    }
  }

  /** The attributes that hold a text. */
  setAttributes(attributes?: AttributeMap): NameValue[] {
    return pairsOf(attributes?.Properties).filter(
      ({ Value }) => typeof Value === 'string' && Value,
    );
  }

  /** Names attributes by the vendor's fields. A value that is none of its field's options is shown as stored. */
  getAttributes(
    fields: readonly VendorFormField[],
    attributes: readonly NameValue[],
  ): Requisite[] | undefined {
    // Undefined is not the same as an empty list here: `setAcquirerRequisitesTable` keeps its rows
    // on undefined and would clear them on an empty list.
    if (!fields.length || !attributes.length) return undefined;
    return attributes.map(({ Name, Value }) => {
      const field = fields.find((candidate) => candidate.Name === Name);
      // An attribute without a field, or with one marked `DontTicket`, gets neither name nor
      // value, so the filter on `hasValue` has nothing to show for it.
      if (!field || field.DontTicket) return {};
      // Both sides are compared as text, so an option with the number 2 and the name "Газ" is
      // found by the stored "2", and the row shows "Газ".
      const option = field.SelectListItems?.find((item) => String(item.Value) === Value);
      return { Name: field.Caption, Value: option?.Name ?? Value };
    });
  }

  setAcquirerRequisitesTable(list?: readonly Requisite[] | null): void {
    if (!list) return;
    this.AcquirerRequisitesTable = list
      .map(({ Name = '', Value }) => tableRow(Name, Value))
      .filter(hasValue);
  }

  setAcquirerRequisitesTableByViewModel(item: CompletedPayment): void {
    const { IBTransactionType: kind, VendorAttributes, VxData } = item;
    const isPayment =
      kind === IBTransactionKind.vendor_payment || kind === IBTransactionKind.paymentVX;
    // The attributes hold the values and the form holds their captions, so one without the other
    // makes no rows. For other kinds of operation the table is left alone.
    if (!isPayment || !VendorAttributes || !VxData) return;
    this.setAcquirerRequisitesTable(
      this.getAttributes(VxData, this.setAttributes(VendorAttributes)),
    );
  }

  getPrintableCurrency(
    money: { Amount?: number; Currency?: string | number },
    signed = false,
  ): string | undefined {
    return printableAmount(money.Amount, money.Currency, signed);
  }

  setActions(): void {
    // The menu that an operation starts with; `setActionBtns` replaces it for a record that has a
    // class.
    this.Actions = menuOf(DocumentAction.save, DocumentAction.print);
  }
}

function qrTitle({ MerchantName, PaymentInformation }: QRData, code?: number): string {
  if (code === StatementOperCode.qrRefund) return 'Платеж';
  // Only the purpose is escaped here, because `joinMarkup` has escaped its own part. Escaping the
  // joined whole would show the line break as text. "Магазин" and "Заказ 5" give "Платеж, Магазин,
  // <br> Заказ 5".
  const purpose = PaymentInformation ? `, <br> ${escapeMarkup(PaymentInformation)}` : '';
  return joinMarkup('Платеж', MerchantName) + purpose;
}

function joinMarkup(...texts: (string | undefined)[]): string {
  // Empty texts go before the joining, so no comma is left hanging; with no text at all the result
  // is empty.
  return escapeMarkup(texts.filter(Boolean).join(', '));
}

function titled(
  attributes: readonly NameValue[],
  descriptions: readonly VendorAttributeDescription[] = [],
): Requisite[] | undefined {
  if (!attributes.length || !descriptions.length) return undefined;
  // An attribute that has no description keeps its value under an undefined name, which later
  // becomes an empty label.
  return attributes.map(({ Name, Value }) => ({
    Name: descriptions.find(({ Pid }) => Pid?.Name === Name)?.Properties?.Title,
    Value,
  }));
}
