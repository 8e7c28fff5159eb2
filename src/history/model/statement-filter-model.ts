/*
 * Holds the form that filters a product's statement and carries its values to and from one
 * `StatementRequestModel`. The constructor settles the starting period first, then sets up the
 * controls, and last the chips, which are looked up among those controls. Changes of the controls
 * flow out through the observables, most of which write the form into the request before they emit
 * it. `IsChange` is recounted on the way and decides whether `resetFilter` has anything to do.
 */
import { debounceTime, map, merge, Observable, Subject } from 'rxjs';
import { clampDay, startOfDay } from '@bank/core/dates/calendar';
import { DateRange } from '@bank/core/dates/date-range';
import { ProductType } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { FilterBarItemModel } from './filter-bar-item-model';
import { monthAndADay } from './month-and-a-day';
import {
  CashFlowFlag,
  CreditStatementKind,
  OperTypeFlag,
  StatementProduct,
  StatementRequestModel,
} from './statement-request-model';

/** How long nothing may change before a change is told. */
const QUIET = 500;

/**
 * Names of controls, in the order of the chips. Each must match a name given in `getControls`,
 * because `initFilterBar` casts what it finds without a check. The kind of credit statement,
 * `FilterType` and the cash-flow boxes have no chip.
 */
const CHIPS = [
  'DateRange',
  'BalanceType',
  'Search',
  'TransferType',
  'OperTypeTRANSFER',
  'OperTypePAYMENT',
  'OperTypePURCHASE',
];

/** The filter of a product's statement. `toModel()` writes into the request it was made from and returns that one. */
export class StatementFilterModel extends FormModel<StatementRequestModel> {
  /**
   * The first item of this list and of the next two is the value its control starts with, so
   * reordering them changes the defaults. `fromModel` also goes back to the first item here.
   */
  readonly BalanceTypes = [
    new SelectItemModel('all', 'Расходы и Зачисления'),
    new SelectItemModel('incoming', 'Зачисления'),
    new SelectItemModel('outgoing', 'Расходы'),
  ];
  readonly CreditStatementTypes = [
    new SelectItemModel<string>(CreditStatementKind.loan, 'Выписка по кредиту'),
    new SelectItemModel<string>(CreditStatementKind.account, 'Выписка по кредитному счету'),
  ];
  readonly TransferType = [
    new SelectItemModel(0, 'Все операции'),
    new SelectItemModel(1, 'Оплата услуг'),
    new SelectItemModel(2, 'Переводы'),
    new SelectItemModel(3, 'Прочие'),
  ];
  /**
   * Each value is appended to the list's name to make the name of a box: 'PAYMENT' gives
   * `OperTypePAYMENT`. `CHIPS` and `updateModel` spell these names out, so a changed value has to
   * be changed there too.
   */
  readonly OperType = [
    new SelectItemModel<OperTypeFlag>('PAYMENT', 'Платеж'),
    new SelectItemModel<OperTypeFlag>('PURCHASE', 'Покупка'),
    new SelectItemModel<OperTypeFlag>('TRANSFER', 'Перевод'),
  ];
  readonly CashFlowType = [
    new SelectItemModel<CashFlowFlag>('CREDIT', 'Пополнение'),
    new SelectItemModel<CashFlowFlag>('DEBET', 'Списание'),
  ];
  /**
   * Field initializers run from top to bottom, so this one has to stay below the two lists it
   * spreads.
   */
  readonly FilterType: SelectItemModel<string>[] = [...this.CashFlowType, ...this.OperType];

  /** The filter differs from its start. */
  @tracked accessor IsChange = false;
  /** Set by the screen: something has been chosen that can be applied. */
  @tracked accessor IsSelect = false;
  readonly Ranges: string[];
  readonly isCreditCard: boolean;
  readonly tokenType?: string;
  readonly createDate?: Date | null;
  /** The period that the control starts with. */
  readonly dateRange: DateRange;
  filterBarItems: FilterBarItemModel[] = [];
  private readonly _dropped = new Subject<void>();
  /** Fires when a chip has been dropped. */
  readonly OnChangeResetItemBar: Observable<void> = this._dropped;

  constructor(
    request: StatementRequestModel,
    isCredit = false,
    creditType?: string,
    product?: StatementProduct,
  ) {
    super(() => request);
    this.Ranges = request.Ranges;
    this.isCreditCard = isCredit && creditType === ProductType.creditCard;
    this.tokenType = product?.GroupName;
    this.createDate = product?.CreateDate;
    this.dateRange = DateRange.getLastMonth();
    if (this.tokenType === ProductType.deposit && this.createDate) {
      // West of Moscow the bank's day begins before the phone's, and no period ends before it begins.
      this.dateRange.From = startOfDay(clampDay(this.createDate, undefined, new Date()));
    }
    // `getControls` reads `dateRange` and `Ranges`, so both are set above. The chips come after,
    // since they need the finished `ControlsMap`.
    this.initialize();
    this.initFilterBar();
  }

  get periodControl(): DateRangeControlModel {
    return this.ControlsMap.get('DateRange') as DateRangeControlModel;
  }

  get searchControl(): TextControlModel {
    return this.ControlsMap.get('Search') as TextControlModel;
  }

  get dateRangeValue(): DateRange | null {
    return this.periodControl.CurrentValue;
  }

  get showFilterBar(): boolean {
    return this.filterBarItems.some((item) => item.showBar);
  }

  get dateRangeBar(): FilterBarItemModel | undefined {
    // Found by the control object itself, so it does not depend on the order of `CHIPS`.
    return this.filterBarItems.find(({ Control }) => Control === this.periodControl);
  }

  /** An account shows its period in a block of its own, not as a chip. */
  get filterNameBars(): FilterBarItemModel[] {
    // For other products this is undefined, which equals no item, so the filter below keeps all
    // the chips.
    const period = this.tokenType === ProductType.account ? this.dateRangeBar : undefined;
    return this.filterBarItems.filter((item) => item !== period);
  }

  get showFilterNameBars(): boolean {
    return this.filterNameBars.some((item) => item.showBarFilter);
  }

  get OnChangeStatementType(): Observable<string> {
    return this.valueChanges('CreditStatementType');
  }

  get OnChangeDates(): Observable<StatementRequestModel> {
    return this.valueChanges('DateRange').pipe(
      map(() => {
        // `IsChange` is brought up to date before the request goes out, so a subscriber that reads
        // it sees the new state. There is no waiting here, unlike in the two observables below.
        this.setIsChange();
        return this.toModel();
      }),
    );
  }

  get OnChangeSearchName(): Observable<StatementRequestModel> {
    // Typing "кофе" with less than half a second between the letters gives one request, with the
    // whole word, instead of four.
    return this.valueChanges('Search').pipe(
      debounceTime(QUIET),
      map(() => this.toModel()),
    );
  }

  /** Changes of the period and of the boxes. */
  get OnChangeFilter(): Observable<StatementRequestModel> {
    // Picks the boxes by their class, so a new checkbox control is watched without a change here.
    // The selects and the search are not part of this stream.
    const boxes = this.Controls.filter((control) => control instanceof CheckboxControlModel);
    return merge(...[this.periodControl, ...boxes].map(({ ValueChanges }) => ValueChanges)).pipe(
      debounceTime(QUIET),
      map(() => {
        // Compares with the period that the control started with, while `setIsChange` compares
        // with the one from `getDefaultValue`.
        this.IsChange = !isSamePeriod(this.dateRangeValue, this.dateRange);
        return this.toModel();
      }),
    );
  }

  /** Its period begins a day earlier than the one that the control starts with. */
  getDefaultValue(): {
    DateRange: DateRange;
    BalanceType: string;
    Search: string;
    TransferType: number;
  } {
    return { DateRange: monthAndADay(), BalanceType: 'all', Search: '', TransferType: 0 };
  }

  setIsChange(): void {
    const start = this.getDefaultValue();
    // False only if all five conditions hold. A search for "кофе" alone makes it true; an empty
    // search and a missing one are alike, and so are a transfer type of 0 and an unset one. The
    // boxes are not looked at.
    this.IsChange = !(
      isSamePeriod(this.dateRangeValue, start.DateRange) &&
      this.getFormValue('BalanceType') === start.BalanceType &&
      !this.getFormValue('Search') &&
      this.getFormValue('CreditStatementType') === CreditStatementKind.loan &&
      !this.getFormValue('TransferType')
    );
  }

  /** Drops every chip but that of the search. */
  resetFilter(): void {
    // With no change noted nothing is dropped, so `IsChange` must be current before the call.
    if (!this.IsChange) return;
    for (const item of this.filterBarItems) {
      if (item.Control !== this.searchControl) item.dropFilter();
    }
    // The kind of statement has no chip that could drop it, so it is put back by hand, for a
    // credit card only.
    if (this.isCreditCard) this.setFormValue('CreditStatementType', CreditStatementKind.loan);
    // Stays last, so that a recount set off by the changes above cannot leave it true.
    this.IsChange = false;
  }

  /** The direction always goes back to "all", and the kind of statement stays as it is. */
  override fromModel(request: StatementRequestModel): void {
    this.setFormValue('Search', request.Search);
    this.setFormValue('DateRange', request.DateRange);
    this.setFormValue('TransferType', request.TransferType);
    this.setFormValue('BalanceType', this.BalanceTypes[0].Value);
    for (const { Value } of this.OperType) {
      // A missing map or flag becomes false, so a box ticked earlier is cleared when the request
      // says nothing of it.
      this.setFormValue(`OperType${Value}`, !!request.OperType?.[Value]);
    }
    for (const { Value } of this.CashFlowType) {
      this.setFormValue(`CashFlowType${Value}`, !!request.CashFlowType?.[Value]);
    }
    this.setFormValue('FilterType', request.FilterType);
  }

  override updateModel(request: StatementRequestModel): void {
    const isTicked = (name: string): boolean => !!this.getFormValue(name);
    // The request gets an empty text in place of a missing one, while the period below may be
    // handed over as null.
    request.Search = this.getFormValue('Search') ?? '';
    request.BalanceType = this.getFormValue('BalanceType');
    request.DateRange = this.dateRangeValue;
    request.CreditStatmentType = this.getFormValue('CreditStatementType');
    request.TransferType = this.getFormValue('TransferType');
    // This map and the next are replaced whole, so flags that the request held before do not
    // survive, and a reference to an old map no longer sees changes.
    request.OperType = {
      TRANSFER: isTicked('OperTypeTRANSFER'),
      PAYMENT: isTicked('OperTypePAYMENT'),
      PURCHASE: isTicked('OperTypePURCHASE'),
    };
    request.CashFlowType = {
      DEBET: isTicked('CashFlowTypeDEBET'),
      CREDIT: isTicked('CashFlowTypeCREDIT'),
    };
    request.FilterType = this.getFormValue('FilterType') ?? '';
  }

  protected initFilterBar(): void {
    this.filterBarItems = CHIPS.map(
      (name) => new FilterBarItemModel(this.ControlsMap.get(name) as ControlModel),
    );
    merge(...this.filterBarItems.map(({ DropBar }) => DropBar)).subscribe((name) => {
      // The search has a bar of its own that would stay open after its chip has gone. It is closed
      // before `OnChangeResetItemBar` fires, so subscribers find it closed.
      if (name === this.searchControl.Name) this.searchControl.ShowSearchBar = false;
      this._dropped.next();
    });
  }

  protected override getControls(): ControlModel[] {
    // Builds one unticked box for each item and names it by list and value, such as
    // `CashFlowTypeDEBET`.
    const boxes = (list: string, items: readonly SelectItemModel<string>[]): ControlModel[] =>
      items.map(
        ({ Name: label, Value }) =>
          new CheckboxControlModel(list + Value, false, {
            required: false,
            label,
            showLabel: false,
          }),
      );
    // Starts from the first item, so the list must not be empty.
    const select = (name: string, items: SelectItemModel[], label: string): ControlModel =>
      new SelectControlModel(name, items[0].Value, items, {
        required: false,
        label,
        showMessage: false,
      });
    // Begins with the same `dateRange` object that later serves for comparison, and allows no day
    // after the one on which the form was built.
    const period = new DateRangeControlModel('DateRange', this.dateRange, {
      required: false,
      label: 'Период',
      format: 'DD.MM.YY',
      maxDate: new Date(),
    });
    // An empty list is not passed on, so the control then keeps the ranges it has by itself.
    if (this.Ranges.length) period.setRanges(this.Ranges);
    return [
      ...boxes('OperType', this.OperType),
      ...boxes('CashFlowType', this.CashFlowType),
      period,
      new TextControlModel('Search', '', { required: false, placeholder: 'Поиск по операциям' }),
      select('BalanceType', this.BalanceTypes, 'Движение средств'),
      select('CreditStatementType', this.CreditStatementTypes, 'Вид выписки'),
      select('TransferType', this.TransferType, 'Тип операции'),
      new SelectControlModel('FilterType', '', this.FilterType, { required: false }),
    ];
  }
}

/** To the millisecond, at both ends. */
export function isSamePeriod(first: DateRange | null | undefined, second: DateRange): boolean {
  // Times are compared because two `Date` objects of the same moment are not equal by `===`. An
  // end that is missing on both sides counts as equal, so null matches a range without ends.
  return (
    first?.From?.getTime() === second.From?.getTime() &&
    first?.To?.getTime() === second.To?.getTime()
  );
}
