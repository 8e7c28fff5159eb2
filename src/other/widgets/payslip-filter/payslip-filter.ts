import { Component, computed, input, output, untracked, ViewEncapsulation } from '@angular/core';
import { endOfMonth } from '@bank/core/dates/calendar';
import { DateRange } from '@bank/core/dates/date-range';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { MonthPeriodFormModel } from '../../model/month-period-form-model';

/**
 * Asks for the month of a document. The host's own content stands between the fields and the button.
 * A host whose request fails calls its model's `enableButton()`, so that the month can be asked for again.
 */
@Component({
  selector: 'payslip-filter',
  imports: [SelectControl, UiButtonComponent],
  template: `
    @let form = shown();
    <div class="payslip-filter__period">
      <select-control disable-margin [model]="form.getControl('Month')" [form]="form.Form" />
      <select-control disable-margin [model]="form.getControl('Year')" [form]="form.Form" />
    </div>
    <ng-content />
    <div class="payslip-filter__footer">
      <tv-ui-button [enabled]="!form.buttonDisabled" (onClick)="create()"
        >Сформировать</tv-ui-button
      >
    </div>
  `,
  styleUrl: './payslip-filter.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PayslipFilterComponent {
  readonly model = input<MonthPeriodFormModel>();
  /** The first to the last moment of the chosen month, at each press of the button. */
  readonly changeDate = output<DateRange>();

  protected readonly shown = computed(
    () => this.model() ?? untracked(() => new MonthPeriodFormModel()),
  );

  create(): void {
    const form = this.shown();
    const { month, year } = form.toModel();
    const from = new Date(year, month, 1);
    form.disableButton();
    this.changeDate.emit(new DateRange({ from, to: endOfMonth(from) }));
  }
}
