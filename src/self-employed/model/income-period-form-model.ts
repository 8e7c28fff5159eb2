/*
 * Lets the client pick a month and a year, beginning with the current ones, and gives the choice
 * back as a date or as a compact string. Both results go through `toModel()`, so they rest on the
 * same conversion in `updateModel()`.
 */
import { formatMonthCompact, MonthNames } from '@bank/core/dates/date-format-utils';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';

/** The regime began in this year. */
export const FirstTaxYear = 2019;

interface Period {
  /** "1" to "12" */
  month: string;
  year: number;
}

/** One month of one year. */
export class SelfEmployedIncomePeriodFormModel extends FormModel<Period> {
  constructor() {
    super(() => ({ month: '', year: 0 }));
    this.initialize();
  }

  /** YYYYMM */
  toDto(): string {
    return formatMonthCompact(this.getDate());
  }

  /**
   * The first day of the month at local midnight; the 1 that `updateModel()` has added to the
   * month is taken off again.
   */
  getDate(): Date {
    const { month, year } = this.toModel();
    return new Date(year, Number(month) - 1, 1);
  }

  override updateModel(period: Period): void {
    // The control counts months from 0 and the model from 1: March is 2 in the list and "3" here.
    period.month = String(Number(this.getFormValue('Month')) + 1);
    period.year = Number(this.getFormValue('Year'));
  }

  protected override getControls(): ControlModel[] {
    const now = new Date();
    const year = now.getFullYear();
    // Both ends are included: in 2026 the length is 2026 - 2019 + 1 = 8, for the years 2019 to
    // 2026.
    const years = Array.from({ length: year - FirstTaxYear + 1 }, (_, past) => FirstTaxYear + past);
    const select = (name: string, label: string, value: number, items: SelectItemModel[]) =>
      new SelectControlModel(name, value, items, { label, showLabel: false, required: true });
    return [
      select(
        'Month',
        'Месяц',
        now.getMonth(),
        MonthNames.map((name, month) => new SelectItemModel(month, name)),
      ),
      select(
        'Year',
        'Год',
        year,
        years.map((each) => new SelectItemModel(each, String(each))),
      ),
    ];
  }
}
