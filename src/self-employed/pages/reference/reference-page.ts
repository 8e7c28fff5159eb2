import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { SectionMain } from '../../section-navigation';

/** The references that the tax service gives. */
@Component({
  imports: [IonContent, NavItemComponent, NewHeaderComponent, SettingsPageCss],
  template: `
    <new-header label="Запросить справку" [isNewLineLabel]="true" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <div class="settings-page__card settings-page__card_unlined">
          <nav-item
            label="Справка о постановке на учет в качестве самозанятого"
            mainIcon="document"
            arrowIcon="arrow_right"
            [routerLink]="main + '/registration-reference'"
          />
          <nav-item
            label="Справка о доходах"
            mainIcon="document"
            arrowIcon="arrow_right"
            [routerLink]="main + '/income-reference'"
          />
        </div>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedReferencePageComponent {
  protected readonly main = SectionMain;
}
