/*
 * Keeps the stored preference, the signal read by the page and the switch in the form at one
 * value. Two streams lead to that: checks of the phone, started by `initialize` or by the
 * application's return, decide whether the row is seen and whether the preference survives; and
 * the client's own use of the switch, where turning on has to pass the same check first. Both end
 * in `_store`. Creating the component starts no check, so the row stays hidden until one of those
 * triggers has brought an answer.
 */
import { Component, computed, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, merge, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { BiometricResultType, isLockedOut } from '@bank/auth/model/biometric-result-type';
import { SecurityService } from '@bank/auth/security.service';
import {
  BiometricOfferType,
  OfferSetBiometricComponent,
} from '@bank/auth/widgets/offer-set-biometric/offer-set-biometric';
import { log } from '@bank/core/diagnostics/log';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { AppLife } from '@bank/device/app-life';
import { DeviceFacts } from '@bank/device/device-facts';
import { SystemSettings } from '@bank/device/system-settings';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { TouchIdEnabledFormViewModel } from '../../model/touch-id-enabled-form-view-model';

/** `notReady`: the phone could check, but knows no finger or face. */
type Availability = 'ready' | 'notReady' | 'absent';

/**
 * The row that switches the sign-in by finger or face, on a phone that can check one. A phone that
 * no longer can clears the preference; one that strangers have locked for now does not.
 */
@Component({
  selector: 'biometrics-item',
  imports: [IconComponent, SwitchToggleControl],
  template: `
    @if (isShown()) {
      @if (mainIcon(); as icon) {
        <tv-icon [name]="icon" />
      }
      <switch-toggle-control
        reverse-position
        [model]="form.TouchIdEnabled"
        [form]="form.Form"
        [options]="options()"
      />
    }
  `,
  styles: `
    biometrics-item.settings-page__row[hidden] {
      display: none;
    }

    biometrics-item .toggle-control {
      align-items: center;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__row', '[hidden]': '!isShown()' },
})
export class BiometricsItemComponent {
  readonly mainIcon = input<string>();
  readonly hint = input('');

  private readonly _security = inject(SecurityService);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _modals = inject(ModalService);
  private readonly _settings = inject(SystemSettings);
  private readonly _device = inject(DeviceFacts);
  private readonly _checks$ = new Subject<void>();
  /**
   * Has to stand after `_preferences` and before the form, because field initialisers run in order
   * and the form takes its first value from here.
   */
  private readonly _isEnabled = signal(this._preferences.TouchIdEnabled);

  /** The stored preference. */
  readonly touchIdEnabled = this._isEnabled.asReadonly();
  protected readonly isShown = signal(false);
  protected readonly form = new TouchIdEnabledFormViewModel(this._isEnabled());
  protected readonly options = computed(() => ({ hint: this.hint() }));

  constructor() {
    // The client may have enrolled a finger while the application was away.
    merge(this._checks$, inject(AppLife).resume$)
      .pipe(
        switchMap(() => this._availability()),
        takeUntilDestroyed(),
      )
      .subscribe((availability) => {
        this.isShown.set(availability !== 'absent');
        // "ready" leaves the preference as it was, and the other two answers clear it. If it was
        // on and the phone now says "notReady", the row stays visible with the switch off, and a
        // later "ready" does not turn it on again, since false has been stored by then.
        this._store(availability === 'ready' && this._preferences.TouchIdEnabled);
      });
    // Turning off needs no check. With `switchMap`, turning off while a check still runs drops
    // that check, so its late "ready" cannot switch the sign-in back on.
    this.form.OnChangeTouchIdEnabled.pipe(
      switchMap((isOn) => (isOn ? this._checkBiometric() : of(false))),
      takeUntilDestroyed(),
    ).subscribe((isEnabled) => this._store(isEnabled));
  }

  /** Asks the phone; for the page's every entering. */
  initialize(): void {
    this._checks$.next();
  }

  /**
   * On "notReady" the dialog is offered on the side and the answer is false at once, so the switch
   * goes back to off. Enrolling a finger afterwards does not turn it on: the client has to use the
   * switch again.
   */
  private _checkBiometric(): Observable<boolean> {
    return this._availability().pipe(
      tap((availability) => availability === 'notReady' && this._offerSettings()),
      map((availability) => availability === 'ready'),
    );
  }

  private _availability(): Observable<Availability> {
    // Failures become ordinary values here. An error let through would end the subscriptions made
    // in the constructor, and the row would stop reacting.
    return this._security.checkFingerPrintAvailable().pipe(
      map((): Availability => 'ready'),
      catchError((error: unknown) => {
        // A lockout counts as "ready", which keeps both the row and the preference; falling
        // through to the next line could clear them.
        if (isLockedOut(error)) return of<Availability>('ready');
        return of<Availability>(error === BiometricResultType.NotReady ? 'notReady' : 'absent');
      }),
    );
  }

  private _offerSettings(): void {
    // The system settings open on the dialog's answer: the "touch" section on iOS, the general one
    // on other platforms. A failure to open them is only logged.
    askInModal(this._modals, OfferSetBiometricComponent, [BiometricOfferType.notReady]).subscribe(
      () => {
        this._settings.open(this._device.platform === 'ios' ? 'touch' : 'settings').catch(log);
      },
    );
  }

  /**
   * The one place in this component that writes the three copies. Changing one of them elsewhere
   * would let the switch and the preference disagree.
   */
  private _store(isEnabled: boolean): void {
    this._preferences.TouchIdEnabled = isEnabled;
    this._isEnabled.set(isEnabled);
    this.form.TouchIdEnabled.setValue(isEnabled, false);
  }
}
