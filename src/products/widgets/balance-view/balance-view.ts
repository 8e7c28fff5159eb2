import {
  ChangeDetectorRef,
  Component,
  computed,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { amountParts } from '@bank/core/money/amount-text';
import { readAmount } from '@bank/core/money/kopecks';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { NumberFormatDirective } from '@bank/ui-kit/amounts/number-format.directive';
import { BalanceViewService } from '../../balance-view.service';

/**
 * An amount of the client's own money: the figure, a bar while it is unknown, or stars while the
 * client hides amounts. `--balance-length` on it counts the characters, so that a host can fit them.
 */
@Component({
  selector: 'balance-view',
  imports: [BalanceFormatDirective, CurrencySignDirective, NumberFormatDirective],
  template: `
    @if (failed()) {
      <button
        type="button"
        class="balance-view-failed"
        aria-label="Не удалось загрузить. Повторить"
        (click)="retry.emit()"
      >
        Не удалось загрузить
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path d="M19 14a7.300 7.300 0 1 1-.6-5.500M19.300 4.500v4.800h-4.800" />
        </svg>
      </button>
    } @else if (isHiddenBalance() && !alwaysView()) {
      <span
        class="balance-view-text balance-view-text--hidden"
        role="img"
        aria-label="Сумма скрыта"
        >{{ stars() }}</span
      >
    } @else if (isLoading() || figure() === null) {
      <span class="balance-view-loading" role="img" aria-label="Сумма загружается"></span>
    } @else {
      <span class="balance-view-text">
        @if (withKopecks()) {
          <span [balanceFormat]="figure()"></span>
        } @else {
          <span [numberFormat]="figure()" [decimalSeparator]="separator()"></span>
        }
        @if (showCurrency()) {
          <span [currencySign]="curSign()"></span>
        }
      </span>
    }
  `,
  styleUrl: './balance-view.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.--balance-length]': 'length()' },
})
export class BalanceViewComponent {
  /** A number, or a text that holds one. */
  readonly amount = input<number | string | null>();
  readonly curSign = input('810', {
    transform: (code: string | number | null | undefined) => String(code || '810'),
  });
  readonly decimalSeparator = input<'comma' | 'dot'>('comma');
  /** Writes 12 345,00 where others read 12 345. */
  readonly withKopecks = input(false);
  readonly showCurrency = input(true);
  readonly countStars = input(3);
  /** Shows the figure even while amounts are hidden. */
  readonly alwaysView = input(false);
  readonly isLoading = input(false);
  /** The amount could not be had: says so in its place, with a retry. */
  readonly failed = input(false);
  readonly retry = output();

  private readonly _hiding = inject(BalanceViewService);
  protected readonly isHiddenBalance = computed(() => this._hiding.getCurrentShowStatus());
  protected readonly stars = computed(() => '*'.repeat(this.countStars()));
  protected readonly separator = computed(() => (this.decimalSeparator() === 'dot' ? '.' : ','));
  protected readonly figure = computed(() => {
    const amount = this.amount();
    return typeof amount === 'string'
      ? readAmount(amount)
      : Number.isFinite(amount)
        ? (amount ?? null)
        : null;
  });
  /** Absent while hidden: the size of the stars must not tell how large the sum is. */
  protected readonly length = computed(() => {
    const figure = this.figure();
    if (figure === null || (this.isHiddenBalance() && !this.alwaysView())) return null;
    return amountParts(figure).whole.length + ',00 ₽'.length;
  });

  constructor() {
    // A page under the present one is not redrawn by itself, yet a swipe back shows it as it was left.
    const view = inject(ChangeDetectorRef);
    inject(GlobalEventService)
      .listenEvent(GlobalEventType.HideBalance)
      .pipe(takeUntilDestroyed())
      .subscribe(() => view.detectChanges());
  }
}
