/*
 * Shows a bonus as a sign prefix followed by its size without a sign, both computed from the one
 * model passed in. `BonusType` turns on the highlight, and a missing `BonusStatus` beside it adds
 * the clock.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { BonusOperationModel } from '@bank/loyalty/model/bonus-operation-model';
import { BalanceFormatDirective } from '@bank/ui-kit/amounts/balance-format.directive';
import { getBonusSignPrefix } from '../model/bonus-sign';

/** The cashback of an operation; an increased one stands out, with a clock until it is credited. */
@Component({
  selector: 'operation-bonus',
  imports: [BalanceFormatDirective],
  template: `
    <span
      >{{ sign() }}<span [balanceFormat]="amount()" [showFractions]="amount() % 1 > 0"></span
    ></span>
    @if (of().BonusType && !of().BonusStatus) {
      <span class="operation-clock" role="img" aria-label="Ожидает начисления"></span>
    }
  `,
  styleUrl: './operation-marks.scss',
  host: { class: 'operation-bonus', '[class.is-increased]': '!!of().BonusType' },
  encapsulation: ViewEncapsulation.None,
})
export class OperationBonusComponent {
  readonly of = input.required<BonusOperationModel>();

  /**
   * Interpolated text isn't parsed as HTML, so the entity would appear letter by letter; the real
   * non-breaking space takes its place.
   */
  protected readonly sign = computed(() =>
    getBonusSignPrefix(this.of()).replace('&nbsp;', '\u00a0'),
  );
  /**
   * The template's fraction test needs the absolute value: 12.5 % 1 is 0.5 and shows fractions,
   * while -12.5 % 1 is -0.5 and would hide them.
   */
  protected readonly amount = computed(() => Math.abs(this.of().BonusAmount));
}
