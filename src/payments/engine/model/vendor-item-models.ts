/*
 * Reads the records of vendors and of their groups into the items of lists. A vendor is first read
 * as a group by the inherited constructor and then gets its own properties, so lists can treat
 * both alike. Groups are sorted as the list is built, while `VendorItemModel.prepareData` keeps
 * the order of the records.
 */
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { toArray } from '@bank/core/utils/object-utils';
import { vendorAddress } from './vendor-address';
import { byOrder, numberIn, VendorGroupRecord, VendorRecord } from './vendor-records';

/** A group of vendors in a list. */
export class VendorGroupItemModel {
  readonly Id: string;
  readonly Image: string;
  readonly Name: string;
  readonly Title: string;
  readonly Order?: number;
  readonly Rang?: number;

  constructor({ Pid, Properties }: VendorGroupRecord) {
    this.Id = Pid.Id;
    this.Image = vendorAddress(Properties.IconPathDirect);
    // Lists search by it: one nameless vendor must not take the others along.
    this.Name = this.Title = Properties.Name_RU ?? '';
    // Read as a number because it may come as text, and as text "10" would stand before "9".
    this.Order = numberIn(Properties.Order);
    this.Rang = numberIn(Properties.Rang);
  }
}

export class VendorGroupListModel {
  readonly Groups: VendorGroupItemModel[];

  constructor(reply?: { VendorGroupList?: Rows<VendorGroupRecord> } | null) {
    this.Groups = rowsOf(reply?.VendorGroupList)
      .map((record) => new VendorGroupItemModel(record))
      .sort(byOrder);
  }
}

/** A vendor in a list. */
export class VendorItemModel extends VendorGroupItemModel {
  readonly ParentTitle: string;
  readonly GroupIds: string[];
  readonly SeniorName?: string;
  readonly isSupportRequestRSTEP: boolean;

  constructor(record: VendorRecord) {
    // This has to run first: `ParentTitle` below copies the name that it sets, with its fallback
    // to an empty one.
    super(record);
    const { Senior, SeniorName_RU, IsMultiStep } = record.Properties;
    this.ParentTitle = this.Name;
    this.GroupIds = toArray(Senior);
    this.SeniorName = SeniorName_RU;
    this.isSupportRequestRSTEP = !!IsMultiStep;
  }

  static prepareData(records: Rows<VendorRecord>): VendorItemModel[] {
    return rowsOf(records).map((record) => new VendorItemModel(record));
  }
}
