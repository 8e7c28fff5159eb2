/*
 * Says that the service is off and offers the way to the cabinet's start. The button goes there
 * through toCabinet, while a step back is caught by the hook set in the constructor.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { onBack } from '@bank/core/navigation/back-hooks';
import { SectionNavigation } from '../../section-navigation';
import { SelfEmployedStateComponent } from '../../widgets/state-frame/state-frame';

/** The service has ended, and with it the cabinet that lies below this page. */
@Component({
  imports: [IonContent, SelfEmployedStateComponent],
  template: `
    <ion-content class="white-page">
      <self-employed-state
        kind="success"
        heading="Сервис отключён"
        button="На главную"
        (goOn)="navigation.toCabinet()"
      />
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedDisableSuccessPageComponent {
  protected readonly navigation = inject(SectionNavigation);

  constructor() {
    // Registered once, when the page is made; the hook navigates to the other section itself and
    // answers false.
    onBack(() => {
      this.navigation.backTo('/cabinet/other');
      return false;
    });
  }
}
