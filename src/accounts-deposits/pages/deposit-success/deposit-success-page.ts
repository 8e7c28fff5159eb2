import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { DepositCreateSuccessComponent } from './deposit-create-success';

/** The result of an opening under an address of its own. */
@Component({
  imports: [DepositCreateSuccessComponent, IonContent, PageContentComponent],
  template: `
    <ion-content class="white-page">
      <tv-page-content full-height data-with-equal-paddings
        ><deposit-create-success
      /></tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositSuccessPageComponent {}
