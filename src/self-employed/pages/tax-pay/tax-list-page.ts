import { Component, ViewEncapsulation } from '@angular/core';
import { SelfEmployedPaymentDocumentType } from '../../model/payment-document-model';
import { DocumentListPageBase } from './document-list-page-base';
import { DocumentListParts } from './document-list-parts';

/** The taxes to pay. */
@Component({
  imports: [DocumentListParts],
  templateUrl: './document-list-page.html',
  styleUrl: './document-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedTaxListPageComponent extends DocumentListPageBase {
  protected readonly heading = 'Налоги';
  protected readonly nothingToPay = 'У вас нет неоплаченных налогов';
  protected readonly types = [SelfEmployedPaymentDocumentType.TAX];
  protected readonly showsProgress = true;
}
