import { tracked } from '@bank/core/reactive/tracked';
import { AmountControlModel, AmountControlModelOptions } from './amount-control-model';

/** What a bill on a personal account is: a debt to pay or a balance to top up. */
export enum MultiPaymentType {
  POST_PAY = 'POST_PAY',
  PRE_PAY = 'PRE_PAY',
}

/** An entry of a bill, as the vendor lists it. */
export interface BillEntry {
  AddInfoKey: string;
  Value: string;
}

/** The same entry as payments and templates carry it. */
export interface AddInfoField {
  /** The position, counted from 1. */
  FIELDID: string;
  FIELDNAME: string;
  FIELDVALUE: string | number;
}

export interface SubPaymentRecord {
  info: BillEntry[];
  /** The service's name. */
  name: string;
  account?: string;
  balance?: string | number;
  accountLabel?: string;
  /** The amount to pay at first. */
  defaultValue?: number | string | null;
  billType: MultiPaymentType;
  /** The bill's position, counted from 0. */
  index: number;
  options: AmountControlModelOptions;
  notUpdatedLabel?: string;
}

const sumKey = 'SumSTrs';

/** The amount of one bill among several that are paid together. */
export class SubPaymentControlModel extends AmountControlModel {
  /** The bill as it came: an overpaid one keeps its minus here, though 0 is offered to pay. */
  readonly info: BillEntry[];
  readonly SubPaymentName: string;
  readonly Account: string | undefined;
  readonly Balance: string | number | undefined;
  readonly AccountLabel: string | undefined;
  readonly SubPaymentType: MultiPaymentType;
  readonly NotUpdatedLabel: string | undefined;
  readonly FullName: string;
  /** The fee for this bill, written by the payment's screen. */
  @tracked accessor Commis: number | undefined;
  @tracked private accessor _deleted: boolean | undefined;
  @tracked private accessor _unavailable: boolean | undefined;

  constructor(record: SubPaymentRecord) {
    super(`SubPayment${record.index}`, record.defaultValue, record.options);
    this.info = record.info;
    this.SubPaymentName = record.name;
    this.Account = record.account;
    this.Balance = record.balance;
    this.AccountLabel = record.accountLabel;
    this.SubPaymentType = record.billType;
    this.NotUpdatedLabel = record.notUpdatedLabel;
    const isPrepaid = record.billType === MultiPaymentType.PRE_PAY;
    this.FullName =
      record.account && !isPrepaid ? `${record.name} (${record.account})` : record.name;
    if (!isPrepaid) this.Label = this.FullName;
    if (record.defaultValue) this.Control.markAsTouched();
  }

  /** Left out of the payment by the client. */
  get deleted(): boolean | undefined {
    return this._deleted;
  }
  set deleted(deleted: boolean | undefined) {
    this._deleted = deleted;
    this._announce();
  }

  get unavailable(): boolean | undefined {
    return this._unavailable;
  }
  set unavailable(unavailable: boolean | undefined) {
    this._unavailable = unavailable;
    this._announce();
  }

  /** The bill's entries for the payment, without the amount. */
  toAddInfoModel(): AddInfoField[] {
    return toFields(this.info.filter(({ AddInfoKey }) => AddInfoKey !== sumKey));
  }

  /** The bill's entries for a template, with the amount as it stands now. */
  toTemplateInfoModel(): AddInfoField[] {
    const hasSum = this.info.some(({ AddInfoKey }) => AddInfoKey === sumKey);
    const entries = hasSum ? this.info : [...this.info, { AddInfoKey: sumKey, Value: '' }];
    return toFields(entries).map((field) =>
      field.FIELDNAME === sumKey ? { ...field, FIELDVALUE: this.CurrentValue } : field,
    );
  }

  toVendorAttributes(): { Name: string; Value: string }[] {
    return this.info.map(({ AddInfoKey, Value }) => ({ Name: AddInfoKey, Value }));
  }

  getHeaderLabel(): string | undefined {
    return this.AccountLabel;
  }

  /** Sums and checks that depend on the bill run again. */
  private _announce(): void {
    this.setValue(this.CurrentValue);
  }
}

function toFields(entries: readonly BillEntry[]): AddInfoField[] {
  return entries.map(({ AddInfoKey, Value }, index) => ({
    FIELDID: String(index + 1),
    FIELDNAME: AddInfoKey,
    FIELDVALUE: Value,
  }));
}
