import { untracked } from '@angular/core';
import { Subject } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '../../model/control-model';
import { ControlType } from '../../model/control-type';
import { DateRangeDefaults, DateRangeOptions } from './date-range-options';
import { PresetDays, presetsNamed } from './date-range-presets';
import { periodText } from './period-text';

/** The period of a filter, a statement or an inquiry. */
export class DateRangeControlModel extends ControlModel<DateRange | null> {
  declare ControlOptions: DateRangeOptions;
  /** The very object that is kept as `ControlOptions`. */
  readonly Options: DateRangeOptions;
  /** Every value given to `setValue`, also a silent one; none that is written into `Control`. */
  readonly UpdateCalendar = new Subject<DateRange | null>();
  /** The period's title for a filter chip; empty until `setRanges` or `setValue`. */
  @tracked accessor rangeName = '';

  private _followsControl = false;

  constructor(
    name: string,
    readonly defaultValue: DateRange | null,
    options: DateRangeOptions,
  ) {
    super(name, ControlType.DateRange, null, options);
    this.Options = options;
    options.defaultRange ??= defaultValue;
    this.setValidators(this.getValidators(options));
    super.setValue(defaultValue, false, false);
  }

  override setValue(value: DateRange | null | undefined, emit = true, touch = true): void {
    super.setValue(value, emit, touch);
    this.UpdateCalendar.next(value ?? null);
    this._rename();
  }

  /** Offers the presets of these titles. Call it before the field is shown. */
  setRanges(names: readonly string[]): void {
    this.Options.preDefinedRanges = presetsNamed(names);
    this._followsControl = true;
    this._rename();
  }

  resetToDefault(): void {
    this.setValue(this.defaultValue);
  }

  /** The title of the preset that the period equals, otherwise its dates. */
  getRangeName(range: DateRange | null | undefined): string {
    if (!range) return '';
    const { preDefinedRanges, format } = this.Options;
    const preset = preDefinedRanges?.find(
      ({ value: { start, end } }) =>
        start.getTime() === range.From?.getTime() && end.getTime() === range.To?.getTime(),
    );
    return preset?.name ?? periodText(range, format ?? DateRangeDefaults.format, '–');
  }

  protected override onChangeValue(): void {
    if (this._followsControl) this._rename();
  }

  protected override modelFormat(view: DateRange | PresetDays | null): DateRange | null {
    if (!view) return null;
    return view instanceof DateRange ? view : new DateRange({ from: view.start, to: view.end });
  }

  protected override viewFormat(value: DateRange | null | undefined): unknown {
    return value ?? null;
  }

  private _rename(): void {
    this.rangeName = this.getRangeName(untracked(() => this.CurrentValue));
  }
}
