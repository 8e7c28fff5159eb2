/*
 * Gathers the numbers of a loan programme into captioned facts, each with one or two bounds, and
 * drops the facts that have none. The computed list reads the programme's values and hints, and
 * rangeOf decides for the rate, the term and the sum whether they show as a range, as one end or
 * as a single value. The external template then draws the bounds.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';
import { CreditProgramParamsComponent } from '../program-params/credit-program-params';
import { CreditDetailsCss } from '../shared-css/credit-css';

/** One end of a range, or the only value of one without a range. */
interface Bound {
  /**
   * Left out when the bound stands for a single value.
   */
  prefix?: string;
  text?: string;
  /**
   * A bound carries either text or a sum with its currency: rates and terms are written out here,
   * while sums stay numbers.
   */
  sum?: number;
  currency?: string;
  hint?: string;
}

interface Fact {
  kind: 'rate' | 'duration' | 'sum';
  caption: string;
  bounds: Bound[];
}

/** What the bank says of a loan on offer. */
@Component({
  selector: 'credit-program-details',
  imports: [CreditDetailsCss, CreditProgramParamsComponent, HintComponent, ProductSumComponent],
  templateUrl: './credit-program-details.html',
  styles: 'credit-program-details { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class CreditProgramDetailsComponent {
  readonly creditProgram = input.required<CreditProgramViewModel>();

  protected readonly facts = computed(() => {
    const program = this.creditProgram();
    const { record } = program;
    const percent = (value: number): string => `${value}%`;
    // Does not go through rangeOf: one known end is enough to show both. With a minimum of 0 and a
    // maximum of 20 it gives "от 0%" and "до 20%", and two equal ends are still written twice.
    const fullCost: Bound[] =
      program.minPskValue || program.maxPskValue
        ? [
            { prefix: 'от', text: percent(program.minPskValue), hint: record.minPskHint },
            { prefix: 'до', text: percent(program.maxPskValue), hint: record.maxPskHint },
          ]
        : [];
    // Each pair of values and its pair of hints run in the same order, least first, because
    // rangeOf matches them by index. The writers use that index too, to pick the formatted term or
    // the currency of the right end.
    const facts: Fact[] = [
      { kind: 'rate', caption: 'Полная стоимость кредита', bounds: fullCost },
      {
        kind: 'rate',
        caption: 'Ставка',
        bounds: rangeOf(
          [program.minRateValue, program.maxRateValue],
          [record.minRateHint, record.maxRateHint],
          (value) => ({ text: percent(value) }),
        ),
      },
      {
        kind: 'duration',
        caption: 'Срок',
        bounds: rangeOf(
          [program.minTermValue, program.maxTermValue],
          [record.minTermHint, record.maxTermHint],
          (_, index) => ({
            text: index ? program.formatedMaxTermValue : program.formatedMinTermValue,
          }),
        ),
      },
      {
        kind: 'sum',
        caption: 'Сумма',
        bounds: rangeOf(
          [program.minSumValue, program.maxSumValue],
          [record.minSumHint, record.maxSumHint],
          (sum, index) => ({
            sum,
            currency: index ? program.maxSumCurrency : program.minSumCurrency,
          }),
        ),
      },
    ];
    // An empty list of bounds means that the programme gives no such value, so the caption goes as
    // well.
    return facts.filter(({ bounds }) => bounds.length);
  });
}

/** "от" and "до", or the value alone where both are the same; 0 counts as missing. */
function rangeOf(
  [least, most]: readonly [number, number],
  hints: readonly (string | undefined)[],
  write: (value: number, index: number) => Bound,
): Bound[] {
  // Equal ends, such as 12 and 12, become one bound without a prefix or a hint. Index 1 makes the
  // writer take the text or the currency of the upper end. The check on most keeps a pair of zeros
  // out of this branch.
  if (most && least === most) return [write(most, 1)];
  // 0 and 500 give only "до" 500, with the hint of the upper end; 0 and 0 give nothing. Index
  // comes from the original pair, so a dropped lower end does not shift the prefix or the hint of
  // the upper one.
  return [least, most].flatMap((value, index) =>
    value ? [{ ...write(value, index), prefix: index ? 'до' : 'от', hint: hints[index] }] : [],
  );
}
