/*
 * Wraps raw records of payment groups and vendors as list entries and shows them in portions,
 * narrowed by a name search. The wrapping happens once, in the constructor. What is visible is
 * worked out anew at each read from two pieces of state, the search text and the count of visible
 * entries. Filtering comes before cutting, so paging applies to the matches.
 */
import { debounceTime } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { VendorGroupItemModel, VendorItemModel } from './vendor-item-models';
import { byOrderAndRang } from './vendor-records';

const FIRST_PAGE = 16;
const NEXT_PAGE = 8;
const SEARCH_PAUSE = 1000;

interface GroupRecord {
  Id: string;
  Image: string;
  Name: string;
}

export class PaymentGroupItemModel {
  readonly Id: string;
  readonly Image: string;
  readonly Name: string;

  constructor(record: GroupRecord) {
    this.Id = record.Id;
    this.Image = record.Image;
    this.Name = record.Name;
  }

  static prepareData(records: readonly GroupRecord[] | null | undefined): PaymentGroupItemModel[] {
    return (records ?? []).map((record) => new PaymentGroupItemModel(record));
  }
}

/** A vendor of a group, or a group within it. */
export class PaymentTargetItemModel extends PaymentGroupItemModel {
  readonly Title: string;
  readonly ParentTitle?: string;
  readonly GroupId?: string;
  readonly isSubgroup: boolean;

  constructor(record: VendorGroupItemModel) {
    super(record);
    this.Title = record.Title;
    // Whatever is not a VendorItemModel counts as a subgroup and gets neither ParentTitle nor
    // GroupId. A vendor that belongs to several groups keeps only the first id.
    this.isSubgroup = !(record instanceof VendorItemModel);
    if (record instanceof VendorItemModel) {
      this.ParentTitle = record.ParentTitle;
      this.GroupId = record.GroupIds[0] ?? '';
    }
  }

  static override prepareData(
    records: readonly VendorGroupItemModel[] | null | undefined,
  ): PaymentTargetItemModel[] {
    return (records ?? []).map((record) => new PaymentTargetItemModel(record));
  }
}

/** A list that is shown a page at a time and can be searched by name. */
abstract class PagedList<Entry extends PaymentGroupItemModel> {
  readonly Search: TextControlModel;
  @tracked private accessor _count = FIRST_PAGE;
  @tracked private accessor _wanted = '';

  constructor(
    protected readonly entries: Entry[],
    placeholder: string,
    /** Without it every entry is shown. */
    readonly loadMore = true,
  ) {
    this.Search = new TextControlModel('Search', '', {
      placeholder,
      maxLength: 30,
      showLabel: false,
    });
    // Typed text takes effect after a second without changes, while searchGroup() and
    // searchTarget() filter at once.
    this.Search.ValueChanges.pipe(debounceTime(SEARCH_PAUSE)).subscribe((text) =>
      this.search(text),
    );
  }

  get IsShowMore(): boolean {
    // Counts the matches, not all entries: with 30 of them it is true while the count is 16 or 24,
    // and false at 32.
    return this.filterShow().length > this._count;
  }

  showMore(): void {
    this._count += NEXT_PAGE;
  }

  /** The entries that the search leaves. */
  filterShow(): Entry[] {
    return this.entries.filter(({ Name }) => normalizeForSearch(Name).includes(this._wanted));
  }

  /** Those of them that are shown. */
  sliceGroup(): Entry[] {
    // An undefined end makes slice run to the last match.
    return this.filterShow().slice(0, this.loadMore ? this._count : undefined);
  }

  protected search(text: string | null): void {
    this._wanted = normalizeForSearch(text);
  }
}

export class PaymentGroupListModel extends PagedList<PaymentGroupItemModel> {
  readonly PaymentGroupsOriginal = this.entries;

  constructor(groups?: readonly GroupRecord[] | null) {
    super(
      PaymentGroupItemModel.prepareData(groups),
      'Введите название услуги или получателя платежа',
    );
  }

  get PaymentGroups(): PaymentGroupItemModel[] {
    return this.sliceGroup();
  }

  searchGroup(text: string): void {
    this.search(text);
  }
}

export class PaymentTargetListModel extends PagedList<PaymentTargetItemModel> {
  /** Takes every bill of housing services, so it is listed beside the bill's own vendor. */
  static readonly VENDOR_SMART_CITY = 'Direct||smart_city';

  readonly PaymentTargetsOriginal = this.entries;
  /**
   * Worked out once, right after super() has set the entries. No search or page limit can hide one
   * of two entries at that moment, so looking through the shown ones is enough.
   */
  readonly HasOnlyOneVendor =
    this.entries.length === 1 ||
    (this.entries.length === 2 &&
      this.isContainsVendorById(PaymentTargetListModel.VENDOR_SMART_CITY));

  constructor(
    vendors?: readonly VendorItemModel[] | null,
    groups?: readonly VendorGroupItemModel[] | null,
    loadMore = true,
  ) {
    // Sorts a fresh array, so the caller's lists keep their order. Without vendors the list is
    // empty, whatever groups holds.
    const sorted = vendors && [...vendors, ...(groups ?? [])].sort(byOrderAndRang);
    super(PaymentTargetItemModel.prepareData(sorted), 'Введите название оператора', loadMore);
  }

  get PaymentTargets(): PaymentTargetItemModel[] {
    return this.sliceGroup();
  }

  searchTarget(text: string): void {
    this.search(text);
  }

  /**
   * Looks only among the entries shown now: with paging on, a vendor in 17th place is not found
   * before showMore().
   */
  isContainsVendorById(id: string): boolean {
    return this.PaymentTargets.some(({ Id }) => Id === id);
  }
}
