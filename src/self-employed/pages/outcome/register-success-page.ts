/*
 * Confirms the registration and, on the button, moves to the main page of the section.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedStateComponent } from '../../widgets/state-frame/state-frame';

/** The registration is done; the way into the cabinet asks for the status once more. */
@Component({
  imports: [IonContent, SelfEmployedStateComponent],
  template: `
    <ion-content class="white-page">
      <self-employed-state
        kind="success"
        heading="Успешная регистрация"
        button="Приступить к работе"
        (goOn)="toWork()"
      />
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegisterSuccessPageComponent {
  private readonly _navigation = inject(SectionNavigation);

  protected toWork(): void {
    // Uses replace, as the waiting page does on its way here, instead of the open with which the
    // greeting page leads into the registration.
    this._navigation.replace(SectionMain);
  }
}
