import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SelfEmployedCheckCreateFormComponent } from '../../widgets/check-create-form/check-create-form';
import { SelfEmployedCheckCreateLayoutPageComponent } from '../../widgets/check-create-layout/check-create-layout';

/** A receipt typed by hand. */
@Component({
  imports: [
    IonContent,
    SelfEmployedCheckCreateFormComponent,
    SelfEmployedCheckCreateLayoutPageComponent,
  ],
  template: `
    <self-employed-check-create-layout tab="manually" />
    <ion-content><self-employed-check-create-form /></ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckManuallyPageComponent {}
