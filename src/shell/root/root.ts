import { afterNextRender, Component, inject, DOCUMENT } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Layers } from '@bank/core/navigation/layers';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, ModalPlacesComponent],
  template: `
    <ion-app [attr.inert]="layers.top() ? '' : null">
      <ion-router-outlet />
    </ion-app>
    <modal-places />
  `,
})
export class RootComponent {
  /** While something lies over the page, the page takes neither taps nor focus. */
  protected readonly layers = inject(Layers);

  constructor() {
    const document = inject(DOCUMENT);
    afterNextRender(() => document.getElementById('splash')?.remove());
  }
}
