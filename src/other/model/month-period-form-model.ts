/*
 * Offers one month through two linked selects, a month and a year, and copies the chosen pair into
 * a request. A change of year swaps the list of months, because the current year has fewer to
 * offer than a past one. Both selects report to _follow, which remembers the last value of each
 * and frees the button only when a value differs from it. After disableButton the button therefore
 * stays locked until a new choice or a call of enableButton.
 */
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { MonthPeriodRequestModel } from './month-period-request-model';

const FIRST_YEAR = 2019;

/** The choice of one calendar month that has begun, or has passed. */
export class MonthPeriodFormModel extends FormModel<MonthPeriodRequestModel> {
  /** What the month and the year have last reported. */
  readonly currentValues: [month: number | undefined, year: number | undefined] = [
    undefined,
    undefined,
  ];
  /** The month on show has been asked for; the next choice frees the button. */
  @tracked accessor buttonDisabled: boolean | undefined;

  constructor(
    modelFactory = () => new MonthPeriodRequestModel(),
    readonly containCurrentMonth = false,
  ) {
    super(modelFactory);
    // Has to come after super: containCurrentMonth, which getControls reads, is set only once
    // super has returned.
    this.initialize();
  }

  disableButton(): void {
    this.buttonDisabled = true;
  }

  /** Lets the same month be asked for again: for a host whose request has failed. */
  enableButton(): void {
    this.buttonDisabled = false;
  }

  override updateModel(request: MonthPeriodRequestModel): void {
    request.month = this.getFormValue<number>('Month') ?? 0;
    request.year = this.getFormValue<number>('Year') ?? 0;
  }

  protected override getControls(): ControlModel[] {
    const today = new Date();
    const currentYear = today.getFullYear();
    const currentMonth = today.getMonth();
    // Adding 11 steps one month back without going below zero: March (2) gives 1, and January (0)
    // gives 11.
    const previousMonth = (currentMonth + 11) % 12;
    const isJanuary = currentMonth === 0;
    // In January the current year has no finished month, so it is listed only when the current
    // month may be chosen.
    const lastYear = isJanuary && !this.containCurrentMonth ? currentYear - 1 : currentYear;

    const allMonths = MonthNames.map((name, month) => new SelectItemModel<number>(month, name));
    const begunMonths = allMonths.slice(
      0,
      (this.containCurrentMonth ? currentMonth : previousMonth) + 1,
    );
    const monthsOf = (year: number): SelectItemModel<number>[] =>
      year === currentYear ? begunMonths : allMonths;
    const years = Array.from(
      { length: lastYear - FIRST_YEAR + 1 },
      (_, index) => new SelectItemModel(FIRST_YEAR + index, String(FIRST_YEAR + index)),
    );

    // The month before January lies in the year before, so the form then starts at December of
    // that year, even if January itself is on offer.
    const startYear = isJanuary ? currentYear - 1 : currentYear;
    const month = new SelectControlModel<number>('Month', previousMonth, monthsOf(startYear), {
      label: 'Месяц',
    });
    const year = new SelectControlModel<number>('Year', startYear, years, { label: 'Год' });

    month.ValueChanges.subscribe((value) => this._follow(0, value));
    year.ValueChanges.subscribe((value) => {
      const months = monthsOf(value ?? currentYear);
      month.setItems(months);
      // A month of a past year may not be on offer in the current one: in March, with November
      // chosen, the switch falls back to January.
      if (!months.some(({ Value }) => Value === month.CurrentValue)) {
        month.setValue(months[0].Value, true, false);
      }
      this._follow(1, value);
    });
    return [month, year];
  }

  private _follow(index: 0 | 1, value: number | null): void {
    if (value === this.currentValues[index]) return;
    this.currentValues[index] = value ?? undefined;
    this.enableButton();
  }
}
