import { inject, Service } from '@angular/core';
import { firstValueFrom, timeout } from 'rxjs';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { HttpError } from '@bank/core/requests/http-error';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { FORMER_REGISTRATIONS } from './push-keys';
import { SdpSmsTrafficService } from './sdp-sms-traffic.service';

/** What the provider gives for a registration, and wants to see for its removal. */
interface ProviderKeys {
  tokenSD?: string | null;
  appIdSD?: string | null;
}

export interface Registration extends ProviderKeys {
  token: string;
  phone: string;
}

/**
 * The registrations of clients who have left, until the provider has confirmed that it has dropped
 * them. They are about the phone: it keeps them beyond the session, and beyond the application's end.
 */
@Service()
export class FormerRegistrations {
  private readonly _store = inject(PhonePreferences);
  private readonly _provider = inject(SdpSmsTrafficService);

  async areLeft(): Promise<boolean> {
    return (await this._read()).length > 0;
  }

  async add(registration: Registration): Promise<void> {
    await this._write([...(await this._read()), registration]);
  }

  /**
   * Asks the provider to drop them. What it refuses is left for another try, perhaps with somebody's
   * newer `keys`. Fails without an answer: the removal may yet arrive, and take a newer registration along.
   */
  async remove(keys?: ProviderKeys): Promise<void> {
    const all = await this._read();
    if (!all.length) return;
    const failures = await Promise.all(all.map((one) => this._remove(one, keys)));
    await this._write(all.filter((_, index) => failures[index]));
    if (failures.some((failure) => failure && !isRefusal(failure))) throw new HttpError();
  }

  /** The provider knows the phone as somebody else's now. */
  forget(): Promise<void> {
    return this._store.remove(FORMER_REGISTRATIONS);
  }

  private async _remove(registration: Registration, keys?: ProviderKeys): Promise<unknown> {
    const { token, phone, tokenSD, appIdSD } = registration;
    this._provider.setSdpAuthorizedData({
      tokenSD: keys?.tokenSD || tokenSD,
      appIdSD: keys?.appIdSD || appIdSD,
    });
    const removed$ = this._provider.sdpDeleteToken(token, phone).pipe(timeout(GIVE_UP_AFTER));
    return firstValueFrom(removed$).then(
      () => null,
      (failure: unknown) => failure,
    );
  }

  private async _read(): Promise<Registration[]> {
    return JSON.parse((await this._store.get(FORMER_REGISTRATIONS)) ?? '[]') as Registration[];
  }

  private _write(left: readonly Registration[]): Promise<void> {
    return left.length
      ? this._store.set(FORMER_REGISTRATIONS, JSON.stringify(left))
      : this.forget();
  }
}

/** Whether the provider has answered: its own error has no status. */
function isRefusal(failure: unknown): boolean {
  const { StatusCode = 400 } = failure as HttpError;
  return failure instanceof HttpError && StatusCode >= 400 && StatusCode !== 504;
}
