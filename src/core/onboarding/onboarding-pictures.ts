import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { log } from '../diagnostics/log';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { bankAddress } from '../requests/bank-address';

const CACHE = 'OnBoarding';

/** Pictures kept in the web view's response cache. Where it has none, no picture is ever there. */
@Service()
export class OnboardingPictures {
  private readonly _requests = inject(AnonymousRequestService);

  /** The kept picture; nobody is asked for it. */
  async find(path: string): Promise<Blob | undefined> {
    try {
      const kept = await (await caches.open(CACHE)).match(bankAddress(path));
      return kept?.ok ? await kept.blob() : undefined;
    } catch {
      return undefined;
    }
  }

  /** Fetches the picture unless it is kept. Never fails: the next call tries again. */
  async load(path: string): Promise<void> {
    const address = bankAddress(path);
    try {
      const cache = await caches.open(CACHE);
      if ((await cache.match(address))?.ok) return;
      const { Data, StatusCode } = await firstValueFrom(
        this._requests.getLocked<Blob>(address, { responseType: 'blob', isOptional: true }),
      );
      await cache.put(address, new Response(Data, { status: StatusCode }));
    } catch {
      log('A picture of the onboarding could not be loaded');
    }
  }
}
