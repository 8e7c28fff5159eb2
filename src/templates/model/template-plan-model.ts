import { formatIsoWithOffset } from '@bank/core/dates/iso-with-offset';
import { parseDate } from '@bank/core/dates/read-date';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export enum TriggerPeriod {
  year = 'year',
  quarter = 'quarter',
  /** Every two months. */
  half_quarter = 'half_quarter',
  month = 'month',
  /** Every two weeks. */
  half_month = 'half_month',
  week = 'week',
  day = 'day',
  single_operation = 'single_operation',
}

export enum PlanPriority {
  low = 'low',
  middle = 'middle',
  high = 'high',
}

export interface ScheduleRecord {
  Properties?: {
    Period?: TriggerPeriod;
    Priority?: PlanPriority;
    NextExecutionDate?: string;
    NeedNotify?: boolean;
    Postpone?: boolean;
    PartialExecution?: boolean;
    ExecutionTriesCount?: number;
    LeftToExecuteCount?: number;
    ExecutedCount?: number;
    RefinedAmounts?: Rows<{ Properties?: { OperationNo: number | string; Amount: number } }>;
    Warnings?: Rows<{ Pid?: { Id?: string } }>;
  };
}

export const EXECUTION_TRIES = 3;
const EXECUTION_HOUR = 9;

/** The schedule of a transfer or a payment order. */
export class TemplatePlanModel {
  Period?: TriggerPeriod | null;
  Priority?: PlanPriority | null;
  NextExecutionDate?: Date | null;
  NeedNotify?: boolean | null;
  /** A failed execution moves to the next day. */
  Postpone?: boolean | null = true;
  PartialExecution?: boolean | null;
  ExecutionTriesCount?: number = EXECUTION_TRIES;
  /** None for a schedule without an end. */
  LeftToExecuteCount?: number;
  ExecutedCount?: number | null;
  /** The amounts that single executions have in place of the template's, by their numbers. */
  RefinedAmounts: Record<string, number> | null = {};
  Warnings: string[] = [];

  fromDto(record: ScheduleRecord | null | undefined): this {
    const plan = record?.Properties;
    if (!plan) return this;
    // The day as it is written: the same moment may belong to another day where the client is now.
    this.NextExecutionDate = parseDate(plan.NextExecutionDate?.slice(0, 'YYYY-MM-DD'.length));
    this.ExecutionTriesCount = plan.ExecutionTriesCount;
    this.LeftToExecuteCount = plan.LeftToExecuteCount;
    this.ExecutedCount = plan.ExecutedCount;
    this.Period = plan.Period;
    this.Priority = plan.Priority;
    this.Postpone = plan.Postpone;
    this.PartialExecution = plan.PartialExecution;
    this.NeedNotify = plan.NeedNotify;
    for (const { Properties: refined } of rowsOf(plan.RefinedAmounts)) {
      if (refined) (this.RefinedAmounts ??= {})[refined.OperationNo] = refined.Amount;
    }
    this.Warnings = [...new Set([...this.Warnings, ...warningsOf(record)])];
    return this;
  }

  /** As `ScheduleAttributes` of a save. The corrections go out as an object, though they come as a list. */
  toDto() {
    if (this.NextExecutionDate) {
      this.NextExecutionDate = new Date(this.NextExecutionDate);
      this.NextExecutionDate.setHours(EXECUTION_HOUR, 0, 0, 0);
    }
    return {
      Period: this.Period,
      Priority: this.Priority,
      PartialExecution: this.PartialExecution,
      NeedNotify: this.NeedNotify,
      Postpone: this.Postpone,
      ExecutionTriesCount: EXECUTION_TRIES,
      LeftToExecuteCount: this.LeftToExecuteCount,
      RefinedAmounts: this.RefinedAmounts,
      NextExecutionDate: this.NextExecutionDate
        ? formatIsoWithOffset(this.NextExecutionDate)
        : undefined,
    };
  }

  deletePlan(): void {
    this.NextExecutionDate = this.Period = this.Priority = null;
    this.Postpone = this.PartialExecution = this.NeedNotify = null;
    this.RefinedAmounts = this.ExecutedCount = null;
    delete this.ExecutionTriesCount;
    delete this.LeftToExecuteCount;
  }
}

export function warningsOf(schedule: ScheduleRecord | null | undefined): string[] {
  return rowsOf(schedule?.Properties?.Warnings).flatMap(({ Pid }) => Pid?.Id || []);
}
