import { inject, Service, signal } from '@angular/core';
import { AsyncSubject, catchError, defer, map, Observable, of, Subject, switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { BiometricFailure, BiometricKind } from '@bank/device/biometric-prompt';
import { BiometricPrompt, BiometricPromptTexts } from '@bank/device/biometric-prompt';
import { BiometricResultType, isNotEnrolled } from './model/biometric-result-type';
import { PinCheckResult } from './model/pin-check-result';
import { SecurityOptions } from './model/security-options';
import { StoredSignIn } from './stored-sign-in.service';
import { updateForSure } from './update-for-sure';

const PROMPT_TEXTS: BiometricPromptTexts = {
  title: 'Вход в мобильный банк «ЛЮВ» (АО)',
  description: 'Аутентифицировать и войти в свою учетную запись.',
  fallbackButtonTitle: 'Использовать Pin',
  cancelButtonTitle: 'Отмена',
};
const KINDS: readonly BiometricKind[] = ['finger', 'face', 'biometric'];

/** Checks on the phone whether it is its owner who wants in: by PIN, fingerprint or face. */
@Service()
export class SecurityService extends StoredSignIn {
  /** Delivers true at the end of every biometric attempt, after its result. */
  readonly authTypeModalShown = new Subject<boolean>();
  /** Why the last prompt was not passed. */
  errorFromFingerPrint: BiometricFailure | null = null;
  /** What the phone said it checks, when last asked. */
  readonly biometricKind = signal<BiometricKind>('biometric');

  private readonly _options = SecurityOptions.Instance.Mobile;
  private readonly _prompt = inject(BiometricPrompt);
  private readonly _modals = inject(ModalService);
  private _attempt?: AsyncSubject<boolean>;

  pinCodeExist(): Observable<boolean> {
    return this.storage.get().pipe(map((record) => !!record?.Pin));
  }

  getPinCodeAttempsRemaining(): Observable<number> {
    return this.storage
      .get()
      .pipe(
        map((record) => record?.PinCodeAttempsRemaining || this._options.PinCodeAttempsRemaining),
      );
  }

  /**
   * A wrong PIN is counted before it is answered, so ending the application gains no guess. Fails
   * without a record, and when the attempt could not be counted.
   */
  checkPinCode(pin: string): Observable<PinCheckResult> {
    const allowed = this._options.PinCodeAttempsRemaining;
    return this.storage.get().pipe(
      switchMap((record) => {
        if (!record) throw new Error('No sign-in is stored');
        if (!record.Pin || record.Pin !== pin) {
          return this._countWrongPin((record.PinCodeAttempsRemaining ?? allowed) - 1);
        }
        this.resetPinCodeAttempsRemaining();
        return of(PinCheckResult.success());
      }),
    );
  }

  resetPinCodeAttempsRemaining(): void {
    const { PinCodeAttempsRemaining } = this._options;
    this.storage.update({ PinCodeAttempsRemaining }).subscribe({ error: log });
  }

  /** Delivers `Biometric`, or fails with `NotReady`, `NotAvailable` or the phone's own failure. */
  checkFingerPrintAvailable(): Observable<BiometricResultType> {
    return defer(() => this._prompt.isAvailable()).pipe(
      catchError((error: unknown) => {
        throw isNotEnrolled(error) ? BiometricResultType.NotReady : error;
      }),
      map((kind) => {
        if (!KINDS.includes(kind) || !this._options.TouchIdEnabled) {
          throw BiometricResultType.NotAvailable;
        }
        this.biometricKind.set(kind);
        return BiometricResultType.Biometric;
      }),
    );
  }

  /**
   * Opens the phone's prompt, or joins the one that is open, and tells whether it was passed.
   * Fails as `checkFingerPrintAvailable` does.
   */
  checkFingerPrint(): Observable<boolean> {
    this.errorFromFingerPrint = null;
    return (this._attempt ?? this._startAttempt()).asObservable();
  }

  private _countWrongPin(left: number): Observable<PinCheckResult> {
    if (left <= 0) return this.storage.clear().pipe(map(() => PinCheckResult.fail(0)));
    return updateForSure(this.storage, { PinCodeAttempsRemaining: left }).pipe(
      map(() => {
        if (left === 1) this._warnOfLastAttempt();
        return PinCheckResult.fail(left);
      }),
    );
  }

  private _warnOfLastAttempt(): void {
    const text = 'Осталась последняя попытка. При неверном вводе вы попадёте на экран авторизации';
    this._modals.showConfirm('Внимание', new ButtonModel('Ок'), null, text);
  }

  private _startAttempt(): AsyncSubject<boolean> {
    const attempt = (this._attempt = new AsyncSubject<boolean>());
    let isPassed = false;
    const end = (): void => {
      this._attempt = undefined;
      if (isPassed) this.resetPinCodeAttempsRemaining();
      this.authTypeModalShown.next(true);
    };
    this.checkFingerPrintAvailable()
      .pipe(switchMap(() => this._show()))
      .subscribe({
        next: (result) => attempt.next((isPassed = result)),
        error: (error: unknown) => {
          attempt.error(error);
          end();
        },
        complete: () => {
          attempt.complete();
          end();
        },
      });
    return attempt;
  }

  private async _show(): Promise<boolean> {
    try {
      await this._prompt.show(PROMPT_TEXTS);
      return true;
    } catch (error) {
      this.errorFromFingerPrint = error as BiometricFailure;
      return false;
    }
  }
}
