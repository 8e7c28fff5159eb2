/*
 * Turns the bank's loan records into view models and splits them by the client's filter into
 * passing and failing ones. A new direction or a reset in the filter form runs filterAll, which
 * starts over and hands fresh bounds back to the form; a change of one range runs filterPrograms
 * on the chosen direction alone. The view models keep their verdicts between calls, so the ranges
 * add up without being tested again. After unsubscribeAll the form no longer drives the lists.
 */
import { merge, Subscription } from 'rxjs';
import { termTextFromMonths } from '@bank/core/dates/terms';
import { tracked } from '@bank/core/reactive/tracked';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { CreditProgramModel } from '@bank/loans/model/credit-program-model';
import {
  CreditProgramFilter,
  CreditProgramFilterFormModel,
  ProgramBounds,
  ProgramFilterItems,
  RangeField,
} from './credit-program-filter-form-model';
import { CreditProgramViewModel } from './credit-program-view-model';

const amountFields: readonly RangeField[] = ['MinSum', 'MaxSum'];
const termFields: readonly RangeField[] = ['MinTerm', 'MaxTerm'];

/**
 * A programme passes when its own range lies inside the wanted one, not when the two merely
 * overlap: with a maxSum of 500,000 a loan of up to 3,000,000 fails. An undefined bound becomes 0
 * or Infinity and so rules nothing out.
 */
const passes: Record<
  RangeField,
  (program: CreditProgramViewModel, wanted: CreditProgramFilter) => boolean
> = {
  MinSum: ({ minSumValue }, { minSum = 0 }) => minSumValue >= minSum,
  MaxSum: ({ maxSumValue }, { maxSum = Infinity }) => maxSumValue <= maxSum,
  MinTerm: ({ minTermValue }, { minTerm = 0 }) => minTermValue >= minTerm,
  MaxTerm: ({ maxTermValue }, { maxTerm = Infinity }) => maxTermValue <= maxTerm,
};

/** The bank's loans, and those that pass the client's filter: of one direction, then within its ranges. */
export class CreditProgramListModel {
  readonly programs: readonly CreditProgramViewModel[];
  readonly filter: CreditProgramFilterFormModel;
  /** Those of the chosen direction. */
  initialItems: readonly CreditProgramViewModel[] = [];
  @tracked accessor itemsActive: readonly CreditProgramViewModel[] = [];
  @tracked accessor itemsInactive: readonly CreditProgramViewModel[] = [];

  private readonly _events: Subscription;
  /**
   * Bounds of the whole direction as filterAll last found them; narrowing leaves them alone, so
   * resetFilterControl can go back to them.
   */
  private _bounds: ProgramBounds = { MinSum: 0, MaxSum: 0, MinTerm: 0, MaxTerm: 0 };

  constructor(records: readonly CreditProgramModel[], defaultTitle?: string) {
    this.programs = CreditProgramViewModel.prepareData(records);
    this.filter = new CreditProgramFilterFormModel(this.getListOfParams(), defaultTitle);
    this._events = merge(this.filter.ChangedDirection, this.filter.resetFilter).subscribe(() =>
      this.filterAll(),
    );
    // Added to the same subscription, so that one unsubscribe ends both.
    this._events.add(this.filter.Changed.subscribe((field) => this.filterPrograms(field)));
    this.filterAll();
    this.filter.initLastValues();
  }

  getListOfParams(): ProgramFilterItems {
    const directions = new Map<string, string>();
    // A repeated id keeps its first place in the list and takes the last title.
    for (const { directionId, directionTitle } of this.programs) {
      if (directionId && directionTitle) directions.set(directionId, directionTitle);
    }
    // Absent terms may arrive as 0 and are dropped, repeats merge, and the comparison is numeric
    // because the default sort would put 12 before 6: [12, 0, 6, 12] gives 6 and 12.
    const terms = (months: number[]) =>
      [...new Set(months.filter((count) => count > 0))]
        .sort((one, other) => one - other)
        .map((count) => new SelectItemModel(count, termTextFromMonths(count, true)));
    return {
      directions: [...directions].map(([id, title]) => new SelectItemModel(id, title)),
      minTerms: terms(this.programs.map(({ minTermValue }) => minTermValue)),
      maxTerms: terms(this.programs.map(({ maxTermValue }) => maxTermValue)),
    };
  }

  /** What the shown programmes allow together; all of them while none is shown. */
  recalculateFilterProps(): ProgramBounds {
    const shown = this.itemsActive.length ? this.itemsActive : this.programs;
    // Math.min of nothing is Infinity, hence the 0 for an empty list.
    const least = (values: number[]) => (values.length ? Math.min(...values) : 0);
    const most = (values: number[]) => Math.max(0, ...values);
    return {
      MinSum: least(shown.map(({ minSumValue }) => minSumValue)),
      MaxSum: most(shown.map(({ maxSumValue }) => maxSumValue)),
      MinTerm: least(shown.map(({ minTermValue }) => minTermValue)),
      MaxTerm: most(shown.map(({ maxTermValue }) => maxTermValue)),
    };
  }

  /** Starts anew with the chosen direction, and writes its bounds into the filter. */
  filterAll(): void {
    const { direction } = this.filter.toModel();
    for (const program of this.programs) {
      // Old verdicts must go, or a range failed earlier would still count in filterPrograms.
      program.filters = {};
      program.isActive = program.directionId === direction;
    }
    this.itemsActive = this.initialItems = this.programs.filter(({ isActive }) => isActive);
    this.itemsInactive = [];
    this._bounds = this.recalculateFilterProps();
    this.filter.updateFilter(this._bounds);
  }

  /** Narrows by one range; those that were applied before still hold. */
  filterPrograms(field: RangeField): void {
    const wanted = this.filter.toModel();
    for (const program of this.initialItems) {
      // Only this range is judged again. A programme with MinSum false stays inactive even if
      // MaxTerm now turns true, since every stored verdict must hold.
      program.filters[field] = passes[field](program, wanted);
      program.isActive = Object.values(program.filters).every(Boolean);
    }
    this.itemsActive = this.initialItems.filter(({ isActive }) => isActive);
    this.itemsInactive = this.initialItems.filter(({ isActive }) => !isActive);
  }

  /** Gives a range the whole width of the direction again. */
  resetFilterControl(kind: 'Amount' | 'Term'): void {
    // The amount starts from 0 instead of the direction's least sum: bounds of 100,000 to
    // 3,000,000 are written as 0 to 3,000,000.
    const bounds = kind === 'Amount' ? { ...this._bounds, MinSum: 0 } : this._bounds;
    const fields = kind === 'Amount' ? amountFields : termFields;
    for (const field of fields) {
      this.filter.setFormValue(field, bounds[field], false);
      this.filter.applyFilter(field);
    }
  }

  unsubscribeAll(): void {
    this._events.unsubscribe();
  }
}
