import { inject, InjectionToken, Service } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  concatMap,
  defaultIfEmpty,
  defer,
  filter,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
  take,
} from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { tracked } from '@bank/core/reactive/tracked';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { compareAppVersions } from '@bank/core/utils/compare-app-versions';
import { AppLife } from '@bank/device/app-life';
import { AppPackage, DownloadedPackage } from '@bank/device/app-package';
import { DeviceFacts } from '@bank/device/device-facts';
import { UpdateSettingsModel, UpdateSettingsRecord } from './model/update-settings-model';
import {
  UpdateMarketModel,
  updateSuggestion,
  UpdateSuggestionModel,
  UpdateTextsRecord,
} from './model/update-suggestion-model';
import { UploadState } from './model/upload-state';
import type { InstallPromptKind } from './pages/install-prompt/install-prompt';

export const PACKAGE_PLAY_STORE = 'com.android.vending';

/** A build for the platform's store never downloads or installs a package by itself. */
export const IS_PLAY_STORE_BUILD = new InjectionToken('IS_PLAY_STORE_BUILD', {
  factory: () => PLAY_STORE_BUILD,
});

/** Learns, when it is created on a phone, whether the application is out of date, and carries the update out. */
@Service()
export class AppUpdateService {
  /** Null while the check runs; true when it has finished; false when it failed or does not apply. */
  readonly serviceInitialized$ = new BehaviorSubject<boolean | null>(null);
  readonly currentState$ = new BehaviorSubject(UploadState.AwaitDownloading);
  /** Of the download, in whole percent. */
  readonly progress$ = new BehaviorSubject(0);
  /** True once the system's installer has been started. */
  readonly installOverlay$ = new BehaviorSubject(false);
  /** True from a failed installation until its page has opened. */
  readonly toFailedPage$ = new BehaviorSubject(false);
  readonly playStoreBuild = inject(IS_PLAY_STORE_BUILD);

  @tracked accessor screenSettingData: UpdateSettingsModel | undefined = undefined;
  @tracked accessor screenUpdateData: UpdateSuggestionModel | undefined = undefined;
  @tracked accessor currentInstalledVersion = '';
  @tracked accessor updateAvailable = false;
  criticalUpdateNeed = false;
  nativeStore?: UpdateMarketModel;
  /** The preferred one of the other stores that are installed on the phone. */
  externalStore?: UpdateMarketModel;
  downloadingData: DownloadedPackage | null = null;

  private readonly _requests = inject(AnonymousRequestService);
  private readonly _package = inject(AppPackage);
  private readonly _modals = inject(ModalService);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private _isCheckedAgain = false;
  private _isStopped = false;

  constructor() {
    // A successful installation ends this application: to be back in it means that it failed.
    const { resume$ } = inject(AppLife);
    this.installOverlay$
      .pipe(
        filter(Boolean),
        switchMap(() => resume$.pipe(take(1))),
      )
      .subscribe(() => {
        this.currentState$.next(UploadState.ErrorInstall);
        this.toFailedPage$.next(true);
      });
    this._check();
  }

  /** Where the platform's store offers the update, if it does. */
  get playStoreUrl(): string | undefined {
    return this.screenSettingData?.IsAvailablePlayStore ? this.nativeStore?.Url : undefined;
  }

  /** Repeats the check, once in a run: the one at the start may have failed or be long ago. */
  checkAgain(): void {
    if (this._isCheckedAgain || this.serviceInitialized$.value === null) return;
    this._isCheckedAgain = true;
    this._check();
  }

  initialization(): Observable<void> {
    return this.getUpdateData().pipe(
      concatMap(() => this.getExternalMarket()),
      concatMap(() => this.checkUpdateAvailable()),
      concatMap(() => this.checkCurrentStatus()),
    );
  }

  getUpdateData(): Observable<void> {
    const folder = `${EndpointConfig.BasePathWithoutJson}resources/Uploads/`;
    return forkJoin([
      this._requests.get<UpdateSettingsRecord>(`${folder}settings_update.json`),
      this._requests.get<UpdateTextsRecord>(`${folder}update_text_config.json`),
    ]).pipe(
      map(([settings, texts]) => {
        this.screenSettingData = new UpdateSettingsModel(settings.Data);
        this.screenUpdateData = updateSuggestion(texts.Data);
        this.nativeStore = this.screenUpdateData.ListOfMarkets.find(isPlayStore);
      }),
    );
  }

  getExternalMarket(): Observable<void> {
    return defer(async () => {
      const installed: UpdateMarketModel[] = [];
      const others = this.screenUpdateData?.ListOfMarkets.filter((one) => !isPlayStore(one)) ?? [];
      await Promise.allSettled(
        others.map(async (market) => {
          if (await this._package.isInstalled(market.PackageName)) installed.push(market);
        }),
      );
      this.externalStore = installed.sort((first, second) => first.Order - second.Order).at(0);
    });
  }

  checkUpdateAvailable(): Observable<void> {
    return defer(async () => {
      const installed = await this._package.installedVersion();
      const { ActualVersion = '', CriticalVersion = '' } = this.screenSettingData ?? {};
      this.currentInstalledVersion = installed;
      this.updateAvailable = compareAppVersions(ActualVersion, installed) > 0;
      this.criticalUpdateNeed = compareAppVersions(installed, CriticalVersion) <= 0;
    });
  }

  /** Goes on with a package that an earlier run has downloaded, unless it is out of date itself. */
  checkCurrentStatus(): Observable<void> {
    return defer(async () => {
      let state = UploadState.AwaitDownloading;
      if (!this.playStoreUrl && !this.playStoreBuild && (await this._findPackage())) {
        if (this.downloadingData?.versionName === this.screenSettingData?.ActualVersion) {
          state = UploadState.AwaitInstalling;
        } else {
          await this._package.discard();
        }
      }
      this.currentState$.next(state);
    });
  }

  downloading(): void {
    if (this.currentState$.value === UploadState.Downloading) return;
    this._isStopped = false;
    this.progress$.next(0);
    this.currentState$.next(UploadState.Downloading);
    this.downloadUpdate().subscribe((isDownloaded) => {
      // The phone reports a download that the client has stopped as a failed one.
      const failed = this._isStopped ? UploadState.AwaitDownloading : UploadState.ErrorDownload;
      this.currentState$.next(isDownloaded ? UploadState.AwaitInstalling : failed);
    });
  }

  downloadUpdate(): Observable<boolean> {
    return defer(async () => {
      const address = this.screenSettingData?.AppUrlDownload ?? '';
      if (!address.startsWith('https://')) throw new Error('Packages are taken over https only');
      this.downloadingData = await this._package.download(address, (percent) => {
        if (!this._isStopped) this.progress$.next(Math.floor(percent));
      });
      return true;
    }).pipe(falseOnFailure);
  }

  stopDownloading(): void {
    this._isStopped = true;
    this.progress$.next(0);
    this._package.stopDownload().catch(log);
  }

  /** Leads the client through the permission, where it is missing, to the system's installer. */
  checkAvailableInstallAndInstall(): void {
    defer(() => this._package.mayInstall())
      .pipe(
        concatMap((mayInstall) => this.openPromptModal(mayInstall ? 'install' : 'openSettings')),
        falseOnFailure,
      )
      .subscribe();
  }

  /** Answers whether the installer was started; ends without a value when the prompt goes before that. */
  openPromptModal(kind: InstallPromptKind): Observable<boolean> {
    return defer(() => import('./pages/install-prompt/install-prompt')).pipe(
      concatMap(({ showInstallPrompt }) =>
        showInstallPrompt(this._modals, kind, {
          allow: () => defer(() => this._package.openInstallSetting()).pipe(falseOnFailure),
          install: () => this.installApk(),
        }),
      ),
    );
  }

  /** Hands the downloaded package to the system's installer, but only one that is the bank's own. */
  installApk(): Observable<boolean> {
    return defer(async () => {
      if (!(await this._findPackage())) return false;
      if (!(await this._package.isGenuine())) {
        this.currentState$.next(UploadState.ErrorDownload);
        await this._package.discard();
        return false;
      }
      await this._package.install();
      this.installOverlay$.next(true);
      return true;
    }).pipe(falseOnFailure);
  }

  private _check(): void {
    if (!this._isPhone) {
      this.serviceInitialized$.next(false);
      return;
    }
    this.serviceInitialized$.next(null);
    this.initialization()
      .pipe(
        map(() => true),
        falseOnFailure,
      )
      .subscribe((isFinished) => this.serviceInitialized$.next(isFinished));
  }

  private async _findPackage(): Promise<boolean> {
    this.downloadingData = await this._package.downloaded();
    return this.downloadingData !== null;
  }
}

function isPlayStore(market: UpdateMarketModel): boolean {
  return market.PackageName === PACKAGE_PLAY_STORE;
}

function falseOnFailure(outcome$: Observable<boolean>): Observable<boolean> {
  return outcome$.pipe(
    defaultIfEmpty(false),
    catchError((error: unknown) => {
      log(error);
      return of(false);
    }),
  );
}
