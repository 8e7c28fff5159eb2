import { DateRange } from '@bank/core/dates/date-range';
import { tracked } from '@bank/core/reactive/tracked';
import { DateRangePreset } from '../date-range-presets';

/** A quick choice of a period picker. */
export class RangePresetItem {
  @tracked accessor Selected = false;

  private constructor(private readonly _preset: DateRangePreset) {}

  static fromOptions(preset: DateRangePreset): RangePresetItem {
    return new RangePresetItem(preset);
  }

  get Title(): string {
    return this._preset.name;
  }

  /** The preset's days as of now. */
  get Value(): DateRange {
    const { start, end } = this._preset.value;
    return new DateRange({ from: start, to: end });
  }
}
