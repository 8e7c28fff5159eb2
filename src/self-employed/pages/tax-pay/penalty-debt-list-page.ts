import { Component, ViewEncapsulation } from '@angular/core';
import { SelfEmployedPaymentDocumentType } from '../../model/payment-document-model';
import { DocumentListPageBase } from './document-list-page-base';
import { DocumentListParts } from './document-list-parts';

/** What is overdue. */
@Component({
  imports: [DocumentListParts],
  templateUrl: './document-list-page.html',
  styleUrl: './document-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedPenaltyDebtListPageComponent extends DocumentListPageBase {
  protected readonly heading = 'Задолженность и пени';
  protected readonly nothingToPay = 'У Вас нет неоплаченных задолженностей и пеней';
  protected readonly types = [
    SelfEmployedPaymentDocumentType.DEBT,
    SelfEmployedPaymentDocumentType.PENALTY,
  ];
  protected readonly showsProgress = false;
}
