/*
 * Keeps the loaded templates as rows and derives from them the part that is shown.
 * TemplateListOriginal stays untouched; a tab, a search or a page selects from it and replaces
 * TemplateList. Tabs and searches end in _show, which cuts to _count and sets IsShowMoreVisible,
 * while sliding cuts pages of four in toggleSlide. Authorisations are kept apart in NonAccepts and
 * appear in NonAcceptList according to the tab.
 */
import { debounceTime } from 'rxjs';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { NonAcceptModel } from './non-accept-model';
import { TemplateItemFormModel } from './template-item-form-model';
import { TemplateModel } from './template-model';
import { TemplateTypeConstants } from './template-type-constants';
import { VendorTemplateModel } from './vendor-template-model';

const { FilterType } = TemplateTypeConstants;

export interface TemplateFilterButton {
  Title: string;
  Type: string;
  IsActive: boolean;
}

type Filter = (row: TemplateItemFormModel) => boolean;

/**
 * Applies while no list is given; a given list brings its own length as the count.
 */
const INITIAL_COUNT = 8;
const MORE = 4;
const SLIDE = 4;
const TYPING_PAUSE = 1000;

/**
 * A PaymentType of 0 means no autopayment; the instance check comes first because AutoPaymentInfo
 * is read from vendor templates.
 */
const isAutopayment = ({ TemplateData: template }: TemplateItemFormModel): boolean =>
  template instanceof VendorTemplateModel && template.AutoPaymentInfo.PaymentType > 0;

/** "templates" has no button. */
const filters: Partial<Record<string, Filter>> = {
  [FilterType.Templates]: (row) => !row.IsSchedule,
  // Leaves autopayments to their own tab, so a payment does not stand under both.
  [FilterType.Vendors]: (row) => row.Type === 'payment' && !isAutopayment(row),
  [FilterType.Autopayments]: isAutopayment,
  [FilterType.Autotransfers]: (row) => row.IsSchedule,
  [FilterType.Transfers]: (row) => row.Type === 'transfer' && !row.IsSchedule,
  [FilterType.PaymentOrders]: (row) => row.Type === 'payment-order' && !row.IsSchedule,
};

/** The tabs under which the client's standing authorisations stand, too. */
const withNonAccepts: readonly string[] = [FilterType.All, FilterType.Autopayments];

/** The client's templates and standing authorisations, as their lists show them. Made for one loaded list. */
export class TemplateListModel {
  readonly TemplateListOriginal: readonly TemplateItemFormModel[];
  @tracked accessor TemplateList: readonly TemplateItemFormModel[] = [];
  @tracked accessor NonAccepts: readonly NonAcceptModel[] = [];
  @tracked accessor NonAcceptList: readonly NonAcceptModel[] = [];
  @tracked accessor FilterButtons: readonly TemplateFilterButton[] = [
    { Title: 'Все', Type: FilterType.All, IsActive: false },
    { Title: 'Платежи', Type: FilterType.Vendors, IsActive: false },
    { Title: 'Автоплатежи', Type: FilterType.Autopayments, IsActive: false },
    { Title: 'Автопереводы', Type: FilterType.Autotransfers, IsActive: false },
    { Title: 'Переводы', Type: FilterType.Transfers, IsActive: false },
    { Title: 'Платежные поручения', Type: FilterType.PaymentOrders, IsActive: false },
  ];
  /** The filter chosen last. */
  Type?: string;
  @tracked accessor IsShowMoreVisible = false;
  readonly Search = new TextControlModel('Search', '', {
    required: false,
    showLabel: false,
    maxLength: 30,
    placeholder: 'Начните вводить название',
  });

  /** The pages of the sliding form. */
  @tracked accessor activeSlide = 0;
  @tracked accessor slideArr: readonly number[] = [];
  @tracked accessor IsToLeft = false;
  @tracked accessor IsToRight = false;
  slideNum = 0;

  private readonly _initialCount?: number;
  /** None shows every row. */
  private _count?: number;
  private _filter?: Filter;

  constructor(list?: readonly TemplateModel[] | null, isSliding = false, withoutCount = false) {
    this.TemplateListOriginal = TemplateItemFormModel.prepareData(list);
    // With 6 templates the count is 6, so no filter can leave rows beyond it; undefined lifts the
    // limit.
    this._initialCount = withoutCount ? undefined : (list?.length ?? INITIAL_COUNT);
    this._count = isSliding ? SLIDE : this._initialCount;
    if (!list) return;
    if (isSliding) {
      this.slideInit();
      return;
    }
    // Waits for a second without typing, so a word typed quickly is searched once.
    this.Search.ValueChanges.pipe(debounceTime(TYPING_PAUSE)).subscribe((text) =>
      this.searchTemplate(text),
    );
    this.filterShow();
  }

  addNonAccepts(list: readonly NonAcceptModel[]): void {
    // Leaves NonAcceptList as it is: filter or showNonAccepts brings the new list into view.
    this.NonAccepts = list;
  }

  showNonAccepts(): void {
    this.NonAcceptList = this.NonAccepts;
  }

  hideNonAccepts(): void {
    this.NonAcceptList = [];
  }

  /** Tells each row what the account holds that it pays from. */
  initialize(products: readonly ProductModel[]): void {
    for (const row of this.TemplateListOriginal) {
      const { SourceAccount } = row.TemplateData;
      // An account that is not among the products gives undefined, and the row keeps its
      // MaxAmount.
      row.setProduct(products.find(({ Number }) => Number === SourceAccount));
    }
  }

  filter({ Type }: Pick<TemplateFilterButton, 'Type'>): void {
    this.Type = Type;
    // The active tab chosen again leaves rows, count and authorisations as they are. 'templates'
    // has no button and so is applied anew on each call.
    if (this.FilterButtons.some((button) => button.IsActive && button.Type === Type)) return;
    if (withNonAccepts.includes(Type)) this.showNonAccepts();
    else this.hideNonAccepts();
    // 'all' has no entry and gives undefined, which filterShow takes as accepting each row.
    this._filter = filters[Type];
    this.FilterButtons = this.FilterButtons.map((button) => ({
      ...button,
      IsActive: button.Type === Type,
    }));
    // Takes back what showMore had added under the previous tab.
    this._count = this._initialCount;
    this.filterShow();
  }

  /** Among all templates, whatever the filter. */
  searchTemplate(text: string | null | undefined): void {
    const wanted = normalizeForSearch(text);
    this._show(
      this.TemplateListOriginal.filter(({ Name }) => normalizeForSearch(Name).includes(wanted)),
    );
  }

  filterShow(): void {
    this._show(this.TemplateListOriginal.filter(this._filter ?? (() => true)));
  }

  showMore(): void {
    // Grows before the list is cut again; a search in progress keeps its text and shows up to four
    // more of its own matches.
    if (this._count !== undefined) this._count += MORE;
    if (this.Search.CurrentValue) this.searchTemplate(this.Search.CurrentValue);
    else this.filterShow();
  }

  slideInit(): void {
    // Six rows give ceil(6 / 4) = 2 pages; an empty list still gets one, so that page 0 exists.
    this.slideNum = Math.max(1, Math.ceil(this.TemplateListOriginal.length / SLIDE));
    this.slideArr = Array.from({ length: this.slideNum }, (_, page) => page);
    this.toggleSlide(0);
  }

  slideTo(step: number): void {
    const page = this.activeSlide + step;
    if (page >= 0 && page < this.slideNum) this.toggleSlide(page);
  }

  toggleSlide(page: number): void {
    // For page 1 of six rows end is 8: slice returns the rows at 4 and 5, and 6 > 8 is false, so
    // IsToRight goes off.
    const end = SLIDE * (page + 1);
    this.activeSlide = page;
    this.TemplateList = this.TemplateListOriginal.slice(SLIDE * page, end);
    this.IsToLeft = page > 0;
    this.IsToRight = this.TemplateListOriginal.length > end;
  }

  private _show(rows: readonly TemplateItemFormModel[]): void {
    // Compares the full selection before the cut; with an undefined _count slice returns it whole.
    this.IsShowMoreVisible = this._count !== undefined && rows.length > this._count;
    this.TemplateList = rows.slice(0, this._count);
  }
}
