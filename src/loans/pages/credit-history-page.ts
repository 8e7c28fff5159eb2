import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Subject } from 'rxjs';
import { ProductStatementComponent } from '@bank/history/widgets/product-statement/product-statement';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditPageBase } from './credit-page-base';

/** The operations of a loan, their filter, and their statement as a file. */
@Component({
  selector: 'credit-history',
  imports: [IonContent, LoadComponent, NewHeaderComponent, ProductStatementComponent, SvgComponent],
  template: `
    <new-header label="История операций" headerBGColor="lightgrey">
      <button
        type="button"
        class="header-button"
        aria-label="Скачать выписку"
        (click)="buttonClick.next('pdf')"
      >
        <tv-svg iconPath="sprite.svg#download" />
      </button>
      <button
        type="button"
        class="header-button"
        aria-label="Фильтр"
        (click)="buttonClick.next('filter')"
      >
        <tv-svg iconPath="sprite.svg#filter" />
      </button>
    </new-header>
    <ion-content>
      <tv-load page failed="Не удалось загрузить кредит" empty="Кредит не найден" [of]="load">
        @if (product(); as credit) {
          <product-statement [product]="credit.Model" [eventEmitter]="buttonClick" />
        }
      </tv-load>
    </ion-content>
  `,
  styles: `
    credit-history > ion-content > tv-load {
      display: flex;
      flex-direction: column;
      min-height: 100%;

      > tv-load-placeholder {
        padding-inline: var(--gutter);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditHistoryComponent extends CreditPageBase {
  protected readonly buttonClick = new Subject<string>();
}
