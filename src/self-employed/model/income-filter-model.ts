/*
 * Binds a period and a search text to a request for receipts, and offers a chip for each of the
 * two in a filter bar. The request given to the constructor is shared with the caller:
 * `updateModel()` changes it in place. The chips are built over the same controls that the form
 * holds, and their separate drop events are merged into one stream for the page.
 */
import { merge, Observable, Subject } from 'rxjs';
import { addDays, addYears, startOfDay } from '@bank/core/dates/calendar';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { FilterBarItemModel } from '@bank/history/model/filter-bar-item-model';
import { monthAndADay } from '@bank/history/model/month-and-a-day';
import { SelfEmployedIncomeRequestModel } from './income-request-model';

/** The filter of the receipts. `toModel()` writes into the request it was made from and returns that one. */
export class SelfEmployedIncomeFilterModel extends FormModel<SelfEmployedIncomeRequestModel> {
  readonly filterBarItems: readonly FilterBarItemModel[];
  private readonly _dropped = new Subject<void>();
  /** Fires when a chip has been dropped. */
  readonly OnChangeResetItemBar: Observable<void> = this._dropped;

  constructor(request: SelfEmployedIncomeRequestModel) {
    super(() => request);
    this.initialize();
    // Comes after `initialize()`, since the getter looks the control up among those of the form.
    this.periodControl.setRanges(request.ranges);
    this.filterBarItems = [this.periodControl, this.searchControl].map(
      (control) => new FilterBarItemModel(control),
    );
    // One subscription for both chips: a listener learns that a filter was dropped, not which.
    merge(...this.filterBarItems.map(({ DropBar }) => DropBar)).subscribe(() =>
      this._dropped.next(),
    );
  }

  get periodControl(): DateRangeControlModel {
    return this.ControlsMap.get('DateRange') as DateRangeControlModel;
  }

  get searchControl(): TextControlModel {
    return this.ControlsMap.get('Search') as TextControlModel;
  }

  get showFilterBar(): boolean {
    return this.filterBarItems.some((item) => item.showBar);
  }

  resetFilter(): void {
    for (const item of this.filterBarItems) item.dropFilter();
  }

  override fromModel({ dateRange, search }: SelfEmployedIncomeRequestModel): void {
    this.setFormValue('DateRange', dateRange);
    this.setFormValue('Search', search);
  }

  /**
   * An emptied period becomes the default one again and an emptied search becomes '', so the
   * request is left with a usable value in both.
   */
  override updateModel(request: SelfEmployedIncomeRequestModel): void {
    request.search = this.getFormValue('Search') ?? '';
    request.dateRange = this.periodControl.CurrentValue ?? monthAndADay();
  }

  /**
   * The period may reach back a year and a day: on 17 March 2026 the earliest day is 16 March
   * 2025.
   */
  protected override getControls(): ControlModel[] {
    const today = startOfDay(new Date());
    return [
      new DateRangeControlModel('DateRange', monthAndADay(), {
        required: false,
        label: 'Дата операций',
        showMessage: false,
        format: 'DD.MM.YYYY',
        maxDate: today,
        minDate: addDays(addYears(today, -1), -1),
      }),
      new TextControlModel('Search', '', {
        required: false,
        placeholder: 'Поиск по операциям',
      }),
    ];
  }
}
