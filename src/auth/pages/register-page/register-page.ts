import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { onBack } from '@bank/core/navigation/back-hooks';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { UbsPhoneFormModel } from '../../model/ubs-phone-form-model';
import { AccountRegisterChoiceComponent } from './register-choice';
import { AccountRegisterUbsComponent } from './register-ubs';
import { RegisterViewType } from './register-view-type';

/** Where a new client begins on a phone. */
@Component({
  imports: [
    AccountRegisterChoiceComponent,
    AccountRegisterUbsComponent,
    IonContent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  template: `
    <new-header label="Регистрация" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        @if (view() === 'UBS') {
          <account-register-ubs [model]="modelUBS" (changeType)="changeType($event)" />
        } @else {
          <account-register-choice (changeType)="changeType($event)" />
        }
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRegisterPageComponent {
  private readonly _router = inject(Router);
  protected readonly view = signal(RegisterViewType.Choice);
  /** Keeps what was typed while the client looks at the other way. */
  protected readonly modelUBS = new UbsPhoneFormModel();

  constructor() {
    onBack(() => {
      if (this.view() === RegisterViewType.Choice) return true;
      this.view.set(RegisterViewType.Choice);
      return false;
    });
  }

  protected changeType(type: RegisterViewType): void {
    if (type === RegisterViewType.Default) void this._router.navigateByUrl('/account/registration');
    else this.view.set(type);
  }
}
