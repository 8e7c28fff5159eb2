import { Component, signal, ViewEncapsulation } from '@angular/core';
import { DateRange } from '@bank/core/dates/date-range';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SelfEmployedIncomeFilterModel } from '../../model/income-filter-model';
import { SelfEmployedIncomeRequestModel } from '../../model/income-request-model';

/** Edits its opener's filter in place; after a dismissal the opener puts `previosFilter` back. */
@Component({
  selector: 'self-employed-income-filter-modal',
  imports: [DateRangePickerControl, SearchControl, UiButtonComponent],
  template: `
    @if (filterModel(); as filter) {
      <h2 class="modal__title">Фильтр</h2>
      <search-control [model]="filter.searchControl" />
      <date-range-picker-control [model]="filter.periodControl" />
      <div class="self-employed-filter__buttons">
        <tv-ui-button (onClick)="apply()">Применить</tv-ui-button>
        <tv-ui-button type="link" (onClick)="reset()">Очистить</tv-ui-button>
      </div>
    }
  `,
  styles: `
    .self-employed-filter__buttons {
      margin-top: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeFilterModalComponent extends ModalComponentBase<void> {
  protected readonly filterModel = signal<SelfEmployedIncomeFilterModel | undefined>(undefined);
  /** The filter's values when the modal was opened. */
  previosFilter = new SelfEmployedIncomeRequestModel('');

  override initialize(filterModel: SelfEmployedIncomeFilterModel): void {
    const { dateRange, search, inn } = filterModel.toModel();
    const previous = new SelfEmployedIncomeRequestModel(inn);
    previous.dateRange = new DateRange({ from: dateRange.From, to: dateRange.To });
    previous.search = search;
    this.previosFilter = previous;
    this.filterModel.set(filterModel);
  }

  apply(): void {
    this.submit.next();
  }

  reset(): void {
    this.filterModel()?.resetFilter();
    this.cancel.next(undefined);
  }
}
