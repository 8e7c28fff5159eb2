import { Component, ViewEncapsulation } from '@angular/core';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { CreditDocumentsComponent } from '../widgets/credit-documents/credit-documents';
import { CreditDetailsFrameComponent } from './credit-details-frame';
import { CreditPageBase } from './credit-page-base';

@Component({
  imports: [CreditDetailsFrameComponent, CreditDocumentsComponent, EmptyStateComponent],
  template: `
    <credit-details-frame label="Документы по кредиту" [of]="load">
      @if (product(); as credit) {
        @if (credit.CreditDetailedInfo?.Documents?.length) {
          <credit-documents [credit]="credit" />
        } @else {
          <tv-empty-state page text="Документов пока нет" />
        }
      }
    </credit-details-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditDocumentsPageComponent extends CreditPageBase {}
