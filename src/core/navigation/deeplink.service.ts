import { Service } from '@angular/core';
import { DeepLink } from '@bank/device/deep-links';

/**
 * Keeps the link that opened the application until the main page acts on it. It belongs to the phone,
 * not to a session: the sign-in that it has to wait for must not lose it.
 */
@Service()
export class DeeplinkService {
  private _link: DeepLink | null = null;

  /** Replaces the waiting link by a copy of this one; nothing clears it. */
  set deepLink(link: DeepLink | null | undefined) {
    this._link = link ? (JSON.parse(JSON.stringify(link)) as DeepLink) : null;
  }

  get matchLink(): DeepLink | null {
    return this._link;
  }
}
