/*
 * Gives `AmountDisplay` the amount to write and a look with a comma that keeps zero kopecks.
 */
import { Directive, input } from '@angular/core';
import { AmountDisplay, AmountLook } from './amount-display';

/** A balance or a payment: 9 876,50, its kopecks always shown. */
@Directive({ selector: '[balanceFormat]' })
export class BalanceFormatDirective extends AmountDisplay {
  readonly balanceFormat = input<number | string | null>();
  readonly showFractions = input(true);
  readonly showPlusSign = input(false);
  protected readonly amount = this.balanceFormat;

  /**
   * The base calls this untracked, so changing only these options rewrites nothing until the
   * amount changes.
   */
  protected look(): AmountLook {
    return {
      showFractions: this.showFractions(),
      showPlusSign: this.showPlusSign(),
      separator: ',',
      hideZeroFraction: false,
    };
  }
}
