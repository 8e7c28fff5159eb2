import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** An empty page for trying things out. */
@Component({
  selector: 'sandbox',
  imports: [IonContent],
  template: '<ion-content />',
})
export class SandboxPage {}
