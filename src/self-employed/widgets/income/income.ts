/*
 * Shows what the client has earned in the current month, whether automatic payments are connected,
 * and a button that opens a menu about income and taxes. Construction starts two separate loads,
 * one for the income and one for the list of automatic payments, and the template and the menu
 * read what these hold. A choice in the menu closes the sheet, then goes through the table of
 * addresses to the section's navigation.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { map, switchMap } from 'rxjs';
import { formatMonthCompact } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { ActionItem, ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedIncomeForPeriodModel } from '../../model/income-for-period-model';
import { OwnInn } from '../../own-inn';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';

/**
 * The keys are the `Action` values of the menu in `presentMenu`. The type accepts any string as a
 * key, so the compiler does not notice an action without an address: a new menu entry needs one
 * here as well.
 */
const addresses: Record<string, string> = {
  info: `${SectionMain}/income-information`,
  tax: `${SectionMain}/tax-pay/tax-list`,
  penaltyDebt: `${SectionMain}/tax-pay/penalty-debt-list`,
  autoPayment: `${SectionMain}/autopay`,
};

/** What this month has brought, and the ways to everything about its tax. */
@Component({
  selector: 'self-employed-income',
  imports: [LoadComponent, ProductSumComponent, SvgComponent],
  template: `
    <div class="self-employed-income__row">
      <tv-load
        class="self-employed-income__figure"
        shape="text"
        failed="Что-то пошло не так. Попробуйте позже."
        [count]="1"
        [of]="income"
      >
        @if (income.value(); as model) {
          <p class="self-employed-income__title">{{ model.dateTitle }}</p>
          <p class="self-employed-income__sum">
            <product-sum [amount]="model.totalAmount" [currency]="model.currency" />
          </p>
        }
      </tv-load>
      <button
        type="button"
        class="self-employed-income__menu"
        aria-label="Доход и налоги"
        aria-haspopup="dialog"
        (click)="presentMenu()"
      >
        <tv-svg iconPath="sprite.svg#context-menu" without-hover />
      </button>
    </div>
    @if (isAutopaymentsActive()) {
      <p class="self-employed-income__autopay" animate.enter="soft-height-enter">
        <tv-svg iconPath="sprite.svg#product-context-menu-autopay" without-hover />
        Автоплатеж подключен
      </p>
    }
  `,
  styleUrl: './income.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _inn = inject(OwnInn);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);

  /**
   * One `now` serves both the request and the model, so the month asked for and the month shown
   * agree even if the answer comes after midnight: a load begun on 31 January still hands January
   * to both. It is taken inside the function so that each run gets the current date.
   */
  protected readonly income = new Load(() => {
    const now = new Date();
    return this._inn.read().pipe(
      switchMap((inn) => this._service.getIncomeForPeriod(inn, formatMonthCompact(now))),
      map((record) => new SelfEmployedIncomeForPeriodModel(record, now)),
    );
  });
  private readonly _autopayments = new Load(() => this._service.getClientAutopaymentList());
  /**
   * Both loads must have delivered: a list that arrives first shows nothing until the income has a
   * value, and an empty list counts as not connected.
   */
  protected readonly isAutopaymentsActive = computed(
    () => !!this.income.value() && this._autopayments.items().length > 0,
  );

  constructor() {
    this.income.load();
    this._autopayments.load();
  }

  presentMenu(): void {
    // Built at each opening, so the badge on the last entry tells the state of that moment; a list
    // that arrives later does not alter this array.
    const actions: ActionItem[] = [
      {
        Action: 'info',
        Title: 'Информация о доходе',
        Icon: 'product-context-menu-payment',
      },
      { Action: 'tax', Title: 'Налоги', Icon: 'product-context-menu-fine' },
      {
        Action: 'penaltyDebt',
        Title: 'Задолженность и пени',
        Icon: 'product-context-menu-peni',
      },
      {
        Action: 'autoPayment',
        Title: 'Автоплатеж',
        Icon: 'product-context-menu-autopay',
        InnerHtmlAdditionalBlock: this.isAutopaymentsActive()
          ? '<span class="status-badge status-badge_success">Подключено</span>'
          : null,
      },
    ];
    const menu = openModal(
      this._modals,
      ActionsModalComponent,
      [actions, 'Доход и налоги'],
      AsSheet,
    );
    // Where `openModal` yields no menu there is nothing to subscribe to, and the press has no
    // further effect. The sheet is told to close before the navigation starts.
    menu?.content.submit.subscribe((action) => {
      menu.close();
      this.toAction(String(action));
    });
  }

  toAction(action: string): void {
    this._navigation.open(addresses[action]);
  }
}
