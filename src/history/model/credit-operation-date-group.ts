import { groupByDate } from '@bank/core/utils/lists';
import { CreditOperationViewModel } from '@bank/loans/model/credit-operation-models';

/** One day of a loan's operations. */
export class CreditOperationDateGroup {
  constructor(
    readonly Year: string,
    /** In the genitive. */
    readonly Month: string,
    readonly Day: string,
    readonly Operations: readonly CreditOperationViewModel[],
  ) {}

  /** 5 Января 2024; it also tells the groups of a list apart. */
  get Date(): string {
    return `${this.Day} ${this.Month} ${this.Year}`.trim();
  }
}

/** The days of operations that come newest first. */
export function groupOperationsByDate(
  operations: readonly CreditOperationViewModel[],
): CreditOperationDateGroup[] {
  return groupByDate(operations, ({ OpDate }) => OpDate).map(
    ({ yearName, items: { monthName, items: day } }) =>
      new CreditOperationDateGroup(yearName, monthName, day.dayName, day.items),
  );
}
