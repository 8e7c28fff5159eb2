import { Component, Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet, Routes } from '@angular/router';
import { Subject, throwError } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { AppLife } from '@bank/device/app-life';
import { BiometricFailure, BiometricPrompt } from '@bank/device/biometric-prompt';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { Seen } from '@bank/ui-kit/testing/seen';
import { UserCredentials } from '../model/user-credentials-model';
import { providePhone, ScriptedBank } from './scripted-bank';

const RECORD = 'USER_CREDENTIALS_STORE_KEY';

@Component({
  imports: [ModalPlacesComponent, RouterOutlet],
  template: '<router-outlet /><modal-places />',
})
class Root {}

/** For tests: a phone with a stored sign-in and a page on its screen. Time stands still until it is passed. */
export class PinStage extends Seen {
  readonly bank = new ScriptedBank();
  readonly secure = new Map<string, string>();
  readonly app = { pause$: new Subject<void>(), resume$: new Subject<void>() };
  readonly errorTexts = {
    initialized: true,
    dictionaryInited$: new Subject<void>(),
    initialize: () => undefined,
    explained: (error: unknown) => throwError(() => error),
  };
  /** Why the phone cannot check biometrics now. */
  unavailable?: BiometricFailure;
  /** Every biometric prompt that was opened. */
  readonly prompts: { pass(): void; fail(failure: BiometricFailure): void }[] = [];
  private _root?: ComponentFixture<Root>;

  constructor(record: UserCredentials) {
    super();
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    localStorage.clear();
    sessionStorage.clear();
    this.secure.set(RECORD, JSON.stringify({ Login: 'demo', Password: 'secret', ...record }));
    const prompt: BiometricPrompt = {
      isAvailable: async () => (this.unavailable ? Promise.reject(this.unavailable) : 'face'),
      show: () => new Promise((pass, fail) => this.prompts.push({ pass, fail })),
    };
    TestBed.configureTestingModule({
      providers: [
        this.bank.providers,
        providePhone(this.secure),
        provideUiKit(),
        provideRouter([]),
        { provide: BiometricPrompt, useValue: prompt },
        { provide: AppLife, useValue: this.app },
        { provide: ErrorDictionaryService, useValue: this.errorTexts },
      ],
    });
  }

  protected get root(): HTMLElement {
    return document.body;
  }

  get record(): UserCredentials | null {
    return JSON.parse(this.secure.get(RECORD) ?? 'null') as UserCredentials | null;
  }

  get url(): string {
    return TestBed.inject(Router).url;
  }

  /** Shows the page anew; every other address leads to an empty one. */
  async open(component?: Type<unknown>): Promise<void> {
    const routes: Routes = component ? [{ path: 'page', component }] : [];
    const router = TestBed.inject(Router);
    router.resetConfig([...routes, { path: '**', children: [] }]);
    this._root ??= TestBed.createComponent(Root);
    for (const url of ['/elsewhere', '/page']) {
      void router.navigateByUrl(url);
      await this.pass();
    }
  }

  async pass(ms = 50): Promise<void> {
    await vi.advanceTimersByTimeAsync(ms);
    // A view that was drawn may have asked the store, whose answer is drawn in turn.
    await vi.advanceTimersToNextFrame();
    await vi.advanceTimersByTimeAsync(1);
  }

  async tap(...names: string[]): Promise<void> {
    for (const name of names) {
      const button = this.button(name);
      if (!button) throw new Error(`There is no button "${name}" in: ${this.text}`);
      button.click();
      await this.pass(0);
    }
  }

  /** Types a PIN and waits until it counts as complete. */
  async enter(pin: string): Promise<void> {
    await this.tap(...pin);
    await this.pass(350);
  }

  /** From now on the secure store takes no writes, and does not say so. */
  refuseWrites(): void {
    this.secure.set = () => this.secure;
  }
}
