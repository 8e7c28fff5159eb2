/** The dates picked in a calendar. */
export class SelectedDatesModel {
  constructor(
    public dates: Date[] = [],
    /** How many dates make the pick complete: 1 for a day, 2 for a period. */
    public countDate = 0,
  ) {}

  static recreateModel(model: SelectedDatesModel): SelectedDatesModel {
    return new SelectedDatesModel(
      model.dates.map((date) => new Date(date)),
      model.countDate,
    );
  }

  isDouble(): boolean {
    return this.countDate === 2;
  }

  /** The dates once all are picked. */
  toResult(): Date[] | null {
    return this.dates.length === this.countDate ? this.dates : null;
  }

  sortDateMoment(): void {
    this.dates = this.dates.toSorted((first, second) => first.getTime() - second.getTime());
  }
}
