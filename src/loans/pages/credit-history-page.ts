import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ProductStatementComponent } from '@bank/history/widgets/product-statement/product-statement';
import { HistoryFrameComponent } from '@bank/products/widgets/product-page/history-frame';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditPageBase } from './credit-page-base';

/** The operations of a loan, their filter, and their statement as a file. */
@Component({
  selector: 'credit-history',
  imports: [HistoryFrameComponent, LoadComponent, ProductStatementComponent, SvgComponent],
  template: `
    <product-history-frame (download)="buttonClick.next('pdf')">
      <button
        header-action
        type="button"
        class="header-button"
        aria-label="Фильтр"
        (click)="buttonClick.next('filter')"
      >
        <tv-svg iconPath="sprite.svg#filter" />
      </button>
      <div>
        <tv-load page failed="Не удалось загрузить кредит" empty="Кредит не найден" [of]="load">
          @if (product(); as credit) {
            <product-statement [product]="credit.Model" [eventEmitter]="buttonClick" />
          }
        </tv-load>
      </div>
    </product-history-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditHistoryComponent extends CreditPageBase {
  protected readonly buttonClick = new Subject<string>();
}
