/*
 * Arranges a schedule's payments by date, gathers them into calendar years and splits the years
 * into past, current and future. Each year starts folded and keeps its own open state.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { CreditScheduleRowViewModel } from './credit-schedule-models';

/** The payments of one calendar year. */
export class CreditScheduleYearGroup {
  readonly Shedules: CreditScheduleRowViewModel[] = [];
  @tracked accessor ShowShedules = false;

  constructor(readonly Year: number) {}

  ToggleShowShedules(show = !this.ShowShedules): void {
    this.ShowShedules = show;
  }
}

export interface CreditScheduleGroup {
  Items: CreditScheduleYearGroup[];
  /** "2027", or "2027-2045". */
  Title: string;
}

/** A schedule by years, split at the current one. */
export class CreditScheduleGroups {
  readonly Past: CreditScheduleGroup;
  readonly Current: CreditScheduleGroup;
  readonly Future: CreditScheduleGroup;

  constructor(rows: readonly CreditScheduleRowViewModel[]) {
    const years: CreditScheduleYearGroup[] = [];
    // Sorts a copy, since `sort` would reorder the caller's array. A missing date counts as 0 here
    // and is skipped below.
    for (const row of [...rows].sort((one, other) => Number(one.Date) - Number(other.Date))) {
      if (!row.Date) continue;
      const year = row.Date.getFullYear();
      // Comparing with the last year alone is enough because the rows are sorted.
      if (years.at(-1)?.Year !== year) years.push(new CreditScheduleYearGroup(year));
      years.at(-1)?.Shedules.push(row);
    }
    const now = new Date().getFullYear();
    this.Past = groupOf(years.filter(({ Year }) => Year < now));
    this.Current = groupOf(years.filter(({ Year }) => Year === now));
    this.Future = groupOf(years.filter(({ Year }) => Year > now));
  }
}

function groupOf(Items: CreditScheduleYearGroup[]): CreditScheduleGroup {
  // The set merges equal ends: 2025 and 2025 give "2025". An empty group holds just undefined,
  // which `join` writes as an empty string.
  const ends = new Set([Items.at(0)?.Year, Items.at(-1)?.Year]);
  return { Items, Title: [...ends].join('-') };
}
