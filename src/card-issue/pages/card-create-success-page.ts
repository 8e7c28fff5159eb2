import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { CardCreatedComponent } from '../widgets/card-created';

/** The end of an order that is opened by its address only. */
@Component({
  imports: [CardCreatedComponent, IonContent, PageContentComponent],
  template: `
    <ion-content class="white-page">
      <tv-page-content full-height data-with-equal-paddings><card-created /></tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateSuccessPageComponent {}
