import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { formatFigure, formatPercent } from '@bank/core/money/figures';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditCaseModel } from '../../model/credit-case-model';
import { CreditProgramParamsComponent } from '../program-params/credit-program-params';

const icons: Partial<Record<string, string>> = {
  MinTerm: 'duration',
  MaxTerm: 'duration',
  Psk: 'rate',
  MinRate: 'rate',
  MaxRate: 'rate',
  MinSum: 'sum',
  MaxSum: 'sum',
};

/** The programme and the terms of an application, in groups for `credit-details`. */
@Component({
  selector: 'credit-case-details',
  imports: [CreditProgramParamsComponent, HintComponent, ProductSumComponent, SanitizeHtmlPipe],
  templateUrl: './credit-case-details.html',
  styles: 'credit-case-details { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCaseDetailsComponent {
  readonly creditCase = input.required<CreditCaseModel>();
  readonly sumFormat = input<'balance' | 'number'>('number');

  protected readonly formatFigure = formatFigure;
  protected readonly formatPercent = formatPercent;
  protected readonly facts = computed(() =>
    (this.creditCase().CreditProgramInfo.items ?? [])
      .filter(({ show }) => show)
      .map((fact) => ({ ...fact, icon: icons[fact.title] ?? 'info' })),
  );

  /** The approved terms once they are complete, else those that the client has asked for. */
  protected readonly terms = computed(() => {
    const one = this.creditCase();
    const { FormattedCreditDuration: term, CreditSum: sum } = one;
    return term && sum?.VALUE && sum.CURRENCY
      ? { title: 'Одобренный срок кредита', term, sumTitle: 'Одобренная сумма кредита', sum }
      : {
          title: 'Требуемый срок кредита',
          term: one.FormattedCreditDurationReq,
          sumTitle: 'Требуемая сумма кредита',
          sum: one.CreditSumReq,
        };
  });
}
