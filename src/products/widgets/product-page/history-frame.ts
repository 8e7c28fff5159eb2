import { Component, output, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The header and the ground of a product's history. What is marked `header-action` goes into the header. */
@Component({
  selector: 'product-history-frame',
  imports: [IonContent, NewHeaderComponent, SvgComponent],
  template: `
    <new-header label="История операций">
      <button
        type="button"
        class="header-button"
        aria-label="Скачать выписку"
        (click)="download.emit()"
      >
        <tv-svg iconPath="sprite.svg#download" />
      </button>
      <ng-content select="[header-action]" />
    </new-header>
    <ion-content><ng-content /></ion-content>
  `,
  styles: `
    product-history-frame {
      display: contents;

      > ion-content > *,
      > ion-content > * > tv-load {
        display: flex;
        flex: 1;
        flex-direction: column;
        min-height: 100%;
      }

      > ion-content > * > tv-load > tv-load-placeholder {
        padding-inline: var(--gutter);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class HistoryFrameComponent {
  readonly download = output();
}
