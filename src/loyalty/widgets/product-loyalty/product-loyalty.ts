import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { merge } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { Load } from '@bank/ui-kit/load/load';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { LoyaltyAdmissionService } from '../../loyalty-admission.service';
import { bonusText } from '../../model/bonus-text';

/** The way from a product's page to the client's bonuses. */
@Component({
  selector: 'product-loyalty',
  imports: [SpinnerComponent],
  template: `
    <button
      type="button"
      class="product-loyalty"
      [class.product-loyalty_teaser]="!showNewBanner()"
      [disabled]="disabled()"
      (click)="prepareOpen()"
    >
      @if (showNewBanner()) {
        <span class="product-loyalty__sum">
          <span class="product-loyalty__icon"></span>
          @if (bonus.isAwaited) {
            <tv-spinner />
          } @else {
            {{ balance() }}
          }
        </span>
        <span class="product-loyalty__title">Накоплено кешбэка</span>
      } @else {
        <span class="product-loyalty__title">Кешбэк</span>
        <span class="product-loyalty__link">Посмотреть</span>
        <svg class="product-loyalty__picture" viewBox="0 0 72 74" aria-hidden="true">
          <circle cx="46" cy="48" r="28" fill="#fff" opacity=".55" />
          <circle cx="44" cy="46" r="18" fill="#ffc94d" />
          <path
            d="M40.500 56.500V35H47a6.200 6.200 0 0 1 0 12.400H37m0 4.600h11"
            fill="none"
            stroke="#9a5b00"
            stroke-width="2.800"
            stroke-linecap="round"
            stroke-linejoin="round"
          />
        </svg>
      }
    </button>
  `,
  styleUrl: './product-loyalty.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductLoyaltyComponent {
  readonly disabled = input(false, { transform: booleanAttribute });

  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _admission = inject(LoyaltyAdmissionService);
  private readonly _router = inject(Router);

  protected readonly standing = new Load((isRefresh) =>
    this._loyalty.getCashbackClientInfo(isRefresh),
  );
  protected readonly bonus = new Load((isRefresh) => this._loyalty.getBonusInfo(isRefresh));
  protected readonly showNewBanner = computed(
    () => !!this.standing.value()?.IsValidClient && Number(this.bonus.value()?.Balance) > 0,
  );
  protected readonly balance = computed(() => bonusText(this.bonus.value()?.Balance));

  constructor() {
    const events = inject(GlobalEventService);
    this._getInfo(false);
    merge(
      events.listenEvent(GlobalEventType.RefreshAccount),
      events.listenEvent(GlobalEventType.RefreshCashbackBalance),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._getInfo(true));
  }

  /** Until the standing is known, the tap leads on: the programme's page says the same. */
  protected prepareOpen(): void {
    const standing = this.standing.value();
    if (standing && !standing.IsValidClient) {
      this._admission.refuse(standing, 'Сервис не доступен');
      this._getInfo(false);
    } else {
      void this._router.navigateByUrl('/cabinet/loyalty');
    }
  }

  private _getInfo(isRefresh: boolean): void {
    this.standing.load(undefined, isRefresh);
    this.bonus.load(undefined, isRefresh);
  }
}
