import { Component, DestroyRef, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { onBack } from '@bank/core/navigation/back-hooks';
import { DeviceAuthType } from '@bank/core/platform/platform-mobile.service';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { LogonAnswer } from '../../login.service';
import { UserCredentials } from '../../model/user-credentials-model';
import { Admission, SignInSequence } from '../../sign-in-sequence.service';
import { SignedInService } from '../../signed-in.service';
import { UserService } from '../../user.service';
import { PinCodeLoginComponent } from '../../widgets/pin-code-login/pin-code-login';

/** With these the stored password will not do, however often it is tried. */
const NEEDS_PASSWORD: readonly unknown[] = [
  'AuthenticationError',
  'InsufficientAuthenticationMethods',
  'AbonentListEmpty',
];

const PASSWORD_NEEDED = 'Сохраненный пароль больше не действует. Войдите по логину и паролю';

/**
 * Repeats the stored sign-in once the client has given the PIN, a finger or a face. With
 * `isLockScreen` in its route's data it is the screen behind "Выход" of the settings.
 */
@Component({
  imports: [LoaderComponent, PinCodeLoginComponent],
  template: `
    @if (init() && !isConfirming()) {
      <pin-code-login
        [attr.inert]="loading() ? '' : null"
        [promptsAtOnce]="promptsAtOnce()"
        [isSigningIn]="loading()"
        (login)="login($event)"
      />
    }
    <loader typeBg="transparent" [loading]="loading()" />
  `,
  encapsulation: ViewEncapsulation.None,
  host: { role: 'main', style: 'background: var(--page)' },
})
export class PinCodeLoginPageComponent {
  private readonly _isLockScreen = !!inject(ActivatedRoute).snapshot.data['isLockScreen'];
  private readonly _isAndroid = inject(DeviceFacts).platform === 'android';

  protected readonly loading = busy();
  protected readonly init = signal(true);
  protected readonly isConfirming = busy();
  /**
   * An iPhone would know its owner's face at once, and undo the locking. After a closed question
   * for a code it would bring up the next one, and let the client reach no key.
   */
  protected readonly promptsAtOnce = signal(!this._isLockScreen || this._isAndroid);

  private readonly _frame = viewChild(PinCodeLoginComponent);
  private readonly _sequence = inject(SignInSequence);
  private readonly _signedIn = inject(SignedInService);
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _events = inject(GlobalEventService);
  private readonly _navigation = inject(NavController);
  private readonly _destroy = inject(DestroyRef);

  constructor() {
    void this._modals.closeAll();
    onBack(() => {
      if (this._isLockScreen && !this.loading()) this._frame()?.toLogoutConfirm();
      return of(false);
    });
  }

  ionViewWillEnter(): void {
    this.init.set(true);
  }

  /** A page that lies beneath another one must open no prompt. */
  ionViewDidLeave(): void {
    this.init.set(false);
  }

  login(way: DeviceAuthType): void {
    if (this.loading()) return;
    // A finger may be given over an open question: in the cabinet its "Да" would do nothing.
    void this._modals.closeAll();
    // The main page may greet the client with its offers again.
    localStorage.setItem('hideOnEnterScreens', 'false');
    const steps$ = this._sequence.openSession().pipe(
      switchMap(() => this._user.getUserCredentials()),
      switchMap((record) => this._logOn(record ?? {}, way)),
      switchMap((admission) =>
        admission === 'admitted'
          ? this._sequence.finish().pipe(switchMap(() => this._openCabinet()))
          : this._navigation.navigateRoot('/account/set-new-password'),
      ),
    );
    this._sequence
      .run(steps$)
      .pipe(this.loading.during(), takeUntilDestroyed(this._destroy))
      .subscribe({ error: (error: unknown) => this._failed(HttpError.safeCast(error)) });
  }

  private _logOn(record: UserCredentials, way: DeviceAuthType): Observable<Admission> {
    const { Login: login, Password: password } = record;
    // An empty password would count at the bank as a wrong one.
    if (!login || !password) throw HttpError.create(PASSWORD_NEEDED, 'AuthenticationError');
    return this._sequence.logOn({ login, password }, way).pipe(
      catchError((error: unknown) => this._dropWrongPassword(HttpError.safeCast(error))),
      switchMap((answer) => this._confirm(login, answer, !!record.CodeWord)),
    );
  }

  /**
   * Sent again with every further PIN, it would make the bank block the client, who has typed no
   * password that could be called wrong.
   */
  private _dropWrongPassword(error: HttpError): Observable<never> {
    if (error.ErrorCode !== 'AuthenticationError') return throwError(() => error);
    return this._user.setUserCredentials({ Password: undefined }).pipe(
      map(() => {
        throw HttpError.create(PASSWORD_NEEDED, error.ErrorCode);
      }),
    );
  }

  private _confirm(login: string, answer: LogonAnswer, hasWord: boolean): Observable<Admission> {
    const asksForWord = answer instanceof HttpError && !answer.OTP && !!answer.SecretWord;
    if (answer instanceof HttpError) this.promptsAtOnce.set(this._isAndroid);
    return this._sequence
      .confirm(login, answer, {
        notOpenFirstModal: hasWord && asksForWord,
        hideActionsOnError: !this._isLockScreen,
      })
      .pipe(this.isConfirming.during());
  }

  private _openCabinet(): Promise<boolean> {
    const opened = this._signedIn.openCabinet();
    this._events.triggerEvent({ type: GlobalEventType.RefreshBanner });
    return opened;
  }

  private _failed(error: HttpError): void {
    // The cabinet may have failed to open: behind a PIN page nobody is signed in.
    this._signedIn.lock();
    if (NEEDS_PASSWORD.includes(error.ErrorCode)) void this._navigation.navigateRoot('/account');
    this._modals.showError(error);
  }
}
