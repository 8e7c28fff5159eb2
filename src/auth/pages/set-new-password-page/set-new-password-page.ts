import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { NewPasswordPageBase } from '../../widgets/new-password/new-password-page-base';
import { AccountSetNewPasswordFormComponent } from '../../widgets/new-password/set-new-password-form';

/** For a client who has signed in with a temporary password, in the session of that sign-in. */
@Component({
  imports: [
    AccountSetNewPasswordFormComponent,
    IonContent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    <new-header headerBGColor="lightgrey" [label]="title" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <account-set-new-password-form [model]="setPasswordModel" (keydown.enter)="enter($event)" />
        <div class="settings-page__footer">
          <tv-ui-button [enabled]="canSetPassword" (onClick)="setNewPassword()">
            Продолжить
          </tv-ui-button>
          <tv-ui-button type="link" (onClick)="toLogin()">Отмена</tv-ui-button>
        </div>
      </div>
    </ion-content>
    <loader typeBg="blur" [loading]="setting.isBusy()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SetNewPasswordPageComponent extends NewPasswordPageBase {
  protected readonly title = 'Восстановление пароля';
  protected readonly hasSession = true;
}
