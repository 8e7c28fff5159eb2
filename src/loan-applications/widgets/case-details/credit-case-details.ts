/*
 * Turns a case into the short list of facts that the external template lays out beside the sum,
 * the hints and the programme's parameters. Both inputs are signals, so a new case recomputes the
 * list, while a new sumFormat leaves it alone.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditCaseModel } from '../../model/credit-case-model';
import { CreditProgramParamsComponent } from '../program-params/credit-program-params';

/**
 * Keyed by a fact's title. A title that is not listed here gets the 'info' icon in facts, so a new
 * kind of fact still shows with an icon.
 */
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

  /**
   * Copies each fact before adding the icon, so the model's own items stay unchanged. A case
   * without items gives an empty list.
   */
  protected readonly facts = computed(() =>
    (this.creditCase().CreditProgramInfo.items ?? [])
      .filter(({ show }) => show)
      .map((fact) => ({ ...fact, icon: icons[fact.title] ?? 'info' })),
  );
}
