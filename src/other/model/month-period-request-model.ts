/** One calendar month. */
export class MonthPeriodRequestModel {
  /** 0 for January. */
  month = 0;
  year = 0;
}
