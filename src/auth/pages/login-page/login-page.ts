import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

@Component({
  imports: [IonContent],
  template: `
    <ion-content>
      <h1>Вход</h1>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoginPage {}
