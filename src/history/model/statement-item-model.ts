/*
 * Makes of one operation of the platform the item that a list shows, with its details and its
 * buttons. The constructor completes the QR data, copies the fields, and then builds the details
 * and the menus from the same operation. That operation is kept in `StatementData` and is written
 * to on the way, so it is shared with the item, not duplicated. `prepareData` does this for a
 * whole list, and the tracked fields can change afterwards.
 */
import { parseBankMoment } from '@bank/core/dates/read-date';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { operationIconKind } from '@bank/core/utils/operation-icon';
import { DocumentAction } from '@bank/operations/documents/document-enums';
import { ActionButtonEntry } from '@bank/ui-kit/result/action-button-entry';
import { withoutEmpty } from './details-table-row';
import { OperationActionMenuItemModel } from './operation-action-menu-item-model';
import { documentMenu, menuOf, swipeMenu } from './operation-menus';
import { StatementDetailsModel } from './statement-details-model';
import { IBTransactionKind, isVendorServiceAccount } from './statement-kinds';
import { AttributeMap, QRData, StatementOperationModel } from './statement-operation-model';

/** A bank in the Faster Payments System. */
export interface FpsMember {
  Pid?: { Id?: string };
  Properties?: { Title?: string };
}

/**
 * Copied under the same name and without conversion, so `QRData` and the dates are the operation's
 * own objects. The `satisfies` clause makes the compiler refuse a name that either class lacks.
 */
const copiedFields = [
  'Amount',
  'ApprovalCode',
  'BackId',
  'BusinessDateTime',
  'Color',
  'Comment',
  'Currency',
  'Date',
  'Description',
  'DocDate',
  'ExecutionDateTime',
  'Id',
  'OperCode',
  'MCC',
  'MCCID',
  'PANMasked',
  'CardPANMasked',
  'Remain',
  'SourceTokenId',
  'SourceTokenType',
  'Status',
  'Title',
  'TransactionAmount',
  'TransactionType',
  'VendorAccount',
  'IBTransactionType',
  'QRData',
  'AccountNumber',
] as const satisfies readonly (keyof StatementOperationModel & keyof StatementItemModel)[];

/** An operation of the platform's statement as lists show it. */
export class StatementItemModel {
  @tracked accessor Visible = true;
  /** The vendor's data have come. */
  @tracked accessor OverLoad = false;
  @tracked accessor IconPath: string | undefined;
  StatementData?: StatementOperationModel;
  StatementDetails?: StatementDetailsModel;

  Amount?: number;
  ApprovalCode?: string;
  BackId?: string;
  BusinessDateTime?: Date;
  Color?: string;
  Comment?: string;
  Currency?: string;
  Date?: string;
  Description?: string;
  DocDate?: Date;
  ExecutionDateTime?: Date;
  Id?: string;
  OperCode?: number;
  MCC?: string;
  MCCID?: string;
  PANMasked?: string;
  CardPANMasked?: string;
  Remain?: number;
  SourceTokenId?: string;
  SourceTokenType?: string;
  Status?: string;
  Title?: string;
  TransactionAmount?: number;
  TransactionType?: string | number;
  VendorAccount?: string;
  IBTransactionType?: string;
  QRData?: QRData;
  AccountNumber?: string;

  MCCTitle?: string;
  TransactionCurrency?: string;
  ImageType?: string;
  VendorAttributes?: AttributeMap;
  PrimaryAccountNumber?: string;
  Actions: ActionButtonEntry[] = [];
  additionalActions?: OperationActionMenuItemModel[];
  /** A self-employed client has made a receipt of it. */
  incomeRegister = false;

  constructor(operation?: StatementOperationModel | null, members?: readonly FpsMember[] | null) {
    // An item without an operation has no details and an empty menu, so `StatementDetails` has to
    // be checked before use.
    if (!operation) return;
    // First of all: the details show the bank's name.
    const qr = operation.QRData;
    // The member is matched by its identifier. Without a match, or without the list, the QR data
    // keep the bank name they had.
    const bank = qr && members?.find(({ Pid }) => Pid?.Id === qr.MerchantMemberId);
    if (bank) qr.bankName = bank.Properties?.Title;

    this.StatementData = operation;
    Object.assign(this, Object.fromEntries(copiedFields.map((field) => [field, operation[field]])));
    this.MCCTitle = withoutEmpty(operation.MCCTitle);
    // A missing currency becomes an empty text here, while the operation in `StatementData` keeps
    // it as it came.
    this.TransactionCurrency = operation.TransactionCurrency || '';
    this.ImageType = qr ? 'fps' : operationIconKind(operation.OperCode);
    // Attributes of a payment through the vendor-payments service are not taken over, so
    // `VendorAttributes` stays undefined for it.
    if (operation.VendorAttributes.length && this.isNoneVendrix(operation)) {
      const entries = operation.VendorAttributes.map(({ Name, Value }) => [Name, Value] as const);
      // The list becomes a map by name, so of two attributes with one name the later wins: "A"
      // with "1" and then with "2" leaves "2".
      this.VendorAttributes = { Properties: Object.fromEntries(entries) };
    }
    this.setStatementDetails(operation);
    this.setActions(operation);
  }

  static prepareData(
    operations: readonly StatementOperationModel[] | null | undefined,
    members?: readonly FpsMember[] | null,
  ): StatementItemModel[] {
    return (operations ?? []).map((operation) => new StatementItemModel(operation, members));
  }

  /** By it a self-employed client's income is matched with its operation, in every time zone. */
  get selfEmployedCheckId(): string {
    // An amount of 100 and a moment of 1700000000000 milliseconds give "100_1700000000000". If no
    // moment can be read, the second part is the word "undefined", and items of the same amount
    // then share one key.
    return `${this.Amount}_${parseBankMoment(this.Date)?.getTime()}`;
  }

  get isPositive(): boolean {
    // Zero counts as positive, and an unset amount does not.
    return this.Amount !== undefined && this.Amount >= 0;
  }

  setStatementDetails(operation: StatementOperationModel): StatementDetailsModel {
    return (this.StatementDetails = new StatementDetailsModel(operation));
  }

  setOperationAccountNo(accountNo: string | undefined): void {
    this.PrimaryAccountNumber = accountNo;
  }

  setVendorIcon(path: string | undefined): void {
    // A path that gives no address leaves the present icon in place.
    this.IconPath = bankAddress(path) ?? this.IconPath;
  }

  /** Whether the attributes are not those of a payment through the vendor-payments service. */
  isNoneVendrix({ VendorAttributes }: StatementOperationModel): boolean {
    // One attribute with either name is enough to mark such a payment; an empty list has none and
    // gives true.
    return !VendorAttributes.some(({ Name }) => Name === 'MCC' || Name === 'ANYWAY_ID');
  }

  setActions({ IBTransactionType: kind, VendorAccount }: StatementOperationModel): void {
    const { paymentOrder, fpsTransfer, transfer, vendor_payment } = IBTransactionKind;
    // A vendor payment whose account is not one of the vendor service. It gets neither repeat nor
    // template.
    const isOtherVendor = kind === vendor_payment && !isVendorServiceAccount(VendorAccount);
    const makesTemplate =
      kind === paymentOrder || kind === transfer || (kind === vendor_payment && !isOtherVendor);
    // A transfer gets the document buttons, repeat and template, in this order; an `fpsTransfer`
    // gets no template, and a kind not named here gets the document buttons alone.
    this.Actions = [
      ...documentMenu(kind === paymentOrder),
      ...(makesTemplate || kind === fpsTransfer ? menuOf(DocumentAction.repeat) : []),
      ...(makesTemplate ? menuOf(DocumentAction.createTemplate) : []),
    ];
    // Without a kind the field is not touched and stays undefined in a new item, which differs
    // from the empty list that another vendor's payment gets.
    if (kind) this.additionalActions = isOtherVendor ? [] : swipeMenu(kind !== fpsTransfer);
  }
}
