/*
 * Shows the registered income, the cancelled income and the tax of one month, picked by two select
 * fields. The form model holds the chosen month, and the Load turns it into a request: first the
 * client's INN, then the figures, then the view model that the template reads. Two things set the
 * Load going: entering the page, which asks again for the same month, and a real change of the
 * month, which starts anew.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { distinctUntilChanged, map, skip, startWith, switchMap } from 'rxjs';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedIncomeForPeriodModel } from '../../model/income-for-period-model';
import { SelfEmployedIncomePeriodFormModel } from '../../model/income-period-form-model';
import { OwnInn } from '../../own-inn';
import { SelfEmployedService } from '../../self-employed.service';

/** Income and tax of a month that the client chooses. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductSumComponent,
    SelectControl,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Информация о доходе за период" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <div class="self-employed-period">
          <select-control [model]="model.getControl('Month')" [form]="model.Form" />
          <select-control [model]="model.getControl('Year')" [form]="model.Form" />
        </div>
        <tv-load
          class="settings-page__card self-employed-period__figures"
          shape="facts"
          failed="Не удалось загрузить данные о доходе"
          [count]="3"
          [of]="income"
        >
          @if (income.value(); as figures) {
            <dl>
              <div>
                <dt>Сумма зарегистрированного дохода за период</dt>
                <dd>
                  <product-sum [amount]="figures.totalAmount" [currency]="figures.currency" />
                </dd>
              </div>
              <div>
                <dt>Сумма аннулированного дохода за период</dt>
                <dd>
                  <product-sum
                    [amount]="figures.canceledTotalAmount"
                    [currency]="figures.currency"
                  />
                </dd>
              </div>
              <div>
                <dt>Рассчитанный налог за период</dt>
                <dd><product-sum [amount]="figures.tax" [currency]="figures.currency" /></dd>
              </div>
            </dl>
          }
        </tv-load>
      </div>
    </ion-content>
  `,
  styles: `
    .self-employed-period {
      display: grid;
      grid-template-columns: 3fr 2fr;
      gap: var(--gap-3);

      &__figures {
        padding: var(--gap-4);
      }

      &__figures dl {
        display: grid;
        gap: var(--gap-4);
        margin: 0;
      }

      &__figures dt {
        color: var(--text-soft);
        font: var(--type-body);
      }

      &__figures dd {
        margin: 2px 0 0;
        color: var(--title);
        font: var(--type-amount);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeInformationPageComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _inn = inject(OwnInn);
  protected readonly model = new SelfEmployedIncomePeriodFormModel();

  /**
   * The function reads the form at the moment a load starts, so one Load serves whatever month is
   * chosen by then.
   */
  protected readonly income = new Load(() => {
    // Both forms of the month are taken together before the requests. A choice made while they run
    // therefore cannot put the date of one month on the figures of another.
    const [month, date] = [this.model.toDto(), this.model.getDate()];
    // The INN has to come first, as the request for the figures needs it; without it none is sent.
    return this._inn.read().pipe(
      switchMap((inn) => this._service.getIncomeForPeriod(inn, month)),
      map((record) => new SelfEmployedIncomeForPeriodModel(record, date)),
    );
  });

  constructor() {
    // distinctUntilChanged compares with ===, so it is the DTO of the month that decides, not the
    // event. With March at the start, startWith gives March, which skip(1) drops; the fields
    // announcing March add nothing, and choosing April is the first thing to load. Were skip put
    // before distinctUntilChanged, the announced March would get through and cause a second load.
    this.model
      .formValueChanges()
      .pipe(
        // When they are drawn, the fields announce the month that they begin with, too.
        startWith(null),
        map(() => this.model.toDto()),
        distinctUntilChanged(),
        skip(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.updateIncome());
  }

  /** Found again behind a tab, it counts the receipts made or cancelled meanwhile. */
  ionViewWillEnter(): void {
    // Also the first load of the page, since the constructor only listens for changes.
    this.income.load();
  }

  /**
   * A changed month uses loadAnew and not load, because the figures on display belong to the month
   * before it.
   */
  protected updateIncome(): void {
    this.income.loadAnew();
  }
}
