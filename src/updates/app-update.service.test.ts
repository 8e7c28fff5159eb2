/*
 * Runs the update service with a stubbed phone, server and browser, and checks what it concludes,
 * how it treats a downloaded package and where a screen's button leads. A test describes only what
 * differs from the usual situation; checked builds the providers from that, creates the service
 * and waits until its check has ended. The mocks open, download, discard and install are shared
 * between the tests and record what was done, so they are cleared before each one.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { EMPTY, first, firstValueFrom, Observable, of, throwError } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { AppPackage } from '@bank/device/app-package';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { AppUpdateService, IS_PLAY_STORE_BUILD } from './app-update.service';
import { UpdateSettingsRecord } from './model/update-settings-model';
import { UploadState } from './model/upload-state';
import { CriticalUpdatePageComponent } from './pages/critical-update-page/critical-update-page';
import { UpdateSuggestionPageComponent } from './pages/update-suggestion-page/update-suggestion-page';
import { UpdateBannerComponent } from './widgets/update-banner/update-banner';

/**
 * What departs from the usual case; a field left out keeps the default that checked fills in.
 */
interface Situation {
  settings?: UpdateSettingsRecord;
  /** In place of the bank's files. */
  reply?: Observable<never>;
  /**
   * Laid over the default phone method by method, so a case names only those that it changes.
   */
  phone?: Partial<AppPackage>;
  markets?: string[];
  isStoreBuild?: boolean;
}

const PLATFORM = 'com.android.vending';
/**
 * The flag is text; the boolean true doesn't count, as one of the cases below shows.
 */
const inStore = { available_playstore: 'true' };
/**
 * A phone on which a package of this version has already been downloaded.
 */
const holding = (versionName: string) => ({ downloaded: async () => ({ versionName }) });
/**
 * A name that isn't listed makes the promise reject, whereas the default phone answers false, so
 * the service meets both ways of saying that a store is absent.
 */
const installed = (...names: string[]) => ({
  isInstalled: async (name: string) => names.includes(name) || Promise.reject(new Error(name)),
});

const open = vi.fn();
/**
 * Never settles, so a download stays under way and the tests see only that it was started.
 */
const download = vi.fn(() => new Promise<never>(() => undefined));
const discard = vi.fn(async () => undefined);
const install = vi.fn(async () => undefined);

// Drops the recorded calls but leaves the implementations in place.
beforeEach(() => vi.clearAllMocks());

/** Version 1.9.0 is installed, and 1.10.0 is out. */
async function checked(situation: Situation = {}): Promise<AppUpdateService> {
  const { markets = [PLATFORM, 'second', 'first'] } = situation;
  // The case's own settings are spread last, so it can also take a value away: an app_url_download
  // of undefined overwrites the default address.
  const settings = {
    actualVersion: '1.10.0',
    criticalVersion: '1.0.0',
    app_url_download: 'https://bank.example/app.apk',
    ...situation.settings,
  };
  // The order falls with the position: in the default list the platform's store gets 0, "second"
  // -1 and "first" -2. With both others installed, "first" therefore wins by the lowest order, not
  // by its place in the list.
  const texts = {
    button_title_reject: 'Как обновить',
    external_instruction_link: 'to:instruction',
    list_of_markets: markets.map((name, index) => ({
      package_name: name,
      url: `to:${name}`,
      order: -index,
    })),
  };
  // One function serves both files, told apart by the end of the address; a given reply takes the
  // place of both.
  const get = (url: string) =>
    situation.reply ?? of({ Data: url.endsWith('settings_update.json') ? settings : texts });
  const phone: Partial<AppPackage> = {
    installedVersion: async () => '1.9.0',
    isInstalled: async () => false,
    downloaded: async () => null,
    isGenuine: async () => true,
    download,
    discard,
    install,
    ...situation.phone,
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DeviceFacts, useValue: { isPhone: true } },
      { provide: AppPackage, useValue: phone },
      { provide: AnonymousRequestService, useValue: { get } },
      { provide: IS_PLAY_STORE_BUILD, useValue: !!situation.isStoreBuild },
      { provide: InAppBrowser, useValue: { open } },
      { provide: ModalService, useValue: { isOpenCalendarModel: of(false) } },
      { provide: GoBackEventService, useValue: {} },
    ],
  });
  // Has to follow the configuration, because injecting creates the service from these providers.
  const updates = TestBed.inject(AppUpdateService);
  await checkEnded();
  return updates;
}

/**
 * The subject holds null while the check runs and its outcome afterwards. If the check has already
 * ended, the promise resolves with the value at hand.
 */
function checkEnded(): Promise<unknown> {
  const { serviceInitialized$ } = TestBed.inject(AppUpdateService);
  return firstValueFrom(serviceInitialized$.pipe(first((value) => value !== null)));
}

describe('the update check', () => {
  const fails = () => Promise.reject(new Error('no'));

  // Versions compare number by number: 1.10.0 is newer than 1.9.0, though as text it would sort
  // before it. An installed version equal to the critical one is forced, while 1.9.0 against a
  // critical 1.8.99 is only suggested.
  it.each<[string, Situation, string]>([
    ['a newer version', {}, 'suggested'],
    ['the same version', { settings: { actualVersion: '1.9.0' } }, 'current'],
    ['exactly the critical version', { settings: { criticalVersion: '1.9.0' } }, 'forced'],
    ['a version just above it', { settings: { criticalVersion: '1.8.99' } }, 'suggested'],
    ['a file without the address', { settings: { app_url_download: undefined } }, 'failed'],
    ['an unreadable file', { reply: throwError(() => new Error('404')) }, 'failed'],
    ['a request that was cut', { reply: EMPTY }, 'failed'],
    ['a phone that tells no version', { phone: { installedVersion: fails } }, 'failed'],
    ['a stale package that stays', { phone: { ...holding('1.9.5'), discard: fails } }, 'failed'],
  ])('with %s', async (_what, situation, expected) => {
    const { serviceInitialized$, criticalUpdateNeed, updateAvailable } = await checked(situation);
    // Forced is asked first, so it hides a suggestion that may hold as well; the next line lets a
    // failed check outweigh both.
    const found = criticalUpdateNeed ? 'forced' : updateAvailable ? 'suggested' : 'current';
    expect(serviceInitialized$.value ? found : 'failed').toBe(expected);
  });

  // Only a package of the version on offer, 1.10.0, is kept. One of 1.9.5 is newer than the
  // installed 1.9.0 and is still discarded.
  it.each([
    ['1.10.0', UploadState.AwaitInstalling, 0],
    ['1.9.5', UploadState.AwaitDownloading, 1],
  ])('finds a package of %s: "%s"', async (version, state, discards) => {
    const updates = await checked({ phone: holding(version) });
    expect(updates.currentState$.value).toBe(state);
    expect(discard).toHaveBeenCalledTimes(discards);
  });
});

describe('a package', () => {
  it.each(['http://bank.example/app.apk', ''])('is not taken from "%s"', async (address) => {
    const updates = await checked({ settings: { app_url_download: address } });
    updates.downloading();
    // The refusal shows up in the state and not in a returned value, so the test polls for it.
    await vi.waitFor(() => expect(updates.currentState$.value).toBe(UploadState.ErrorDownload));
    expect(download).not.toHaveBeenCalled();
  });

  it('that somebody else has signed is discarded, not installed', async () => {
    // The package has the version on offer, so only the answer of isGenuine can stop it here.
    const updates = await checked({
      phone: { ...holding('1.10.0'), isGenuine: async () => false },
    });
    // A refusal arrives as the value false, not as an error of the stream.
    expect(await firstValueFrom(updates.installApk())).toBe(false);
    expect(install).not.toHaveBeenCalled();
    expect(discard).toHaveBeenCalledOnce();
    expect(updates.currentState$.value).toBe(UploadState.ErrorDownload);
  });
});

// Each case ends in one of three ways: a store's address, the instruction or a download. In the
// cases of a store build the button leads to the platform's store or to the instruction, not to a
// download.
describe('the way to the update', () => {
  const forced = CriticalUpdatePageComponent;
  const banner = UpdateBannerComponent;
  const suggestion = UpdateSuggestionPageComponent;

  // prettier-ignore
  it.each<[string, Type<unknown>, Situation, label: string, target: string]>([
    ["forced, in the platform's store", forced, { settings: inStore, isStoreBuild: true }, 'Обновить приложение', `to:${PLATFORM}`],
    ['forced, a store build without its store', forced, { isStoreBuild: true, phone: installed('first') }, 'Как обновить', 'to:instruction'],
    ['forced, neither a store nor a package', forced, { settings: { app_url_download: '' } }, 'Как обновить', 'to:instruction'],
    ['forced, two other stores', forced, { phone: installed('second', 'first') }, 'Обновить приложение', 'to:first'],
    ['forced, a flag that is not the exact text', forced, { settings: { available_playstore: true } }, 'Загрузить', 'download'],
    ["forced, no address of the platform's store", forced, { settings: inStore, markets: [] }, 'Загрузить', 'download'],
    ["the banner, in the platform's store", banner, { settings: inStore }, 'Обновите приложение', `to:${PLATFORM}`],
    ['the banner, a store build without its store', banner, { isStoreBuild: true }, 'Обновите приложение', 'to:instruction'],
    ['suggested, another store', suggestion, { phone: installed('second') }, 'Обновить приложение', 'to:second'],
    ['suggested, no store', suggestion, {}, 'Загрузить', 'download'],
  ])('%s', async (_what, screen, situation, label, target) => {
    // Sets up the providers too, so the screen must be created after it and shares the service
    // whose check has ended.
    await checked(situation);
    const fixture = TestBed.createComponent(screen);
    await checkEnded();
    await fixture.whenStable();
    // The button that leads to the update is the last one, whatever buttons the screen has before
    // it.
    const button = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].at(-1);
    expect(button?.textContent).toContain(label);

    button?.click();
    // Opened addresses and started downloads are put into one list, so the tap must have led to
    // exactly one of them.
    await vi.waitFor(() =>
      expect([...open.mock.calls.map(([url]) => url), ...download.mock.calls.map(() => 'download')]).toEqual([target]),
    );
  });
});
