/*
 * Holds the period logic shared by concrete period controls, with the model's control as the
 * single store of the period. Texts are derived from that value at every read, so nothing here has
 * to be refreshed when it changes. Presets and the phone's calendar both write through the same
 * setter, one replacing the whole period and the other a single end.
 */
import { DestroyRef, Directive, inject } from '@angular/core';
import { addMonths } from '@bank/core/dates/calendar';
import { formatDate, toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { LayerHeight, Layers } from '@bank/core/navigation/layers';
import { DateDialog } from '@bank/device/date-dialog';
import { ControlComponentBase } from '../../../registry/control-component-base';
import { DateRangeControlModel } from '../date-range-control-model';
import { readLimit } from '../date-range-options';
import { DateRangePreset, DateRangePresetName, presetOf } from '../date-range-presets';

/** What a period control offers the screens that hold it: the period and its texts. */
@Directive()
export abstract class DateRangePickerControlBase extends ControlComponentBase<DateRangeControlModel> {
  readonly DefaultRanges: readonly DateRangePreset[] = [
    presetOf(DateRangePresetName.two_days),
    presetOf(DateRangePresetName.week),
    presetOf(DateRangePresetName.month, 'Месяц'),
    presetOf(DateRangePresetName.quarter, 'Квартал'),
  ];

  private readonly _dateDialog = inject(DateDialog);
  private readonly _layers = inject(Layers);
  private readonly _destroyRef = inject(DestroyRef);

  get Data(): DateRange | null {
    return this.model()?.CurrentValue ?? null;
  }

  /** Goes straight into the reactive control, so the model's `UpdateCalendar` stays silent. */
  set Data(range: DateRange | null) {
    // A null is ignored, so a period cannot be cleared through this setter.
    if (range) this.model()?.Control.setValue(range);
  }

  get FirstDate(): string {
    return formatDate(this.Data?.From);
  }

  get SecondDate(): string {
    return formatDate(this.Data?.To);
  }

  get TitleDate(): string {
    return this.Data?.toTitleString() ?? '... - ...';
  }

  get TitleDateWithoutAlias(): string {
    return this.Data?.toTitleString(false) ?? '... - ...';
  }

  setPredefinedRange({ value: { start, end } }: DateRangePreset): void {
    this.Data = new DateRange({ from: start, to: end });
  }

  /** Asks for one end of the period, the start or else the end, with the phone's own calendar. */
  async openDatePicker(first: boolean): Promise<void> {
    // Read before the wait: the end that is not asked for keeps the value it had when the dialog
    // opened.
    const range = this.Data;
    const { From, To } = range ?? {};
    const { maxDate, format } = this.model()?.Options ?? {};
    const close = (): boolean => {
      this._dateDialog.close();
      return true;
    };
    const layer = { height: LayerHeight.Dialog, goBack: close };
    // Without this the phone's dialog would outlive a control destroyed while it is open.
    const stopWatching = this._destroyRef.onDestroy(close);
    this._layers.add(layer);
    try {
      const day = await this._dateDialog.open({
        titleText: first ? 'Первая дата' : 'Вторая дата',
        okText: 'Сохранить',
        cancelText: 'Отмена',
        locale: 'ru_RU',
        date: toIsoDateLocal(first ? From : To),
        minDate: toIsoDateLocal(first ? addMonths(new Date(), -36) : From),
        maxDate: toIsoDateLocal(first ? To : readLimit(maxDate, format)),
      });
      // With 1–10 March set, picking 5 March as the first date gives 5–10 March. An empty answer
      // leaves the period alone.
      if (day) this.Data = new DateRange(first ? { from: day, to: To } : { from: From, to: day });
    } catch {
      // Writes the earlier period again; if there was none, the setter skips the null.
      this.Data = range;
    } finally {
      // Runs after a choice, a dismissal or an error alike, so neither the layer nor the destroy
      // callback piles up over repeated openings.
      this._layers.remove(layer);
      stopWatching();
    }
  }
}
