/*
 * Puts the back arrow and the title into the toolkit's page header. It sets none of the arrow's
 * inputs, so the default picture is shown and a tap goes back through the navigation service.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { IonHeader } from '@ionic/angular/ion-header';
import { BackButtonNavigationComponent } from './back-button-navigation';

/** A plain page header: the back arrow and a title. */
@Component({
  selector: 'lyv-header',
  imports: [IonHeader, BackButtonNavigationComponent],
  template: `
    <ion-header>
      <div class="lyv-header">
        <lyv-back-button-navigation class="lyv-header__back-button" />
        <h1 class="lyv-header__title">{{ title() }}</h1>
      </div>
    </ion-header>
  `,
  styleUrl: './header.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HeaderComponent {
  readonly title = input<string>();
}
