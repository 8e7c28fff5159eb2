import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CanActivateFn, provideRouter, Router } from '@angular/router';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { AppBackgroundService } from '@bank/core/platform/app-background.service';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { AuthenticatorGuardService } from '../authenticator-guard.service';
import { providePhone, ScriptedBank } from './scripted-bank';

/** Of the phone's secure store: its client's sign-in. */
export const RECORD = 'USER_CREDENTIALS_STORE_KEY';

/** For tests: the way into the cabinet and out of it, without any pages. A phone's client has chosen a PIN in the last run. */
export class CabinetDoor {
  readonly bank = new ScriptedBank();
  readonly router: Router;
  readonly secure = new Map([
    [RECORD, JSON.stringify({ Login: 'demo', Pin: '2580' })],
    ['SESSION_ID_STORAGE_KEY', '"of the last run"'],
  ]);
  /** Stands for the loading of the PIN pages. */
  pinPages = async (): Promise<boolean> => true;

  constructor(place: 'browser' | 'phone') {
    sessionStorage.clear();
    const guard: CanActivateFn = (route, state) =>
      inject(AuthenticatorGuardService).canActivate(route, state);
    const pages = [{ path: '**', children: [] }];
    TestBed.configureTestingModule({
      providers: [
        this.bank.providers,
        provideUiKit(),
        place === 'phone' ? providePhone(this.secure) : [],
        provideRouter([
          {
            path: 'cabinet',
            canActivate: [guard],
            canActivateChild: [() => inject(AuthenticatorGuardService).canActivateChild()],
            children: pages,
          },
          { path: 'pincode', canActivate: [() => this.pinPages()], children: pages },
          ...pages,
        ]),
        { provide: AppBackgroundService, useValue: {} },
        { provide: ErrorDictionaryService, useValue: { initialize: () => undefined } },
      ],
    });
    this.router = TestBed.inject(Router);
    TestBed.inject(AuthenticatorGuardService);
  }

  async go(url: string): Promise<string> {
    await this.router.navigateByUrl(url);
    return this.router.url;
  }

  arrivesAt(url: string): Promise<void> {
    return vi.waitFor(() => expect(this.router.url).toBe(url));
  }
}
