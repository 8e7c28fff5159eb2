import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { formatSum } from '@bank/core/money/figures';
import { kindOf } from '../../model/partner-payout';

/** A reward in one piece: "до 12 000 ₽" or "7.5%". */
@Component({
  selector: 'partner-payout-value',
  template: '{{ text() }}',
  styles: 'partner-payout-value { white-space: nowrap; }',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerPayoutValueComponent {
  readonly value = input<number | string | null>('');
  /** The offer's payout type. */
  readonly specialSymbol = input<string>();
  /** The reward is the most that can be had. */
  readonly withConst = input(false, { transform: booleanAttribute });

  protected readonly text = computed(() => {
    const type = this.specialSymbol();
    const prefix = this.withConst() ? 'до\u00a0' : '';
    if (!kindOf(type)) return prefix;
    return type?.endsWith('rubles')
      ? `${prefix}${formatSum(this.value())}\u2009₽`
      : `${prefix}${this.value() ?? ''}%`;
  });
}
