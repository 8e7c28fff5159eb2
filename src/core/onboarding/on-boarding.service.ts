import { inject, Service } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { Environment } from '../settings/environment';
import { readPlainKey, writePlainKey } from '../storage/plain-keys';
import { parseJsonSafe, toArrayIfObject } from '../utils/object-utils';
import { OnboardingPictures } from './onboarding-pictures';
import { OnboardingKind, OnboardingPopupModel } from './onboarding-popup-model';
import { readOnboarding } from './read-onboarding';

/** The items last read, with what has been seen of them on this phone. */
const ONBOARDING_MODEL = 'ONBOARDING_MODEL';

const VERSION_BY_SYSTEM: Record<string, keyof OnboardingPopupModel> = {
  Android: 'VersionAndroid',
  iOS: 'VersioniOS',
  '': 'VersionAdaptive',
};

/** Chooses which of the bank's announcements to show, and remembers those that have been seen. */
@Service()
export class OnBoardingService {
  private readonly _requests = inject(AnonymousRequestService);
  private readonly _pictures = inject(OnboardingPictures);
  private readonly _versionField = VERSION_BY_SYSTEM[inject(DeviceFacts).system];

  /**
   * The one item that is due, or none. It waits for no picture: an item comes only when all of its
   * pictures are on the phone, and the missing ones are fetched for a later call.
   */
  getOnBoardingModel(
    onlyFunctional = false,
    includeViewed = false,
  ): Observable<OnboardingPopupModel[]> {
    return readOnboarding(this._requests).pipe(
      switchMap(async (items) => {
        this._loadPictures(items);
        this._mergeWithStored(items);
        const due = items.filter(
          (item) => this._isForThisVersion(item) && (includeViewed || item.notShownYet),
        );
        const chosen = choose(due, onlyFunctional);
        return chosen && (await this._fillPictures(chosen)) ? [chosen] : [];
      }),
    );
  }

  /** Fetches the pictures that the bank wants on the phone before anybody asks for them. */
  initLoadChosenImages(): void {
    readOnboarding(this._requests).subscribe((items) =>
      this._loadPictures(items.filter(({ downloadOnStart }) => downloadOnStart)),
    );
  }

  setStatusViewedForOnBoarding(items: readonly OnboardingPopupModel[]): void {
    const stored = storedItems();
    for (const item of stored) {
      if (items.some(({ Id }) => Id === item.Id)) item.notShownYet = false;
    }
    store(stored);
  }

  private _loadPictures(items: readonly OnboardingPopupModel[]): void {
    for (const { urlImg } of items.flatMap(({ Screen }) => Screen ?? [])) {
      if (urlImg) void this._pictures.load(urlImg);
    }
  }

  private _mergeWithStored(items: readonly OnboardingPopupModel[]): void {
    const stored = storedItems();
    for (const item of items) {
      item.notShownYet = stored.find(({ Id }) => Id === item.Id)?.notShownYet ?? true;
    }
    store(items);
  }

  private _isForThisVersion(item: OnboardingPopupModel): boolean {
    if (item.type === OnboardingKind.Product) return true;
    return isFunctional(item) && item[this._versionField] === Environment.appVersion;
  }

  /** Whether every screen has got its picture. */
  private async _fillPictures({ Screen = [] }: OnboardingPopupModel): Promise<boolean> {
    for (const screen of Screen) {
      screen.blob = screen.urlImg ? await this._pictures.find(screen.urlImg) : undefined;
    }
    return Screen.every(({ blob }) => blob);
  }
}

function isFunctional({ type }: OnboardingPopupModel): boolean {
  return type === OnboardingKind.Functional;
}

/** While there is news of this version the bank's order counts, afterwards the offers' priority. */
function choose(
  items: readonly OnboardingPopupModel[],
  onlyFunctional: boolean,
): OnboardingPopupModel | undefined {
  if (items.some(isFunctional)) return items[0];
  if (onlyFunctional) return undefined;
  const rank = ({ priority }: OnboardingPopupModel): number => priority ?? Number.MAX_VALUE;
  return [...items].sort((first, second) => rank(first) - rank(second))[0];
}

function storedItems(): OnboardingPopupModel[] {
  const stored = parseJsonSafe(readPlainKey(ONBOARDING_MODEL)) as OnboardingPopupModel[] | null;
  return toArrayIfObject(stored).filter(Boolean);
}

/** No items may mean a file that could not be read: what has been seen must not come back for that. */
function store(items: readonly OnboardingPopupModel[]): void {
  if (items.length) writePlainKey(ONBOARDING_MODEL, JSON.stringify(items));
}
