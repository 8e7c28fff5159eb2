import { isEmpty } from '@bank/core/utils/values';
import { TransferType } from '@bank/operations/transfer-type';
import { defaultTemplateImage } from './template-model';
import { warningsOf } from './template-plan-model';
import { TemplateKind } from './template-type-constants';
import { recipientOf, TransferTemplateRecord } from './transfer-template-model';
import { vendorEntriesOf, VendorTemplateListReply } from './vendor-template-model';

export interface TemplateListEntry {
  Pid?: { Id?: string };
  Properties?: TransferTemplateRecord & { VendorAccount?: string; Favorite?: boolean };
}

const namedRecipients: unknown[] = [TransferType.ToCard, TransferType.ToAccount];

/** An entry of the platform's lists of transfers and payment orders. */
export class TemplateSimpleModel {
  Id?: string;
  Comment?: string;
  Favorite?: boolean;
  IsSchedule?: boolean;
  TransferType?: string;
  Type?: TemplateKind;
  MainAttribute?: string;
  AccountNumber?: string;
  VendorAccount?: string;
  Image?: string;
  Warnings: string[] = [];

  constructor(record?: TemplateListEntry | null) {
    if (!record) return;
    const template = record.Properties ?? {};
    this.Id = record.Pid?.Id;
    this.Comment = template.Comment;
    this.Favorite = template.Favorite;
    this.IsSchedule = !!template.ScheduleAttributes;
    this.TransferType = template.TransferType;
    this.Image = defaultTemplateImage();
    this.Warnings = warningsOf(template.ScheduleAttributes);
    if (namedRecipients.includes(template.TransferType)) this.MainAttribute = recipientOf(template);
    if (template.AccountNumber || template.PAN) {
      this.Type = 'transfer';
      this.AccountNumber = template.AccountNumber;
    } else {
      this.Type = template.VendorAccount ? 'payment' : 'payment-order';
      this.VendorAccount = template.VendorAccount;
    }
  }

  /** Nothing when there is no entry. */
  static prepareData(
    records: readonly TemplateListEntry[] | null | undefined,
  ): TemplateSimpleModel[] | undefined {
    const filled = records?.filter((record) => !isEmpty(record));
    return filled?.length ? filled.map((record) => new TemplateSimpleModel(record)) : undefined;
  }

  static prepareVXData(
    reply: VendorTemplateListReply | null | undefined,
  ): TemplateSimpleModel[] | undefined {
    return TemplateSimpleModel.prepareData(
      vendorEntriesOf(reply).map(({ ID, Name, IsFavorite, SourceAccount }) => ({
        Pid: { Id: ID },
        Properties: { Comment: Name, Favorite: IsFavorite, VendorAccount: SourceAccount },
      })),
    );
  }
}
