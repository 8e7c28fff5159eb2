/*
 * Greets the client, says briefly what the tax on professional income is, and leads on to
 * registration. The component sends no request itself: the link to the tax service is worked out
 * once, when the page is made, and the template leaves its paragraph out if there is no address.
 * The only way on within the page is the button, which calls toRegister and hands over to
 * SectionNavigation.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { checkLink } from '@bank/core/links/check-link';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Section, SectionNavigation } from '../../section-navigation';

/** Welcomes a client who is not registered through the bank yet. */
@Component({
  imports: [
    InAppBrowserDirective,
    IonContent,
    NewHeaderComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Самозанятые" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <div class="settings-page__card self-employed-enter">
          <h2>Добро пожаловать в личный кабинет самозанятого</h2>
          <img src="/static/self-employed/welcome.svg" width="326" height="176" alt="" />
          <p>
            Налог на профессиональный доход – это новый налоговый режим, который вводится в качестве
            эксперимента в ряде регионов России.
          </p>
          @if (site?.webAddress; as address) {
            <p>
              Подробности на сайте
              <a regime="pureUrl" [href]="address" [inAppBrowser]="address">{{ site?.host }}</a>
            </p>
          }
        </div>
        <div class="settings-page__footer">
          <tv-ui-button (onClick)="toRegister()">Продолжить</tv-ui-button>
        </div>
      </div>
    </ion-content>
  `,
  styles: `
    .self-employed-enter {
      padding-bottom: var(--gap-4);

      img {
        display: block;
        width: 100%;
        height: auto;
        margin-bottom: var(--gap-4);
      }

      h2 {
        margin: var(--gap-4) var(--gap-4) var(--gap-2);
        font: var(--type-h1);
      }

      p {
        margin: 0 var(--gap-4) var(--gap-2);
        color: var(--text-soft);
        font: var(--type-row);
      }

      a {
        display: inline-block;
        margin-block: -11px;
        padding-block: 11px;
        color: var(--accent-strong);
        font: inherit;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedEnterPageComponent {
  private readonly _navigation = inject(SectionNavigation);
  /**
   * Read once from the settings, so a page that is already made keeps the link it began with. It
   * may be missing, hence the ?. in the template, which draws the paragraph only for a webAddress;
   * host merely serves as the text of the link.
   */
  protected readonly site = checkLink(SettingsLoader.Instance.taxServiceSite);

  toRegister(): void {
    // Goes on with open, whereas the pages that finish a registration move with replace.
    this._navigation.open(`${Section}/register`);
  }
}
