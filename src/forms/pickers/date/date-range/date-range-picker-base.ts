import { Directive, input, OnChanges, OnInit, output, signal, SimpleChanges } from '@angular/core';
import {
  clampDay,
  daysBetween,
  endOfMonth,
  isSameDay,
  startOfDay,
  startOfMonth,
} from '@bank/core/dates/calendar';
import { DateRange } from '@bank/core/dates/date-range';
import { tracked } from '@bank/core/reactive/tracked';
import { DateRangeDefaults, DateRangeOptions, readLimit } from '../date-range-options';
import { periodText } from '../period-text';
import { DateRangeInputForm, isInOrder, MissingEnd } from './date-range-input-form';
import { RangeDayModel, RangeGridOptions, RangeMonthModel } from './range-month-model';
import { RangePresetItem } from './range-preset-item';

/**
 * Every way to choose a period: two taps, a preset, a whole month, typing. The period being chosen
 * reaches the host only when it is applied, and is replaced, never changed: hosts may keep it.
 */
@Directive()
export abstract class DateRangePickerBase implements OnChanges, OnInit {
  /** Read when the object is given; later changes inside it are not seen. */
  readonly options = input<DateRangeOptions | null>();
  readonly readOnly = input(false);
  /** The host's period. */
  readonly givenRange = input<DateRange | null | undefined>(undefined, { alias: 'dateRange' });

  /** The applied period. */
  readonly dateRangeChange = output<DateRange>();
  /** Follows every `dateRangeChange`. */
  readonly closeCalendar = output();
  /** The client asks for the default period; the host sets it. */
  readonly reset = output();
  readonly cancel = output();
  readonly toggleCalendar = output<boolean>();

  @tracked accessor showDatepicker = false;
  @tracked accessor ranges: readonly RangePresetItem[] = [];
  @tracked accessor months: readonly RangeMonthModel[] = [];
  @tracked accessor dateRangeForm = new DateRangeInputForm(DateRangeDefaults.format);
  /** The last complete period; a typed one takes from it the end that it lacks. */
  savedValue = new DateRange();

  @tracked protected accessor settings: DateRangeOptions = DateRangeDefaults;
  @tracked protected accessor limits: Pick<RangeGridOptions, 'min' | 'max'> = {};
  /** What the host holds. */
  protected readonly applied = signal(new DateRange());

  private readonly _period = signal(new DateRange());

  private _isInitialized = false;
  private _today = new Date();

  /** The period being chosen. */
  get dateRange(): DateRange {
    return this._period();
  }

  get rangeName(): string {
    return this.getRangeName(this.dateRange);
  }

  get autoApply(): boolean {
    return !!this.settings.autoApply;
  }

  get alwaysShow(): boolean {
    return !!this.settings.alwaysShow;
  }

  /** The period is none of the quick choices. */
  get customRange(): boolean {
    return !this.ranges.some(({ Selected }) => Selected);
  }

  private get _allowsInput(): boolean {
    return this.settings.allowInput !== false && !this.readOnly();
  }

  ngOnChanges({ options, givenRange, readOnly }: SimpleChanges): void {
    if (givenRange) this.applied.set(this.givenRange() ?? new DateRange());
    if (!this._isInitialized) return;
    if (options) this.initialize();
    else if (givenRange || readOnly) this._showApplied();
  }

  ngOnInit(): void {
    this.initialize();
  }

  /** Shows a period, cut to the limits. With `autoApply`, a complete one is applied unless `emit` is off. */
  setDateRange(range: DateRange | null | undefined, emit = true): void {
    this._renewLimits();
    const { min, max } = this.limits;
    const { From, To } = range ?? {};
    const isTooLate = From && max && daysBetween(max, From) > 0;
    const period = new DateRange({
      from: isTooLate ? startOfDay(max) : From && clampDay(From, min, max),
      to: To && clampDay(To, min, max),
    });
    this._period.set(period);
    if (From && To) this.savedValue = period;
    this.dateRangeForm.setData(period, false);
    this.setSelectedRanges();
    this.updateCalendar(this.getOptions());
    if (emit && this.autoApply && From && To) this.apply();
  }

  /** Comes before every `onSelectDay`: shows the band up to the day, and keeps the ends in order. */
  onHoverDay(cell?: RangeDayModel): void {
    const { From, To } = this.dateRange;
    const fixed = From ?? To;
    const day = cell ? cell.Day : fixed;
    if (!fixed || (From && To) || !day || !this._allowsInput) return;
    const distance = daysBetween(fixed, day);
    if (From && distance < 0) this.setDateRange(new DateRange({ to: From }));
    if (To && distance > 0) this.setDateRange(new DateRange({ from: startOfDay(To) }));
    const [from, to] = distance < 0 ? [day, fixed] : [fixed, day];
    this.updateCalendar({ ...this.getOptions(), from, to });
  }

  /** Completes a period that has one end, otherwise begins a new one. */
  onSelectDay({ Day }: RangeDayModel): void {
    if (!Day || !this._allowsInput) return;
    const { From, To } = this.dateRange;
    if (From && !To) this.setDateRange(new DateRange({ from: From, to: Day }));
    else this.setDateRange(new DateRange({ from: Day, to: From ? null : To }));
  }

  /** Applies a quick choice. */
  setPeriod(item: RangePresetItem): void {
    if (this.readOnly()) return;
    this.setDateRange(item.Value, false);
    this.apply();
  }

  /** Shows a quick choice. */
  selectRange(item: RangePresetItem): void {
    if (!this.readOnly()) this._showWithMonths(item.Value);
  }

  setDateRangeOfSelectedMonth(month: Date): void {
    if (!this._allowsInput) return;
    this._showWithMonths(new DateRange({ from: startOfMonth(month), to: endOfMonth(month) }));
  }

  /** Moves the whole list of months. */
  changeMonth(step: number): void {
    const options = this.getOptions();
    this.months = this.months.map(
      ({ Month }) => new RangeMonthModel(startOfMonth(Month, step), options),
    );
  }

  /** Opens and closes on the applied period: what was left unapplied is dropped. */
  toggleShowDatepicker(): void {
    if (this.readOnly() && !this.showDatepicker) return;
    this._showApplied();
    this.showDatepicker = !this.showDatepicker;
    this.toggleCalendar.emit(this.showDatepicker);
  }

  apply(): void {
    this.applyOneDay();
    const period = this.dateRange;
    if (!period.From) return;
    period.Value = this.rangeName;
    this.applied.set(period);
    this.dateRangeChange.emit(period);
    this.showDatepicker = false;
    this.closeCalendar.emit();
  }

  onClose(): void {
    this.apply();
  }

  /** A period with one end becomes that whole day. */
  applyOneDay(): void {
    const { From, To } = this.dateRange;
    const day = From ?? To;
    if (!day || (From && To)) return;
    this.setDateRange(new DateRange({ from: startOfDay(day), to: day }), false);
  }

  /** The client has dismissed the picker. With `autoApply` what was begun counts, otherwise it is dropped. */
  onCancel(): void {
    if (this.autoApply && !this.readOnly()) this.apply();
    this._showApplied();
    this.showDatepicker = false;
    this.cancel.emit();
  }

  resetRange(): void {
    this.setDateRange(null);
  }

  getOptions(): RangeGridOptions {
    const now = new Date();
    const limits = this.settings.allowInput === false ? { min: now, max: now } : this.limits;
    return { from: this.dateRange.From, to: this.dateRange.To, ...limits };
  }

  /** Builds `months` around this one. */
  abstract monthInit(month: Date): void;

  updateCalendar(options: RangeGridOptions): void {
    for (const month of this.months) month.updateModel(options);
  }

  setSelectedRanges(): void {
    const { From, To } = this.dateRange;
    for (const item of this.ranges) {
      const { Value } = item;
      item.Selected = isSameDay(Value.From, From) && isSameDay(Value.To, To);
    }
  }

  /** Unlike the title that the control's model gives a period, it never names a preset. */
  getRangeName(range: DateRange): string {
    return periodText(range, this.dateRangeForm.format, '—') || 'Выберите период';
  }

  /** Takes the options. */
  protected initialize(): void {
    this.settings = { ...DateRangeDefaults, ...this.options() };
    const { showRanges, preDefinedRanges, minDate, maxDate } = this.settings;
    const format = this.settings.format || DateRangeDefaults.format;
    this._today = new Date();
    this.limits = { min: readLimit(minDate, format), max: readLimit(maxDate, format) };
    this.ranges = (showRanges && preDefinedRanges?.map(RangePresetItem.fromOptions)) || [];
    this.dateRangeForm = new DateRangeInputForm(format);
    this.dateRangeForm.OnChange.subscribe((range) => this.setDateRange(range));
    this.dateRangeForm.OnBlur.subscribe((missing) => this._restoreEnd(missing));
    this._isInitialized = true;
    this._showApplied();
    this.monthInit(this.dateRange.From ?? new Date());
  }

  /** Forms lie open over midnight: a period that could last until today still can. */
  private _renewLimits(): void {
    const { min, max } = this.limits;
    const today = new Date();
    if (isSameDay(this._today, today)) return;
    if (isSameDay(max, this._today)) this.limits = { min, max: today };
    this._today = today;
  }

  private _showApplied(): void {
    this.savedValue = new DateRange();
    this.dateRangeForm.setReadonly(!this._allowsInput);
    this.setDateRange(this.applied(), false);
  }

  private _showWithMonths(range: DateRange): void {
    this.monthInit(range.To ?? new Date());
    this.setDateRange(range);
  }

  /** An end that would turn the period over stays open. */
  private _restoreEnd(missing: MissingEnd): void {
    const { defaultRange } = this.settings;
    let { From: from, To: to } = this.dateRange;
    if (missing === MissingEnd.From) from = this.savedValue.From ?? defaultRange?.From;
    else to = this.savedValue.To ?? defaultRange?.To;
    if (isInOrder(from, to)) this.setDateRange(new DateRange({ from, to }));
  }
}
