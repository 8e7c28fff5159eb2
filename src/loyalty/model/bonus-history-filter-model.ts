/*
 * Holds the filter of a bonus history as a form with two controls, a period and a kind of
 * movement, and turns their values into a query. The constructor builds the controls first and
 * then wraps each in an item for the filter bar. The getters find the controls again by the names
 * given to them in `getControls`, so a name has to be changed in both places.
 */
import { formatIsoDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { FilterBarItemModel } from '@bank/history/model/filter-bar-item-model';
import type { BonusHistoryQuery } from '../cashback-loyalty.service';
import { BonusFlow } from './bonus-history-entry-model';

const { month, quarter, half_year, year } = DateRangePresetName;

/** The period and the kind of a history of bonuses; at first two months and all kinds. */
export class BonusHistoryFilterModel extends FormModel<BonusHistoryQuery> {
  /**
   * Field initializers run after `super()` returns and before the rest of the constructor, so this
   * list and `DateRange` are ready when `initialize()` is called. `getControls` reads both and
   * would find them undefined during `super()`.
   */
  readonly BonusTypes = [
    new SelectItemModel(BonusFlow.ALL, 'Все'),
    new SelectItemModel(BonusFlow.INCOME, 'Пополнение'),
    new SelectItemModel(BonusFlow.CONVERT, 'Перевод'),
    new SelectItemModel(BonusFlow.BURN, 'Списание'),
  ];
  /** The period that the control starts with, and goes back to. */
  readonly DateRange = DateRange.getLastCountMonths(2);
  readonly filterBarItems: FilterBarItemModel[];

  constructor() {
    super();
    this.initialize();
    this.filterBarItems = this.Controls.map((control) => new FilterBarItemModel(control));
  }

  get periodControl(): DateRangeControlModel {
    return this.ControlsMap.get('DateRange') as DateRangeControlModel;
  }

  get dateRangeBar(): FilterBarItemModel | undefined {
    // Found by identity, since the bar items are made from the same control objects.
    return this.filterBarItems.find(({ Control }) => Control === this.periodControl);
  }

  /** A period has been chosen, be it of the same days. */
  get IsSelectedDate(): boolean {
    // Compares objects, not days: a new range of the same two months counts as chosen, and only
    // the very object in `DateRange` does not.
    return this.periodControl.CurrentValue !== this.DateRange;
  }

  get bonusType(): BonusFlow {
    return this.ControlsMap.get('BonusType')?.CurrentValue as BonusFlow;
  }

  override toModel(): BonusHistoryQuery {
    // An emptied period falls back to the initial one, so the query has a range in either case.
    const { From, To } = this.periodControl.CurrentValue ?? this.DateRange;
    return {
      dateRange: { from: formatIsoDate(From), to: formatIsoDate(To) },
      bonusFlowType: this.bonusType,
    };
  }

  protected override getControls(): ControlModel[] {
    // The latest day allowed is fixed when the controls are built and does not move on while the
    // form stays open.
    const period = new DateRangeControlModel('DateRange', this.DateRange, {
      label: 'Период',
      format: 'DD.MM.YY',
      maxDate: new Date(),
    });
    period.setRanges([month, quarter, half_year, year]);
    return [
      period,
      new SelectControlModel('BonusType', BonusFlow.ALL, this.BonusTypes, {
        label: 'Движение средств',
      }),
    ];
  }
}
