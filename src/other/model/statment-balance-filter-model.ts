/*
 * Offers a product, a year and a month, and turns the choice into a period of days. The choices
 * depend on each other in a chain: a new product renews the years, and setting the year renews the
 * months. Both lists run from the opening of the product to today, and a choice that falls outside
 * is moved to one that exists. The form starts at the previous month.
 */
import { addDays, startOfDay, startOfMonth } from '@bank/core/dates/calendar';
import { formatDate, MonthNames } from '@bank/core/dates/date-format-utils';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { getCreationDate, productControl, requiredField } from './statment-product';

const MOMENT = 'YYYY.MM.DD HH:mm:ss';
/** How many years before this one are offered for a product whose opening date is unknown. */
const YEARS_BEFORE = 2;

const months = MonthNames.map((name, month) => new SelectItemModel<number>(month, name));

/** A product and a month of its life. */
export class StatmentBalanceFilterModel extends FormModel {
  readonly product = productControl();
  readonly month = monthOrYear('Month', 'Месяц');
  readonly year = monthOrYear('Year', 'Год');

  constructor() {
    super();
    this.initialize();
    const previous = startOfMonth(new Date(), -1);
    // The order matters: the months are worked out from the chosen year, so the year is set before
    // they are offered. The subscriptions come last and take over for later changes.
    this._offerYears();
    this.year.setValue(previous.getFullYear(), false, false);
    this._offerMonths();
    this.month.setValue(previous.getMonth(), false, false);
    this.product.ValueChanges.subscribe(() => this._offerYears());
    this.year.ValueChanges.subscribe(() => this._offerMonths());
  }

  /** The month's first and last day or, of the current month, today. */
  get period(): { from: string; till: string } {
    const from = new Date(this.year.CurrentValue ?? 0, this.month.CurrentValue ?? 0, 1);
    const today = startOfDay(new Date());
    // The day before the next month starts is the last of this one, whatever its length: for
    // February 2026 it is the 28th.
    const last = addDays(startOfMonth(from, 1), -1);
    return {
      from: formatDate(from, MOMENT),
      till: formatDate(last > today ? today : last, MOMENT),
    };
  }

  protected override getControls(): ControlModel[] {
    return [this.product, this.month, this.year];
  }

  private get _opened(): Date {
    const { CurrentValue: product } = this.product;
    const longAgo = new Date(new Date().getFullYear() - YEARS_BEFORE, 0, 1);
    // Serves both when no product is chosen and when its opening date is unknown. In 2026 it gives
    // 1 January 2024.
    return (product && getCreationDate(product)) ?? longAgo;
  }

  private _offerYears(): void {
    const first = this._opened.getFullYear();
    const count = new Date().getFullYear() - first + 1;
    const years = Array.from({ length: count }, (_, index) => first + index);
    this.year.setItems(years.map((year) => new SelectItemModel(year, String(year))));
    const chosen = this.year.CurrentValue;
    // Set anew, it also names the months that this product has of it.
    if (chosen !== null) this.year.setValue(Math.max(chosen, first), true, false);
  }

  private _offerMonths(): void {
    const [opened, today] = [this._opened, new Date()];
    const isYear = (date: Date): boolean => date.getFullYear() === this.year.CurrentValue;
    // The opening year starts at the opening month and the current year ends at the present one;
    // if they are the same year, both limits apply. Other years have all twelve months.
    const first = isYear(opened) ? opened.getMonth() : 0;
    const last = isYear(today) ? today.getMonth() : months.length - 1;
    this.month.setItems(months.slice(first, last + 1));
    const chosen = this.month.CurrentValue;
    // A month outside the list goes to the first one offered, also when it was too late: in March,
    // December of last year becomes January of this one.
    if (chosen !== null && (chosen < first || chosen > last))
      this.month.setValue(first, true, false);
  }
}

function monthOrYear(name: string, label: string): SelectControlModel<number> {
  return new SelectControlModel<number>(name, null, [], { ...requiredField, label });
}
