import { Component, ViewEncapsulation } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/** The frame of the signed-in area. */
@Component({
  imports: [IonRouterOutlet],
  template: `<ion-router-outlet />`,
  encapsulation: ViewEncapsulation.None,
})
export class CabinetLayoutPageComponent {}
