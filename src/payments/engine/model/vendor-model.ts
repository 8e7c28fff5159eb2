import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { toArray } from '@bank/core/utils/object-utils';
import { MultiPaymentType } from '@bank/forms/model/sub-payment-control-model';
import { OperationContextBase } from '@bank/operations/operation-model';
import { vendorAddress } from './vendor-address';
import { VendorFieldModel } from './vendor-field-model';
import { VendorPaymentModel } from './vendor-payment-model';
import {
  numberIn,
  QrData,
  VendorExtraProperty,
  VendorRecord,
  VendorRequisitesRecord,
} from './vendor-records';

export const NoVendorText = 'Нет информации о вендоре';

export interface VendorRequisite {
  text: string;
  value: string[];
  show: boolean;
}

const billKinds = new Map([
  ['balance', MultiPaymentType.PRE_PAY],
  ['debt', MultiPaymentType.POST_PAY],
]);

const requisiteRows: [string, keyof VendorRequisitesRecord][] = [
  ['Банк получателя', 'Bank'],
  ['БИК банка получателя', 'BIK'],
  ['Корреспондентский счет', 'KC'],
  ['Расчетный счет получателя', 'Pay_Acc'],
  ['ИНН получателя', 'INN'],
  ['КПП получателя', 'KPP'],
];

/** A vendor with its fields, ready for a payment form. */
export class VendorModel extends OperationContextBase<VendorPaymentModel> {
  Id = '';
  /** The check answers with several bills, each paid by itself. */
  MultiPayment = false;
  MultiPaymentType?: MultiPaymentType;
  /** An autopayment may follow the debt in place of a fixed sum. */
  CanChangePaymentType = false;
  Fields: VendorFieldModel[] = [];
  VendorRequisites?: VendorRequisite[];
  /** The vendor's settlement account. */
  VendorAccount?: string;
  BIC?: string;
  CorrespAccount?: string;
  INN?: string;
  KPP?: string;
  Address?: string;
  ExtraInfo?: string;
  /** The legal name. */
  Title?: string;
  Phone?: string;
  HasAttributes = true;
  /** The form comes in steps. */
  IsSupportRequestRSTEP = false;
  SumFromQr?: string;
  Image = '';
  IconPath = '';
  ParentTitle = '';
  VendorName = '';
  /** The name of its group. */
  SeniorName?: string;
  MCC?: string;
  HeaderColor?: string;
  ExtraProperties: VendorExtraProperty[] = [];
  HasDigitalReceipt = false;
  /** The field that holds the payer's account with the vendor. */
  AccountFieldName = '';
  /** One for each bill that is being paid. */
  RequestModels: VendorPaymentModel[] = [];
  /** When the payment was sent. */
  TimeStart?: Date;
  MainAttribute?: string;

  /** With `wholeForm` a vendor of several bills has all of its fields, as a past payment shows them. */
  constructor(record?: VendorRecord, wholeForm = false, qrData?: QrData) {
    super();
    if (!record) return;
    if (!record.Pid || !record.Properties) throw HttpError.create(NoVendorText);
    this._readProperties(record);
    this._readForm(record, wholeForm);
    if (record.VendorAttributes) {
      this._readRequisites(record.VendorAttributes);
      this.IsSupportRequestRSTEP = !!record.Properties.IsMultiStep;
    }
    if (qrData) this.SumFromQr = qrData['SumSTrs'] || qrData['Sum'] || '';
  }

  /** It bills homes, several of which may have one account. */
  get billsHomes(): boolean {
    return !['', 'false', '0'].includes(this.extraProperty('CheckELS') ?? '');
  }

  /** The value of the first extra property with this code. */
  extraProperty(code: string): string | undefined {
    return this.ExtraProperties.find(({ Code }) => Code === code)?.Value;
  }

  private _readProperties({ Pid, Properties, ExtraInfo, ExtraProperties }: VendorRecord): void {
    this.Id = Pid.Id;
    this.ExtraProperties = rowsOf(ExtraProperties);
    this.MultiPayment = !!Properties.MrList;
    this.CanChangePaymentType = numberIn(ExtraInfo?.DictStatus) === 1;
    this.Image = this.IconPath = vendorAddress(Properties.IconPathDirect);
    this.ParentTitle = this.VendorName = Properties.Name_RU;
    this.SeniorName = Properties.SeniorName_RU;
    this.MCC = Properties.MCC;
    this.HeaderColor = this.extraProperty('color');
    this.HasDigitalReceipt = !!this.extraProperty('digitalKvit');
    this.MinAmount = numberIn(Properties.MinSumma);
    this.MaxAmount = numberIn(Properties.MaxSumma);
  }

  private _readForm({ FormConstructor }: VendorRecord, wholeForm: boolean): void {
    const longTexts = this.ExtraProperties.filter(({ Code }) => Code === 'LONG_STRING');
    this.AccountFieldName = VendorFieldModel.prepareAccountWithMinNPPAndRequired(FormConstructor);
    if (this.MultiPayment && !wholeForm) {
      this.MultiPaymentType = billKinds.get(this.extraProperty('SumType') ?? 'debt');
      this.Fields = VendorFieldModel.prepareMrlist(FormConstructor, longTexts);
    } else {
      this.Fields = VendorFieldModel.prepareData(FormConstructor, longTexts);
    }
  }

  private _readRequisites(requisites: VendorRequisitesRecord): void {
    this.VendorRequisites = requisiteRows
      .map(([text, key]) => ({ text, value: toArray(requisites[key] || null), show: true }))
      .filter(({ value }) => value.length);
    this.VendorAccount = requisites.Pay_Acc;
    this.BIC = requisites.BIK;
    this.CorrespAccount = requisites.KC;
    this.INN = requisites.INN;
    this.KPP = requisites.KPP;
    this.Address = requisites.Address;
    this.ExtraInfo = requisites.ExtraInfo;
    this.Title = requisites.Legal_SName;
    // What is left of an area code when there is no number.
    this.Phone = requisites.Phone === '()' ? undefined : requisites.Phone;
    this.HasAttributes = Object.values(requisites).some(Boolean);
  }
}
