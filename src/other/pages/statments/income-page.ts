/*
 * Orders the income certificate for a year and a date that the client picks. A chip in the
 * carousel changes the filter's year, the select field below sets the date, and the button works
 * only while the filter is valid. The order then goes through the base class, which runs one
 * request at a time and opens the file or explains why there is none.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ChipsSelectorCarousel } from '@bank/forms/controls/chips-selector-carousel/chips-selector-carousel';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { StatmentIncomeFilterModel } from '../../model/statment-income-filter-model';
import { StatmentService } from '../../statment.service';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentPageBase } from './statment-page-base';

const LABEL = 'Для госслужащих';

/** Income, expenses, property and obligations, for a civil servant's declaration. */
@Component({
  imports: [ChipsSelectorCarousel, SelectControl, StatmentFormComponent],
  template: `
    <statment-form
      [label]="label"
      [enabled]="filter.Valid"
      [busy]="subLoad()"
      (create)="getStatment()"
    >
      <tv-chips-selector-carousel
        class="statment-form__chips"
        [carousel]="filter.periods"
        (onChange)="filter.updateYear()"
      />
      <select-control [model]="filter.date" [form]="filter.Form" />
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentIncomePageComponent extends StatmentPageBase {
  private readonly _statments = inject(StatmentService);
  protected readonly label = LABEL;
  protected readonly filter = new StatmentIncomeFilterModel();

  protected getStatment(): void {
    const { year, date } = this.filter;
    // The date may still be empty here; without this check an order without a date could go out.
    if (!date.CurrentValue) return;
    const period = { year, date: date.CurrentValue };
    this.showCertificate(this._statments.getStatmentIncome(period), LABEL);
  }
}
