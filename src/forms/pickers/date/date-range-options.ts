import { DateRange } from '@bank/core/dates/date-range';
import { parseTypedDate } from '@bank/core/dates/read-date';
import { ControlModelOptions } from '../../model/control-model-options';
import { DateRangePreset, DateRangePresetName, presetsNamed } from './date-range-presets';

export interface DateRangeOptions extends ControlModelOptions {
  /** How dates are shown and typed: "DD.MM.YY" or "DD.MM.YYYY". */
  format?: string;
  /** The first day that can be chosen; a text is read in the format. */
  minDate?: Date | string;
  maxDate?: Date | string;
  /** Gives a typed period the end that it lacks. */
  defaultRange?: DateRange | null;
  preDefinedRanges?: readonly DateRangePreset[];
  /** A complete period is applied at once, without a button. */
  autoApply?: boolean;
  /** The picker stands in the page instead of behind a field. */
  alwaysShow?: boolean;
  /** Whether presets are offered. */
  showRanges?: boolean;
  /** False leaves the presets as the only way to choose. */
  allowInput?: boolean;
}

export const DateRangeDefaults = {
  format: 'DD.MM.YYYY',
  autoApply: false,
  showRanges: true,
  inputType: 'text',
  preDefinedRanges: presetsNamed([
    DateRangePresetName.week,
    DateRangePresetName.month,
    DateRangePresetName.quarter,
  ]),
} satisfies DateRangeOptions;

/** The day of a `minDate` or `maxDate`. */
export function readLimit(limit?: Date | string, format?: string): Date | undefined {
  if (typeof limit !== 'string') return limit;
  return parseTypedDate(limit, format || DateRangeDefaults.format) ?? undefined;
}
