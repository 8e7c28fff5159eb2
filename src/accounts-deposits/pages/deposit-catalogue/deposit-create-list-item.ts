import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ProductCreateListItemCss } from '@bank/products/widgets/shared-css/product-create-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { DepositProductModel } from '../../model/deposit-product-model';
import { DepositIncomeComponent } from './deposit-income';

/** One offer; the whole card leads to its opening form. */
@Component({
  selector: 'deposit-create-list-item',
  imports: [
    DepositIncomeComponent,
    ProductCreateListItemCss,
    ProductSumComponent,
    RouterLink,
    SvgComponent,
  ],
  templateUrl: './deposit-create-list-item.html',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'product-create-list__item' },
})
export class DepositCreateListItemComponent {
  readonly model = input.required<DepositProductModel>();
  /** On the selection page the card shows the income of `currentAmount`, and takes that amount along. */
  readonly depositSelection = input(false, { transform: booleanAttribute });
  readonly currentAmount = input<number>();

  protected readonly rates = computed(() => {
    const product = this.model();
    if (!product.Percent) return [];
    const best = `до\u00a0${product.NewMoneyPercent}%`;
    const base = `${product.PercentHistory.length > 1 ? 'до\u00a0' : ''}${product.Percent}%`;
    if (!product.hasOldMoney()) return [base];
    return Number(product.OldMoney) < 0 ? [best, base] : [best];
  });
  protected readonly options = computed(() => [
    { name: 'Пополнение', isOffered: this.model().Replenish },
    { name: 'Снятие', isOffered: this.model().PartialConsumption },
  ]);
}
