import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { transferKind } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';
import { ScheduleRecord, TemplatePlanModel } from './template-plan-model';
import { TemplateKind } from './template-type-constants';

/** What templates of every kind may have. */
export interface TemplateRecord {
  Id?: string;
  Type?: TemplateKind;
  Comment?: string;
  CMSName?: string;
  Amount?: number | string;
  MaxAmount?: number | null;
  Currency?: string;
  SourceAccount?: string;
  PayeeBankId?: string;
  PayeeBankTitle?: string;
  Alias?: string;
  MessageToPayee?: string;
  MainAttribute?: string;
  LastStatus?: string;
  CreateDate?: string;
  IsSchedule?: boolean;
  AccountNumber?: string;
  TransferType?: string;
  ScheduleAttributes?: ScheduleRecord;
  Warnings?: string[];
}

export function defaultTemplateImage(): string {
  return `${EndpointConfig.ContentPath}defaultImg/template-default.svg`;
}

/** Whether the bank executes the template by itself, as an autopayment or on a schedule. */
export function isAutomatic(template: {
  IsSchedule: boolean;
  AutoPaymentInfo?: { PaymentType?: number };
}): boolean {
  return template.IsSchedule || !!template.AutoPaymentInfo?.PaymentType;
}

/** A template as the list knows it; the detailed kinds extend it. */
export class TemplateModel {
  Id: string;
  Type?: TemplateKind;
  /** The name that the client gave it. */
  Comment?: string;
  /** The vendor's name. */
  CMSName?: string;
  Amount?: number | string;
  MaxAmount?: number | null;
  Currency?: string;
  SourceAccount?: string;
  PayeeBankId?: string;
  PayeeBankTitle?: string;
  /** The recipient's phone. */
  Alias?: string;
  MessageToPayee?: string;
  /** The line under the name: the end of a card or account, or the account with the vendor. */
  MainAttribute?: string;
  /** How an autopayment's last execution ended. */
  LastStatus?: string;
  CreateDate?: string;
  IsSchedule: boolean;
  AccountNumber?: string;
  TransferType?: TransferType;
  /** The name of the kind's icon. */
  ImageType?: string;
  Image = defaultTemplateImage();
  PlanModel?: TemplatePlanModel;
  /** What the bank warns of in the schedule; the list tells it before the details are read. */
  Warnings: string[];

  constructor(record: TemplateRecord) {
    this.Id = record.Id ?? '';
    this.Type = record.Type;
    // A name of digits alone may come from the bank as a number.
    this.Comment = record.Comment && String(record.Comment);
    this.CMSName = record.CMSName;
    this.Amount = record.Amount;
    this.MaxAmount = record.MaxAmount;
    this.Currency = record.Currency;
    this.SourceAccount = record.SourceAccount;
    this.PayeeBankId = record.PayeeBankId;
    this.PayeeBankTitle = record.PayeeBankTitle;
    this.Alias = record.Alias;
    this.MessageToPayee = record.MessageToPayee;
    this.MainAttribute = record.MainAttribute;
    this.LastStatus = record.LastStatus;
    this.CreateDate = record.CreateDate;
    this.IsSchedule = !!record.IsSchedule;
    this.AccountNumber = record.AccountNumber;
    const kind = transferKind(record.TransferType);
    if (kind?.templateIcon) {
      this.TransferType = record.TransferType as TransferType;
      this.ImageType = kind.image;
      this.Type = this.TransferType === TransferType.PaymentOrder ? 'payment-order' : 'transfer';
    }
    if (record.ScheduleAttributes?.Properties) {
      this.IsSchedule = true;
      this.PlanModel = new TemplatePlanModel().fromDto(record.ScheduleAttributes);
    }
    this.Warnings = this.PlanModel?.Warnings ?? record.Warnings ?? [];
  }

  /** One model of the class that it is called on for each record. */
  static prepareData<Source, Model>(
    this: new (record: Source) => Model,
    records: readonly Source[] | null | undefined,
  ): Model[] {
    return (records ?? []).map((record) => new this(record));
  }

  /** False while its details are still to be read. */
  isDetailedModel(): boolean {
    return false;
  }
}
