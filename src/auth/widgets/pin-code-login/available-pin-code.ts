/*
 * Takes a PIN or a biometric proof and reports how the client got in. The stored record is read
 * first, because it gives the PIN's length and the attempts left. After that the form control
 * feeds the digits model, and a complete PIN goes to the security service. Success by either way
 * ends in one method that emits login. A refusal updates the count and starts a pause, and running
 * out of attempts or a failing check emits hardLogout.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, output } from '@angular/core';
import { signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { BehaviorSubject, catchError, EMPTY, exhaustMap, first, of, switchMap, timer } from 'rxjs';
import { DeviceAuthType } from '@bank/core/platform/platform-mobile.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { BiometricResultType } from '../../model/biometric-result-type';
import { PinCheckResult } from '../../model/pin-check-result';
import { PinCodeDigitsModel } from '../../model/pin-code-digits-model';
import { SecurityOptions } from '../../model/security-options';
import { UserCredentials } from '../../model/user-credentials-model';
import { SecurityService } from '../../security.service';
import { UserStorage } from '../../user-storage';
import { PinCodeKeyboardComponent } from '../pin-code-keyboard/pin-code-keyboard';
import { PinScreen } from '../pin-screen/pin-screen';
import { BiometricEntry } from './biometric-entry';

/** How long a wrong PIN is told and the next one has to wait, in ms. */
const PAUSE = 1000;
/**
 * Used when the record is absent or tells neither a PIN length nor a PIN.
 */
const LENGTH_WITHOUT_RECORD = 5;

/** Lets the phone's owner prove who they are, by PIN or biometrics. */
@Component({
  selector: 'available-pin-code',
  imports: [AlertComponent, PinCodeKeyboardComponent, PinScreen, ReactiveFormsModule],
  templateUrl: './available-pin-code.html',
  styleUrl: './available-pin-code.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AvailablePinCodeComponent implements OnInit {
  /** With biometrics switched on, the prompt opens by itself. */
  readonly promptsAtOnce = input(true);
  /** The proof is given and the bank is being asked: nothing more is taken. */
  readonly isSigningIn = input(false);

  readonly login = output<DeviceAuthType>();
  /** The client pressed "Выход". */
  readonly logout = output();
  /** No attempt is left, or the PIN cannot be checked. */
  readonly hardLogout = output();

  private readonly _security = inject(SecurityService);
  private readonly _storage = inject(UserStorage);
  private readonly _destroy = inject(DestroyRef);
  private readonly _allowed = SecurityOptions.Instance.Mobile.PinCodeAttempsRemaining;
  /**
   * Has a value from the start, which requireSync below needs, and replays the latest one to a PIN
   * completed later.
   */
  private readonly _isPaused$ = new BehaviorSubject(false);

  protected readonly PinCode = new FormControl('');
  /** Absent until the record has told the PIN's length. */
  protected readonly pinCodeValue = signal<PinCodeDigitsModel | undefined>(undefined);
  protected readonly isError = toSignal(this._isPaused$, { requireSync: true });
  protected readonly PinCodeAttempsRemainingCurrent = signal(this._allowed);
  /**
   * Hidden at the full allowance: with 3 allowed, it appears once the count is 2.
   */
  protected readonly ShowAlertAttempsRemaining = computed(
    () => this.PinCodeAttempsRemainingCurrent() !== this._allowed,
  );
  /**
   * Asked anew before each prompt that opens by itself: it must not cut into a sign-in, a
   * half-typed PIN or the pause after a wrong one.
   */
  protected readonly biometrics = new BiometricEntry(
    () => !this.isSigningIn() && !this.PinCode.value && !this.isError(),
  );
  protected readonly TypeSecure = BiometricResultType.Biometric;
  protected readonly biometricKind = this._security.biometricKind;

  ngOnInit(): void {
    // Subscribed before biometrics can start, since a plain Subject does not replay a pass to late
    // listeners.
    this.biometrics.passed$.subscribe(() => this._admit(DeviceAuthType.Fingerprint));
    this._storage
      .get()
      .pipe(
        // Without a record the first PIN leads to the password, as "Выход" does.
        catchError(() => of(null)),
        takeUntilDestroyed(this._destroy),
      )
      .subscribe((record) => {
        this._takePin(record);
        // Biometrics are offered only beside a stored PIN. This comes after _takePin, so the
        // keypad's model exists before a prompt can open.
        if (record?.Pin) this.biometrics.start(this.promptsAtOnce());
      });
  }

  private _takePin(record: UserCredentials | null): void {
    // Zero and an empty PIN count as missing. A PinLength of 0 with a four-character Pin gives 4;
    // with neither, the result is 5.
    const length = record?.PinLength || record?.Pin?.length || LENGTH_WITHOUT_RECORD;
    const digits = new PinCodeDigitsModel(length);
    this.pinCodeValue.set(digits);
    this.PinCodeAttempsRemainingCurrent.set(record?.PinCodeAttempsRemaining || this._allowed);
    // reset() on the control passes through here as well, with null, so the model hears of
    // clearing too.
    this.PinCode.valueChanges.subscribe((text) => digits.update(text));
    // Delivers at once when there is no pause, otherwise when the running one ends, and then
    // completes.
    const pauseOver$ = this._isPaused$.pipe(first((isPaused) => !isPaused));
    // A PIN completed during the pause waits for its end. An incomplete update meanwhile switches
    // to EMPTY and drops that waiting check. exhaustMap ignores further PINs while one check is
    // running, so a single entry cannot use up two attempts.
    digits.updateEvent
      .pipe(
        switchMap((isComplete) => (isComplete ? pauseOver$ : EMPTY)),
        exhaustMap(() => this._security.checkPinCode(digits.getValue())),
        takeUntilDestroyed(this._destroy),
      )
      .subscribe({
        next: (result) =>
          result.Success ? this._admit(DeviceAuthType.MobilePIN) : this._refuse(result),
        error: () => this.hardLogout.emit(),
      });
  }

  /**
   * Both ways in restore the full count, which hides the notice, and clear the typed digits before
   * login is emitted.
   */
  private _admit(way: DeviceAuthType): void {
    this.PinCodeAttempsRemainingCurrent.set(this._allowed);
    this.PinCode.reset();
    this.login.emit(way);
  }

  private _refuse({ AttemptsRemaining }: PinCheckResult): void {
    this.PinCodeAttempsRemainingCurrent.set(AttemptsRemaining);
    this.PinCode.reset();
    this._isPaused$.next(true);
    // Tied to the component's life, so the timer does nothing after the view has gone.
    timer(PAUSE)
      .pipe(takeUntilDestroyed(this._destroy))
      .subscribe(() => this._isPaused$.next(false));
    // With 1 attempt left the client waits out the pause and tries again; with 0 hardLogout
    // follows at once, without waiting for the timer.
    if (!AttemptsRemaining) this.hardLogout.emit();
  }
}
