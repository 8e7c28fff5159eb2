import { Component, inject, ViewEncapsulation } from '@angular/core';
import { map, of, switchMap } from 'rxjs';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { AlertProductComponent } from '@bank/ui-kit/alerts/alert-product';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { SelfEmployedAccrualsAndDebtsModel } from '../../model/accruals-and-debts-model';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { SelfEmployedTaxPayService } from '../../tax-pay.service';

/** The tax that is due next, and a warning of what is overdue. */
@Component({
  selector: 'self-employed-accruals-and-debts',
  imports: [AlertProductComponent, LoadFailureComponent, ProductSumComponent],
  template: `
    @if (accruals.hasFailed) {
      <tv-load-failure text="Не удалось узнать о налогах" (retry)="accruals.load()" />
    } @else if (accruals.value(); as model) {
      @if (model.accrualsAndDebtsDate) {
        <alert-product withIcon [disabledParts]="['Aside']">
          <div class="self-employed-accruals__text">
            <p>Ближайший платеж по налогу до {{ model.accrualsAndDebtsDate }}</p>
            <p class="self-employed-accruals__sum">
              <product-sum
                [amount]="model.accrualsAndDebtsAmount"
                [currency]="model.accrualsAndDebtsCurrency"
              />
            </p>
            @if (model.taxInProgress) {
              <span class="status-badge status-badge_progress">Платеж в обработке</span>
            } @else {
              <button type="button" class="self-employed-accruals__pay" (click)="goToTaxPay()">
                Оплатить налог
              </button>
            }
          </div>
        </alert-product>
      }
      @if (model.debtPenalty) {
        <alert-product type="error" withIcon [disabledParts]="['Aside']">
          <div class="self-employed-accruals__text">
            <p>У Вас есть просроченная задолженность</p>
            @if (model.debtInProgress) {
              <span class="status-badge status-badge_progress">Платеж в обработке</span>
            }
          </div>
        </alert-product>
      }
    }
  `,
  styles: `
    self-employed-accruals-and-debts {
      display: grid;
      gap: var(--gap-3);

      &:empty {
        display: none;
      }
    }

    .self-employed-accruals {
      &__text {
        flex: 1;
        min-width: 0;

        p {
          margin: 0;
        }

        .status-badge {
          margin-top: var(--gap-1);
        }
      }

      &__sum {
        color: var(--title);
        font: var(--type-amount);
      }

      &__pay {
        margin-bottom: -12px;
        padding: 10px 0 12px;
        border: 0;
        background: none;
        color: var(--accent-strong);
        font: var(--type-body-strong);
        cursor: pointer;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedAccrualsAndDebtsComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _payments = inject(SelfEmployedTaxPayService);
  private readonly _navigation = inject(SectionNavigation);

  protected readonly accruals = new Load(() =>
    this._service.getuserbankStatus().pipe(
      // A client without a status has nothing to ask about.
      switchMap((status) =>
        status?.inn ? this._service.getAccrualsAndDebts(status.inn) : of(null),
      ),
      map((record) => new SelfEmployedAccrualsAndDebtsModel(this._payments.withPayments(record))),
    ),
  );

  constructor() {
    this.accruals.load();
  }

  goToTaxPay(): void {
    this._navigation.open(`${SectionMain}/tax-pay/tax-list`);
  }
}
