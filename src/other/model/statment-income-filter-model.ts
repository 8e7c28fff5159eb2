import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { Chip } from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { requiredField } from './statment-product';

const YEARS_AMOUNT = 3;
const MONTH_AMOUNT = 12;

/** The year of a declaration, and the date on which its certificate is to report. */
export class StatmentIncomeFilterModel extends FormModel {
  /** The oldest first. */
  readonly periods: readonly Chip[] = lastYears().map((year, index) => ({
    title: String(year),
    isSelected: index === 0,
  }));
  readonly date = new SelectControlModel<Date>('Date', null, [], {
    ...requiredField,
    label: 'Отчетная дата',
    placeholder: 'Выберите отчетную дату',
  });

  constructor() {
    super();
    this.initialize();
    this.updateYear();
  }

  get year(): number {
    return Number(this.periods.find(({ isSelected }) => isSelected)?.title);
  }

  /** Offers the dates of the chosen year. */
  updateYear(): void {
    this.date.resetValue();
    this.date.setItems(
      reportingDates(this.year).map((date) => new SelectItemModel(date, formatDateDots(date))),
    );
  }

  protected override getControls(): ControlModel[] {
    return [this.date];
  }
}

function lastYears(): number[] {
  const first = new Date().getFullYear() - YEARS_AMOUNT;
  return Array.from({ length: YEARS_AMOUNT }, (_, index) => first + index);
}

/** The last day of the year, and the first days of the next one's months as far as they have come. */
function reportingDates(year: number): Date[] {
  const firstDays = Array.from(
    { length: MONTH_AMOUNT },
    (_, month) => new Date(year + 1, month, 1),
  );
  return [new Date(year, 11, 31), ...firstDays.filter((day) => day <= new Date())];
}
