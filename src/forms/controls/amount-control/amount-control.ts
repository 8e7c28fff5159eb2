import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { addAmounts } from '@bank/core/money/kopecks';
import { Money } from '@bank/core/money/money';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';
import { AmountBox } from './amount-box';
import { AmountControlBase } from './amount-control-base';
import { AmountField } from './amount-field.directive';
import { amountSign } from './amount-sign';

const quickAmounts = [100, 500, 1000, 5000];

/** The amount of a payment, with buttons that add to it. Content put into it stands beside the field. */
@Component({
  selector: 'amount-control',
  imports: [AmountBox, AmountField, BalanceFormatDirective, ControlField, ControlFrame],
  templateUrl: './amount-control.html',
  styleUrl: './amount-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AmountControl extends AmountControlBase {
  /** "Всю сумму" takes the place of the largest quick amount. */
  readonly isShowAllAmount = input(false, { transform: booleanAttribute });
  /** The currency of the quick amounts: the field's own, unless another is named. */
  readonly curCode = input<string>();

  protected readonly amountSign = amountSign;
  protected readonly items = computed(() => {
    const currency = this.curCode() ?? this.model()?.Currency ?? CoreConstants.BaseCode['RUR'];
    const amounts = this.isShowAllAmount() ? quickAmounts.slice(0, -1) : quickAmounts;
    return amounts.map((amount) => new Money(amount, currency));
  });

  protected setAmount(amount: number): void {
    this.choose(addAmounts(this.model()?.CurrentValue ?? 0, amount));
  }

  protected setMaxAmount(): void {
    this.model()?.Control.markAsDirty();
    this.model()?.setMaxValue();
  }
}
