import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Observable, Subscription, switchMap, take, takeUntil, tap } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { AccountRecoveryService, ClientIndentResult } from '../../account-recovery.service';
import { LoginType } from '../../model/login-model';
import { RecoveryFormModel } from '../../model/recovery-form-model';
import { RecoverySignIn } from '../../recovery-sign-in.service';
import { NewPasswordFrameComponent } from '../../widgets/new-password/new-password-frame';
import { ProofPageBase } from '../../widgets/new-password/proof-page-base';
import { AccountSetNewPasswordFormComponent } from '../../widgets/new-password/set-new-password-form';

const BEGIN_ANEW =
  'Прежний пароль больше не действует. Чтобы задать новый, нажмите "Забыли пароль?" на странице входа.';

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
          [newDesign]="true"
          [isFullWidth]="true"
          [model]="tabsModel"
          (onChangeTab)="changeTab($event)"
        />
        <recovery-password-form [model]="model" (keydown.enter)="enter($event)" />
      }
    </new-password-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRecoveryPageComponent extends ProofPageBase {
  private readonly _signIn = inject(RecoverySignIn);
  private readonly _requests = inject(AccountRecoveryService);
  private readonly _events = inject(GlobalEventService);
  private readonly _router = inject(Router);
  private _reminder?: Subscription;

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
      switchMap((known) => this._reset(known)),
      switchMap((login) => this._signIn.enter(login, client, 'Восстановление пароля')),
    );
  }

  protected override showSuccessModal(): void {
    this._reminder?.unsubscribe();
    super.showSuccessModal();
  }

  protected override showError(failure: unknown, advice: string): void {
    super.showError(failure, advice);
    // The new password may have been set: the advice is to try it.
    const { OutcomeUnknown } = HttpError.safeCast(failure);
    if (OutcomeUnknown && this.showSetPasswordForm()) this._reminder?.unsubscribe();
  }

  /** The former password goes with it, or may: without a new one the client has to begin anew. */
  private _reset(known: ClientIndentResult): Observable<string> {
    const mayHaveGone = this._reminder?.closed === false;
    if (known.token) this._remindOnLeaving();
    return this._requests.resetPassword(known).pipe(
      // A refusal leaves the password as it was, which an earlier try may have taken already.
      tap({
        error: ({ OutcomeUnknown }: HttpError) =>
          mayHaveGone || OutcomeUnknown || this._reminder?.unsubscribe(),
      }),
    );
  }

  private _remindOnLeaving(): void {
    this._reminder?.unsubscribe();
    this._reminder = this._router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        take(1),
        // The client is told of that, too.
        takeUntil(this._events.onUnknownSession()),
      )
      .subscribe(() => this.showErrorModal(BEGIN_ANEW));
  }
}
