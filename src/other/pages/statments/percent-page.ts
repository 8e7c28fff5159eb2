/*
 * Orders a certificate of mortgage interest for one contract and one year. The contracts are
 * loaded once, when the page is created, and the filter with both fields is built from them, so it
 * doesn't exist before they arrive. The year field appears after a contract has been chosen. The
 * finished choice goes to the service, and the base class shows the resulting file.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { StatmentPercentFilterModel } from '../../model/statment-percent-filter-model';
import { StatmentService } from '../../statment.service';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentPageBase } from './statment-page-base';

const LABEL = 'Об уплаченных процентах по ипотечному кредиту';

/** The interest paid on a mortgage in a year, for the tax office. */
@Component({
  imports: [LoadComponent, SelectControl, StatmentFormComponent],
  template: `
    @let filter = load.value();
    <statment-form
      [label]="label"
      [enabled]="!!filter?.Valid"
      [busy]="subLoad()"
      [hasButton]="!!filter"
      (create)="getStatment()"
    >
      <tv-load
        page
        shape="fields"
        failed="Не удалось загрузить кредитные договоры"
        empty="У вас нет ни одного ипотечного кредита"
        [count]="1"
        [of]="load"
      >
        @if (filter) {
          <div class="statment-form__row statment-percent">
            <select-control [model]="filter.contract" [form]="filter.Form" />
            @if (filter.contract.CurrentValue) {
              <select-control [model]="filter.year" [form]="filter.Form" />
            }
          </div>
        }
      </tv-load>
    </statment-form>
  `,
  styles: `
    .statment-percent {
      > :only-child {
        grid-column: 1 / -1;
      }

      // A contract's number and date rarely fit one line beside the year.
      .choice-field__text {
        white-space: normal;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentPercentPageComponent extends StatmentPageBase {
  private readonly _statments = inject(StatmentService);
  protected readonly label = LABEL;
  /**
   * An empty list becomes null instead of a filter without choices. The template then draws
   * neither the fields nor the button.
   */
  protected readonly load = new Load(() =>
    this._statments
      .getCachedPercentContracts()
      .pipe(
        map((contracts) => (contracts.length ? new StatmentPercentFilterModel(contracts) : null)),
      ),
  );

  constructor() {
    super();
    // Must follow `super()`, after which `load` is initialised. Unlike the product pages, this one
    // doesn't load again on each entry.
    this.load.load();
  }

  protected getStatment(): void {
    // The value is missing during loading, after a failure and without contracts; the empty object
    // then leaves both fields undefined, and the next line returns.
    const { contract, year } = this.load.value() ?? {};
    if (!contract?.CurrentValue || !year?.CurrentValue) return;
    const period = { contract: contract.CurrentValue, year: year.CurrentValue };
    this.showCertificate(this._statments.getStatmentPercent(period), LABEL);
  }
}
