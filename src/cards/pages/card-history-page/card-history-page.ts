import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductStatementComponent } from '@bank/history/widgets/product-statement/product-statement';
import { HistoryFrameComponent } from '@bank/products/widgets/product-page/history-frame';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardPageBase } from '../card-page-base';

/** The operations of a card, and their statement as a file. */
@Component({
  imports: [HistoryFrameComponent, LoadComponent, ProductStatementComponent],
  template: `
    <product-history-frame (download)="buttonClick.next('pdf')">
      <div>
        <tv-load page [failed]="failed" [empty]="notFound" [of]="load">
          @if (product(); as card) {
            <product-statement
              [product]="card"
              [eventEmitter]="buttonClick"
              (toPayment)="toPayment()"
              (toTransfer)="toPayment()"
            />
          }
        </tv-load>
      </div>
    </product-history-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardHistoryPageComponent extends CardPageBase {
  protected readonly buttonClick = new Subject<string>();

  protected toPayment(): void {
    this.toAction(ProductActionType.pay);
  }
}
