import { inject, Injector, Service } from '@angular/core';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  filter,
  from,
  map,
  merge,
  Observable,
  of,
  Subscription,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { BiometricResultType } from '@bank/auth/model/biometric-result-type';
import { SecurityService } from '@bank/auth/security.service';
import { UserStorage } from '@bank/auth/user-storage';
import { log } from '@bank/core/diagnostics/log';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { OnBoardingService } from '@bank/core/onboarding/on-boarding.service';
import { OnboardingPopupModel } from '@bank/core/onboarding/onboarding-popup-model';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { Environment } from '@bank/core/settings/environment';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { readPlainKey, writePlainKey } from '@bank/core/storage/plain-keys';
import { DeviceFacts } from '@bank/device/device-facts';
import { SystemSettings } from '@bank/device/system-settings';
import { MainPageLoader } from '../main-page-loader';
import { ONBOARDING_WAS_SHOWN } from '../model/prompt-marks';
import { PromoManagerService } from './promo-manager.service';
import { PromptStage } from './prompt-stage';

/** Systems up to this one cannot draw the onboarding. */
const LAST_OLD_SYSTEM = 6;
/** In local storage: the version whose onboarding has had its turn. */
const VERSION = 'version';

/** The prompts that greet a client on the main page, one after another. */
@Service()
export class EntryPromptsManagerService {
  private readonly _stage = inject(PromptStage);
  private readonly _promo = inject(PromoManagerService);
  private readonly _onboarding = inject(OnBoardingService);
  private readonly _device = inject(DeviceFacts);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _userStorage = inject(UserStorage);
  private readonly _security = inject(SecurityService);
  private readonly _settings = inject(SystemSettings);
  private readonly _links = inject(DeeplinkService);
  private readonly _injector = inject(Injector);
  private _chain = Subscription.EMPTY;
  /** The biometric offer has been made in this session. */
  private _touchInit = false;

  constructor() {
    onSessionEnd(() => {
      this._chain.unsubscribe();
      this._touchInit = false;
    });
  }

  /**
   * Starts the chain, unless one is under way. A step that fails only ends. Whoever comes by an
   * advertisement is led there first, and greeted at the next showing.
   */
  showOnEnterModals(loader: MainPageLoader): void {
    const isLedAway = this._links.isFollowed() || (!this._device.isPhone && readPlainKey('adPath'));
    if (!this._chain.closed || isLedAway) return;
    const steps = [
      () => this._showBiometricMessage(),
      () => this._startPush(loader),
      () => this._promo.showPromoScreen(),
      () => this._openOnboarding(),
    ];
    this._chain = concat(
      ...steps.map((step) => defer(step).pipe(catchError(() => EMPTY))),
    ).subscribe();
  }

  private _showBiometricMessage(): Observable<unknown> {
    if (this._touchInit || this._preferences.TouchIdEnabled || !this._device.isPhone) return EMPTY;
    return this._userStorage.getIsShownBiometricsMessage().pipe(
      filter((isShown) => !isShown),
      switchMap(() => this._security.checkFingerPrintAvailable()),
      map(() => true),
      catchError((error: unknown) => (error === BiometricResultType.NotReady ? of(false) : EMPTY)),
      switchMap((isReady) => this._offerBiometrics(isReady)),
    );
  }

  private _offerBiometrics(isReady: boolean): Observable<unknown> {
    const code = import('@bank/auth/widgets/offer-set-biometric/offer-set-biometric');
    return this._whenFree(code).pipe(
      // The client may have been to the settings while the offer waited.
      filter(() => !this._preferences.TouchIdEnabled),
      switchMap(({ OfferSetBiometricComponent, BiometricOfferType: { biometric, notReady } }) => {
        const { modal, onClose, end$, close } = this._stage.open(OfferSetBiometricComponent, {
          heightModal: 'auto',
        });
        modal.initialize(isReady ? biometric : notReady);
        this._touchInit = true;
        return merge(
          modal.submit.pipe(tap(() => this._executeAction(isReady))),
          merge(modal.cancel, onClose).pipe(
            tap(() => this._userStorage.setIsShownBiometricsMessage()),
          ),
          end$,
        ).pipe(take(1), tap(close));
      }),
    );
  }

  /** A client who is sent to the phone's settings gets the offer again in the next session. */
  private _executeAction(isReady: boolean): void {
    if (isReady) {
      this._preferences.TouchIdEnabled = true;
      this._userStorage.setIsShownBiometricsMessage();
    } else {
      this._settings.open(this._device.platform === 'ios' ? 'touch' : 'settings').catch(log);
    }
  }

  /** Only a phone has push messages, and may ask for the permission. */
  private _startPush(loader: MainPageLoader): Observable<unknown> {
    if (!this._device.isPhone) return EMPTY;
    return this._whenFree(import('@bank/communication/push/push-notification.service')).pipe(
      switchMap(({ PushNotificationService }) => {
        const push = this._injector.get(PushNotificationService);
        loader.follow(push);
        return push.enablePushMessagesOnLaunch();
      }),
    );
  }

  private _openOnboarding(): Observable<unknown> {
    const { appVersion } = Environment;
    // A browser's tab may have been reloaded into a new version, which has news of its own.
    const isSameVersion = (readPlainKey(VERSION) ?? appVersion) === appVersion;
    if (sessionStorage.getItem(ONBOARDING_WAS_SHOWN) && isSameVersion) return EMPTY;
    const { isPhone, systemVersion } = this._device;
    return this._onboarding.getOnBoardingModel().pipe(
      tap(() => {
        writePlainKey(VERSION, appVersion);
        sessionStorage.setItem(ONBOARDING_WAS_SHOWN, 'true');
      }),
      filter(
        (list) => list.length > 0 && (!isPhone || parseInt(systemVersion, 10) > LAST_OLD_SYSTEM),
      ),
      switchMap((list) => this._play(list)),
    );
  }

  private _play(list: readonly OnboardingPopupModel[]): Observable<unknown> {
    return this._whenFree(import('../widgets/onboarding/stories-modal')).pipe(
      switchMap(({ StoriesModalComponent }) => {
        const { modal, onClose, end$ } = this._stage.open(
          StoriesModalComponent,
          {},
          'modal_full modal-onboarding',
        );
        modal.initialize(list);
        return merge(
          merge(modal.cancel, onClose).pipe(
            tap(() => this._onboarding.setStatusViewedForOnBoarding(list)),
          ),
          end$,
        ).pipe(take(1));
      }),
    );
  }

  private _whenFree<Code>(code: Promise<Code>): Observable<Code> {
    return from(code).pipe(switchMap((file) => this._stage.whenFree().pipe(map(() => file))));
  }
}
