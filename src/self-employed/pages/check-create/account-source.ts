/*
 * Shows one account as a row: title and number come straight from the view model, the balance from
 * a request of its own, started once per row. The template follows that request: the amount is
 * null until a value has come, and after a failure the balance view is left out, while title and
 * number stay in place.
 */
import { Component, computed, inject, input, OnInit, ViewEncapsulation } from '@angular/core';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { ProductCache } from '@bank/products/product-cache';
import { balanceFigure } from '@bank/products/widgets/balance-figure';
import { BalanceViewComponent } from '@bank/products/widgets/balance-view/balance-view';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';

/** An account to choose, with its balance, which comes apart from the list. */
@Component({
  selector: 'self-employed-account-source',
  imports: [BalanceViewComponent, SvgComponent],
  template: `
    <span class="self-employed-source__tile">
      <tv-svg iconPath="sprite.svg#account" without-hover />
    </span>
    <span class="self-employed-source__title">{{ account().Title }}</span>
    @if (!balance.hasFailed) {
      <balance-view
        class="self-employed-source__balance"
        [amount]="amount()"
        [curSign]="account().Currency"
        [withKopecks]="true"
      />
    }
    <span class="self-employed-source__number">{{ account().Number }}</span>
  `,
  host: { class: 'self-employed-source' },
  encapsulation: ViewEncapsulation.None,
})
export class AccountSourceComponent implements OnInit {
  readonly account = input.required<AccountViewModel>();

  private readonly _cache = inject(ProductCache);
  protected readonly balance = new Load(() =>
    this._cache
      .getBalanceInfo(this.account().Number, this.account().Currency)
      .pipe(balanceFigure('AvailableBalance')),
  );
  protected readonly amount = computed(() => this.balance.value() ?? null);

  /**
   * The loader reads the required input account(), which throws until Angular has bound it. So the
   * request starts here and not in the constructor.
   */
  ngOnInit(): void {
    this.balance.load();
  }
}
