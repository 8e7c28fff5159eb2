/*
 * Gives `AmountDisplay` the amount to write and a look whose separator the caller may choose.
 */
import { Directive, input } from '@angular/core';
import { AmountDisplay, AmountLook } from './amount-display';

/** A loan sum or a fee: 9 876.50, and 9 876 for a whole amount. */
@Directive({ selector: '[numberFormat]' })
export class NumberFormatDirective extends AmountDisplay {
  readonly numberFormat = input<number | string | null>();
  readonly showFractions = input(true);
  readonly showPlusSign = input(false);
  readonly decimalSeparator = input('.');
  protected readonly amount = this.numberFormat;

  /**
   * Zero kopecks are hidden, so 12 stays 12 while 0.5 becomes 0.50. The options are read when an
   * amount is written.
   */
  protected look(): AmountLook {
    return {
      showFractions: this.showFractions(),
      showPlusSign: this.showPlusSign(),
      separator: this.decimalSeparator(),
      hideZeroFraction: true,
    };
  }
}
