/*
 * Holds one operation's full record and turns it into the titles and label-value tables of a
 * receipt. The constructor copies a reply field by field, and the setters then add what arrives
 * separately: the vendor, the account's requisites and a history row. Each setter of a table
 * assigns a new array instead of editing the old one. Order matters: `setData` builds the
 * operation table at once from what the model holds by then, so a vendor attached later changes
 * neither the recipient nor the phone in that table.
 */
import { AccountRequisitesModel } from '@bank/accounts-deposits/model/account-requisites-model';
import { parseAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { transferKind } from '@bank/operations/transfer-kinds';
import { PaymentOrderRequisites } from '@bank/payments/engine/model/payment-order-request-model';
import {
  DetailsTableRow,
  hasValue,
  NameValue,
  pairsOf,
  RowValue,
  shortPan,
  tableRow,
} from './details-table-row';
import { OperationProperties, PaymentOrderFields } from './history-records';
import { HistoryTokenType } from './history-token-type';
import { OperationStatusTitle } from './operation-status';
import { OperationRow, operationTable } from './operation-table';

/** What the details read of a payment's vendor. */
export interface OperationVendor {
  ParentTitle?: string;
  Title?: string;
  Fields?: readonly { Name?: string; Caption?: string }[];
}

// A payment order's requisites are members of its record.
// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unsafe-declaration-merging
export interface OperationDetailsModel extends PaymentOrderRequisites {}

/** The whole record of one operation of the platform's history, and the tables that its receipt prints. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class OperationDetailsModel {
  AcquirerFee?: number;
  AcquirerFeeCurrency?: string;
  /** Without the fee. */
  Amount?: number;
  ApprovalCode?: string;
  Comment?: string;
  Currency?: string;
  /** The three moments are the server's texts. */
  ExecutionDateTime?: string | Date;
  BusinessDateTime?: string | Date;
  InitiatorDateTime?: string | Date;
  Id?: string;
  IssuerFee?: number;
  IssuerFeeCurrency?: string;
  SourceAccount?: string;
  Status?: string;
  TokenType?: string;
  TransactionType?: string | number;
  VendorAccount?: string;
  PAN?: string;
  MaskedPAN?: string;
  AccountNumber?: string;
  TransferType?: string;
  Alias?: string;
  PayeeBankTitle?: string;
  PayeeBankId?: string;
  MessageToPayee?: string;
  PayeeName?: string;
  ExternalTranId?: string;
  /**
   * Stays unset when the reply has none, and `setVendorData` then stops after storing the vendor.
   */
  VendorAttributes?: NameValue[];

  ImageType?: string;
  MainTitle?: string;
  /**
   * The operation table falls back to this title when the row brings none, so it has to be set
   * before the table is built.
   */
  StatusTitle?: string;
  @tracked accessor OperationTable: DetailsTableRow[] = [];
  /** The requisites of the paying account's bank. */
  @tracked accessor RequisitesTable: DetailsTableRow[] = [];
  /** The payment's own requisites. */
  @tracked accessor AcquirerRequisitesTable: DetailsTableRow[] = [];
  /** The payee's requisites, which the caller attaches before printing. */
  VendorRequisites?: DetailsTableRow[];
  /**
   * Kept so that `setRequisitesTable` can build the table again without an argument.
   */
  SourceAccountRequisites?: AccountRequisitesModel;
  VendorData?: OperationVendor;
  /**
   * Filled from the vendor attribute named MPHONE, not by the constructor.
   */
  MPhone?: string;

  /** An amount or a fee that is not zero takes the place of the reply's. */
  constructor(from?: OperationProperties | null, amount?: number, fee?: number) {
    // Without a record the model stays empty, its tables are empty arrays, and `amount` and `fee`
    // are ignored.
    if (!from) return;
    this.AcquirerFee = from.AcquirerFee;
    this.AcquirerFeeCurrency = from.AcquirerFeeCurrency;
    // `||` and not `??`, so that a parsed zero also gives way: with 250 in the reply, an `amount`
    // of 0 leaves 250 and an `amount` of 300 gives 300.
    this.Amount = parseAmount(amount) || from.Amount;
    this.ApprovalCode = from.ApprovalCode;
    this.Comment = from.Comment;
    this.Currency = from.Currency;
    this.ExecutionDateTime = from.ExecutionDateTime;
    this.BusinessDateTime = from.BusinessDateTime;
    this.InitiatorDateTime = from.InitiatorDateTime;
    this.Id = from.Id;
    this.IssuerFee = parseAmount(fee) || from.IssuerFee;
    this.IssuerFeeCurrency = from.IssuerFeeCurrency;
    this.SourceAccount = from.SourceAccount;
    this.Status = from.Status;
    this.TokenType = from.TokenType;
    this.TransactionType = from.TransactionType;
    this.VendorAccount = from.VendorAccount;
    this.PAN = from.PAN;
    this.MaskedPAN = from.MaskedPAN;
    this.AccountNumber = from.AccountNumber;
    this.TransferType = from.TransferType;
    this.Alias = from.Alias;
    this.PayeeBankTitle = from.PayeeBankTitle;
    this.PayeeBankId = from.PayeeBankId;
    this.MessageToPayee = from.MessageToPayee;
    this.PayeeName = from.PayeeName;
    this.ExternalTranId = from.ExternalTranId;
    if (from.VendorAttributes) this.VendorAttributes = pairsOf(from.VendorAttributes);
    // The flag can come as text, and the string 'false' is truthy, so `!!` alone would turn it
    // into true. An absent flag becomes false.
    this.IS_BUDGET_PAYMENT = !!from.IS_BUDGET_PAYMENT && from.IS_BUDGET_PAYMENT !== 'false';
    for (const field of PaymentOrderFields) this[field] = from[field];
  }

  /** Derives the titles and the operation's table. A payment keeps the title of `setPaymentTitle`. */
  setData(row: OperationRow, operationName?: string): void {
    this.ImageType = row.ImageType || this.ImageType;
    if (row.Type === HistoryTokenType.transfer) {
      // A known kind without a full direction uses its short one. An unknown transfer type leaves
      // both undefined, and the next line falls back to the row's printable type, in lower case
      // because it stands inside the title.
      const { direction, fullDirection = direction } = transferKind(row.TransferType) ?? {};
      const kind = fullDirection ?? row.PrintableTransferType?.toLowerCase();
      this.MainTitle = `Перевод ${kind ?? ''}, ${row.Comment ?? ''}`;
    } else if (row.Type !== HistoryTokenType.payment) {
      this.MainTitle = row.PrintableTransferType;
    }
    // Goes before the table, which reads this title. A status without an entry leaves it
    // undefined.
    this.StatusTitle = OperationStatusTitle[this.Status ?? ''];
    this.setOperationTable(row, operationName);
  }

  setPaymentTitle(paymentName: string, comment = ''): void {
    this.MainTitle = `Платеж ${paymentName}, ${comment}`;
  }

  setOperationTable(row: OperationRow, operationName?: string): void {
    this.OperationTable = operationTable(this, row, operationName);
  }

  /** Attaches the vendor and names the payment's attributes by its fields. */
  setVendorData(vendor: OperationVendor): void {
    // Stored before the early return, since `getRecipient` needs the vendor even when the payment
    // has no attributes.
    this.VendorData = vendor;
    const attributes = this.VendorAttributes;
    if (!attributes) return;
    if (attributes.length && vendor.Fields?.length) {
      // If two fields share a name, the caption of the later one wins.
      const captions = new Map(vendor.Fields.map(({ Name, Caption }) => [Name, Caption]));
      // An attribute that matches no field keeps its value but gets an empty label.
      this.setAcquirerRequisitesTable(
        attributes.map(({ Name, Value }) => ({ Name: captions.get(Name), Value })),
      );
    }
    // Looks at the raw attribute names, not the captions, and keeps the former phone when there is
    // no such attribute.
    this.MPhone = attributes.find(({ Name }) => Name === 'MPHONE')?.Value ?? this.MPhone;
  }

  setRequisitesData(requisites?: AccountRequisitesModel | null): void {
    // A missing answer leaves the earlier requisites and their table as they were.
    if (!requisites) return;
    this.SourceAccountRequisites = requisites;
    this.setRequisitesTable();
  }

  setRequisitesTable(): void {
    const requisites = this.SourceAccountRequisites;
    if (!requisites) return;
    // Requisites without a value are dropped here, whereas `setAcquirerRequisitesTable` keeps a
    // row for each pair it gets.
    this.RequisitesTable = [
      tableRow('Название Банка', requisites.Bank),
      tableRow('Адрес Банка', requisites.Addres),
      tableRow('Корреспондентский счет', requisites.CorrAcc),
      tableRow('БИК', requisites.Bic),
      tableRow('КПП', requisites.Kpp),
      tableRow('ИНН', requisites.Inn),
    ].filter(hasValue);
  }

  /**
   * Null or undefined leaves the table alone; an empty array clears it.
   */
  setAcquirerRequisitesTable(pairs?: readonly { Name?: string; Value?: RowValue }[] | null): void {
    if (pairs)
      this.AcquirerRequisitesTable = pairs.map(({ Name, Value }) => tableRow(Name ?? '', Value));
  }

  getRecipient(): string | undefined {
    const vendor = this.VendorData;
    // An attached vendor decides alone: if both its titles are empty the result is an empty
    // string, with no fallback to the card or the account.
    if (vendor) return [vendor.ParentTitle, vendor.Title].filter(Boolean).join(' ');
    return shortPan(this.MaskedPAN) ?? this.AccountNumber;
  }
}
