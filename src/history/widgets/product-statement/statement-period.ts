import { Component, computed, input, output, signal, ViewEncapsulation } from '@angular/core';
import { DateRange } from '@bank/core/dates/date-range';
import { DateRangePickerScroll } from '@bank/forms/pickers/date/date-range/date-range-picker-scroll';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { ModalLayerComponent } from '@bank/ui-kit/modals/modal-layer';
import { FilterOptionsCss } from '@bank/ui-kit/shared-css/shared-css';
import { StatementFilterModel } from '../../model/statement-filter-model';

/** The period of a statement with its calendar, and what was spent in it or another sum put into the element. */
@Component({
  selector: 'statement-period',
  imports: [
    BalanceFormatDirective,
    CurrencySignDirective,
    DateRangePickerScroll,
    FilterOptionsCss,
    ModalLayerComponent,
    SvgComponent,
  ],
  templateUrl: './statement-period.html',
  styleUrl: './statement-period.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StatementPeriodComponent {
  readonly filter = input.required<Pick<StatementFilterModel, 'periodControl' | 'dateRangeBar'>>();
  /** The period is not the one that the statement began with. */
  readonly dateChanged = input(false);
  readonly spent = input<Load<number>>();
  readonly currency = input<string>();
  /** The filter has another period now. */
  readonly changed = output();

  protected readonly control = computed(() => this.filter().periodControl);
  protected readonly showCalendar = signal(false);
  /** From the opening until the sheet has faded out; each opening begins with the applied period. */
  protected readonly isCalendarDrawn = signal(false);

  protected open(): void {
    this.isCalendarDrawn.set(true);
    this.showCalendar.set(true);
  }

  protected close(): void {
    this.showCalendar.set(false);
  }

  protected rangeSelected(range: DateRange): void {
    this.control().setValue(range);
    this.changed.emit();
  }

  protected resetToDefault(): void {
    this.control().resetToDefault();
    this.close();
    this.changed.emit();
  }
}
