/*
 * Builds loan programs from raw records and lists them beside a button that opens their filter.
 * Each row of the table becomes a record, then a program, and the programs feed a list model. The
 * template reads itemsActive from that model, and the modal is given the same model's filter,
 * while the modal's own answer is not used here.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { CreditProgramListModel } from '@bank/loan-applications/model/credit-program-list-model';
import { CreditCreateFilterModalComponent } from '@bank/loan-applications/widgets/program-filter/credit-create-filter-modal';
import { CreditProgramRecord, toCreditProgram } from '@bank/loans/model/credit-program-model';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/**
 * The four numbers in a row are the least and greatest sum, then the shortest and longest term.
 * Two rows share direction 11 and one has 12, so the filter has two directions to tell apart.
 */
const programs = (
  [
    ['11', 'Потребительские кредиты', 'Кредит наличными', 50_000, 3_000_000, 12, 60],
    ['11', 'Потребительские кредиты', 'Рефинансирование', 100_000, 5_000_000, 12, 84],
    ['12', 'Деньги на авто', 'Новый автомобиль', 200_000, 5_000_000, 12, 84],
  ] as const
).flatMap(([DIRECTIONID, DIRECTIONTITLE, PROGRAMTITLE, least, most, shortest, longest]) => {
  const record: CreditProgramRecord = {
    DIRECTIONID,
    DIRECTIONTITLE,
    PROGRAMTITLE,
    MIN_SUM: { VALUE: { VALUE: least, CURRENCY: 810 } },
    MAX_SUM: { VALUE: { VALUE: most, CURRENCY: 810 } },
    MIN_TERM: { VALUE: shortest },
    MAX_TERM: { VALUE: longest },
  };
  // A row for which the conversion gives null or undefined is dropped, because flatMap adds
  // nothing for an empty array; a converted row adds one program.
  return toCreditProgram(record) ?? [];
});

/** The filter of the bank's loans, which the list of the cabinet does without. */
@Component({
  imports: [ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Кредиты">
      <div>
        <tv-ui-button type="secondary" (onClick)="showFilter()">Фильтр кредитов</tv-ui-button>
        @for (program of list.itemsActive; track program) {
          <p>{{ program.programTitle }}</p>
        }
      </div>
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoansShowcasePage {
  private readonly _modals = inject(ModalService);
  protected readonly list = new CreditProgramListModel(programs);

  constructor() {
    // The list model has subscriptions of its own, so they are ended together with the page.
    inject(DestroyRef).onDestroy(() => this.list.unsubscribeAll());
  }

  protected showFilter(): void {
    askInModal(this._modals, CreditCreateFilterModalComponent, [this.list.filter], {}).subscribe();
  }
}
