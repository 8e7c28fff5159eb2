/*
 * Renders the sign, the amount and the currency of a statement record as one run of text; the
 * closing tags are broken across lines so that no space gets between the parts.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { CurrencySignDirective } from '@bank/ui-kit/amounts/currency-sign.directive';
import { StatementRecord } from '../model/statement-record';

/** An operation's amount between its direction and its currency; money that comes in is green. */
@Component({
  selector: 'operation-amount',
  imports: [BalanceFormatDirective, CurrencySignDirective],
  template: `{{ of().Sign }}<span [balanceFormat]="of().Amount"></span
    ><span [currencySign]="of().Currency"></span>`,
  styleUrl: './operation-marks.scss',
  host: { class: 'operation-amount', '[class.is-income]': 'of().Sign.includes("+")' },
  encapsulation: ViewEncapsulation.None,
})
export class OperationAmountComponent {
  /**
   * Colour and printed direction both come from `Sign`, not from whether `Amount` is negative.
   */
  readonly of = input.required<Pick<StatementRecord, 'Sign' | 'Amount' | 'Currency'>>();
}
