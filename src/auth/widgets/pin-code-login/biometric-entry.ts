import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, Observable, of, Subject, switchMap, take } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { AppLife } from '@bank/device/app-life';
import { BackgroundMode } from '@bank/device/background-mode';
import { isLockedOut, isNotEnrolled } from '../../model/biometric-result-type';
import { SecurityService } from '../../security.service';

/** When a PIN page asks for the finger or face, and what it makes of the answer. Ends with its view. */
export class BiometricEntry {
  readonly touchButtonVisible = signal(false);
  /** The phone's prompt is open. */
  readonly bioWasCalled = signal(false);
  readonly passed$ = new Subject<void>();

  private readonly _security = inject(SecurityService);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _dictionary = inject(ErrorDictionaryService);
  private readonly _modals = inject(ModalService);
  private readonly _app = inject(AppLife);
  private readonly _background = inject(BackgroundMode);
  private readonly _destroy = inject(DestroyRef);
  /** The next return to the foreground opens no prompt. */
  private _skipsReturn = true;
  /** The prompt itself may take the application off the foreground: that return must not open the next one. */
  private _leftDuringPrompt = false;

  /** `_isFree`: whether a prompt that nobody has asked for would interrupt nothing. */
  constructor(private readonly _isFree: () => boolean) {}

  /** Offers the key if the client has chosen biometrics and the phone can check them. */
  start(promptsAtOnce: boolean): void {
    if (!this._preferences.TouchIdEnabled) return;
    this._whileShown(this._security.checkFingerPrintAvailable()).subscribe({
      next: () => this._offer(promptsAtOnce),
      error: (error: unknown) => {
        // A lock-out passes by itself, and must not undo the client's choice.
        if (isLockedOut(error)) this._offer(promptsAtOnce);
        else this._preferences.TouchIdEnabled = false;
      },
    });
  }

  onTouchClick(): void {
    if (this.bioWasCalled()) return;
    this.bioWasCalled.set(true);
    this._whileShown(this._security.checkFingerPrint()).subscribe({
      next: (isPassed) => {
        this._ended(this._security.errorFromFingerPrint);
        if (isPassed) this.passed$.next();
      },
      error: (error: unknown) => {
        this._ended(error);
        if (isNotEnrolled(error)) this._askToEnrol();
        else if (!isLockedOut(error)) this.touchButtonVisible.set(false);
      },
    });
  }

  private _offer(promptsAtOnce: boolean): void {
    this.touchButtonVisible.set(true);
    // On Android a session may end in the client's pocket. A prompt asked for there would open at
    // the return, and that return ask for the next one.
    if (promptsAtOnce) this._whileShown(inSight()).subscribe(() => this._promptUnasked());
    this._whileShown(this._app.pause$).subscribe(
      () => (this._leftDuringPrompt = this.bioWasCalled()),
    );
    this._whileShown(
      this._app.resume$.pipe(
        filter(() => !this._leftDuringPrompt),
        switchMap(() => this._background.isScreenOff()),
        filter((isScreenOff) => !isScreenOff),
      ),
    ).subscribe(() => {
      if (this._skipsReturn) this._skipsReturn = false;
      else this._promptUnasked();
    });
  }

  /** Waits for the bank's error texts, so that a start without a connection tells of that first. */
  private _promptUnasked(): void {
    const texts$: Observable<unknown> = this._dictionary.initialized
      ? of(true)
      : this._dictionary.dictionaryInited$;
    this._whileShown(texts$.pipe(take(1))).subscribe(() => {
      if (this.touchButtonVisible() && this._isFree()) this.onTouchClick();
    });
  }

  private _ended(error: unknown): void {
    this.bioWasCalled.set(false);
    this._skipsReturn = isLockedOut(error) || isNotEnrolled(error);
    if (!isLockedOut(error)) return;
    this._modals.showError(
      'Совершено слишком много попыток входа. Повторите позже или воспользуйтесь кодом доступа',
    );
  }

  private _askToEnrol(): void {
    this._modals.showStatic(
      'У вас нет зарегистрированных биометрических данных. Для авторизации по биометрии установите биометрические данные в настройках телефона.',
    );
  }

  private _whileShown<T>(source: Observable<T>): Observable<T> {
    return source.pipe(takeUntilDestroyed(this._destroy));
  }
}

/** Tells once that the client can see the application. */
function inSight(): Observable<unknown> {
  return document.hidden ? fromEvent(document, 'visibilitychange').pipe(take(1)) : of(true);
}
