/*
 * Lays out two entries, a link to the change of login and password and the biometrics item, and
 * has the latter set itself up anew when the page is entered. The styles are unscoped because of
 * `ViewEncapsulation.None`, so their `.auth-methods__list` prefix is what keeps them to this list.
 */
import { Component, viewChild, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { BiometricsItemComponent } from '../../widgets/biometrics-item/biometrics-item';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

/** The ways into the application. No menu lists it: a change of the PIN ends here. */
@Component({
  selector: 'auth-methods',
  imports: [
    BiometricsItemComponent,
    IonContent,
    NavItemComponent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Вход в приложение" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <div class="settings-page__card auth-methods__list">
          <nav-item
            label="Изменить логин и пароль"
            mainIcon="login-and-password"
            arrowIcon="arrow_right"
            routerLink="/cabinet/settings/auth-methods/login-and-password"
          />
          <biometrics-item
            mainIcon="biometric"
            hint="При использовании биометрических данных подтверждение будет запрошено при следующем входе."
          />
        </div>
      </div>
    </ion-content>
  `,
  styles: `
    .auth-methods__list {
      > nav-item::after {
        display: none;
      }

      tv-icon {
        color: var(--accent-strong);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AuthMethodsComponent {
  /**
   * Undefined until the template has been rendered, hence the optional call below.
   */
  private readonly _biometrics = viewChild(BiometricsItemComponent);

  /**
   * Ionic calls this on each entry, also when it brings back a page it has kept alive, where
   * `ngOnInit` would not run again.
   */
  ionViewWillEnter(): void {
    this._biometrics()?.initialize();
  }
}
