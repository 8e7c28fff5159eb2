/*
 * Draws a fixed page without inputs or state of its own: a header, a picture, a text and one
 * button. A click on the button runs `toMain`, which hands over to Ionic's navigation. The class
 * is the default export because the route that loads it lazily picks `file.default`.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { UiButtonComponent } from '../button/button';
import { NewHeaderComponent } from '../header/new-header';

/** Says honestly that an area is still being built, and leads out of it. */
@Component({
  imports: [IonContent, NewHeaderComponent, UiButtonComponent],
  template: `
    <new-header headerBGColor="lightgrey" />
    <ion-content>
      <div class="unfinished-section">
        <div class="unfinished-section__picture"></div>
        <h1 class="unfinished-section__title">Раздел в разработке</h1>
        <p class="unfinished-section__text">
          Мы уже работаем над ним. Остальные возможности банка доступны как обычно.
        </p>
        <tv-ui-button
          class="unfinished-section__button"
          type="secondary"
          [model]="{ Title: 'На главную' }"
          (onClick)="toMain()"
        />
      </div>
    </ion-content>
  `,
  styleUrl: './unfinished-section-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export default class UnfinishedSectionPage {
  private readonly _navigation = inject(NavController);

  protected toMain(): void {
    // Makes the cabinet the root of the navigation stack, so that going back does not lead here
    // again. The promise is dropped on purpose, as nothing follows the navigation.
    void this._navigation.navigateRoot('/cabinet');
  }
}
