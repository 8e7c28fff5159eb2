import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ProductStatementComponent } from '@bank/history/widgets/product-statement/product-statement';
import { HistoryFrameComponent } from '@bank/products/widgets/product-page/history-frame';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { DepositPageBase } from '../deposit-page-base';

@Component({
  selector: 'deposit-history',
  imports: [LoadComponent, ProductStatementComponent],
  template: `
    <tv-load page failed="Не удалось загрузить вклад" empty="Вклад не найден" [of]="load">
      @if (product(); as deposit) {
        <product-statement [product]="deposit" [eventEmitter]="eventEmitter()" />
      }
    </tv-load>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositHistoryComponent extends DepositPageBase {}

/** The operations of a deposit, and their statement as a file. */
@Component({
  selector: 'deposit-history-page',
  imports: [DepositHistoryComponent, HistoryFrameComponent],
  template: `<product-history-frame (download)="buttonClick.next('pdf')"
    ><deposit-history [eventEmitter]="buttonClick"
  /></product-history-frame>`,
  encapsulation: ViewEncapsulation.None,
})
export class DepositHistoryPageComponent {
  protected readonly buttonClick = new Subject<string>();
}
