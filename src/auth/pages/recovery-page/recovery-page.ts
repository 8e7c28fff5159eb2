import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { AccountRecoveryService } from '../../account-recovery.service';
import { LoginType } from '../../model/login-model';
import { RecoveryFormModel } from '../../model/recovery-form-model';
import { RecoverySignIn } from '../../recovery-sign-in.service';
import { NewPasswordFrameComponent } from '../../widgets/new-password/new-password-frame';
import { ProofPageBase } from '../../widgets/new-password/proof-page-base';
import { AccountSetNewPasswordFormComponent } from '../../widgets/new-password/set-new-password-form';

@Component({
  selector: 'recovery-password-form',
  imports: [TextControl],
  template: `
    @if (model(); as model) {
      @for (field of [model.identity, model.token, model.KeyWord]; track field) {
        <text-control size="l" [model]="field" [form]="model.Form" />
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class RecoveryPasswordFormComponent {
  readonly model = input<RecoveryFormModel>();
}

/** Lets a client who has forgotten the password choose a new one. */
@Component({
  imports: [
    AccountSetNewPasswordFormComponent,
    NewPasswordFrameComponent,
    RecoveryPasswordFormComponent,
    TabsComponent,
  ],
  template: `
    <new-password-frame
      [label]="title"
      [enabled]="submitButtonEnabled"
      [busy]="loading"
      (goOn)="submit()"
      (leave)="toLogin()"
    >
      @if (showSetPasswordForm()) {
        <account-set-new-password-form [model]="setPasswordModel" (keydown.enter)="enter($event)" />
      } @else {
        <tv-tabs
          class="recovery-page__tabs"
          [newDesign]="true"
          [isFullWidth]="true"
          [model]="tabsModel"
          (onChangeTab)="changeTab($event)"
        />
        <recovery-password-form [model]="model" (keydown.enter)="enter($event)" />
      }
    </new-password-frame>
  `,
  // Beside the tick, the longer title would take two lines.
  styles: '.recovery-page__tabs .tabs__check { display: none; }',
  encapsulation: ViewEncapsulation.None,
})
export class AccountRecoveryPageComponent extends ProofPageBase {
  private readonly _signIn = inject(RecoverySignIn);
  private readonly _requests = inject(AccountRecoveryService);

  protected readonly title = 'Восстановление пароля';
  protected readonly model = new RecoveryFormModel();
  protected readonly tabsModel = new TabListModel([
    { action: LoginType.phone, title: 'По номеру телефона', isActive: true },
    { action: LoginType.login, title: 'По логину' },
  ]);

  constructor() {
    super();
    this.changeTab(LoginType.phone);
  }

  protected override get canProve(): boolean {
    return this.model.submitEnabled;
  }

  protected changeTab(type: LoginType): void {
    this.model.changeLoginType(type);
    this.tabsModel.setActiveTab(type);
  }

  protected override prove(): Observable<true> {
    const client = this.model.toModel();
    return this._signIn.identify(client).pipe(
      switchMap((known) => this._requests.resetPassword(known)),
      switchMap((login) => this._signIn.enter(login, client, 'Восстановление пароля')),
    );
  }
}
