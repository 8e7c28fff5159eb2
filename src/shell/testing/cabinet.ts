import { Component, EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet } from '@angular/router';
import { config, firstValueFrom } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalErrorHandlerService } from '@bank/core/errors/global-error-handler.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { HttpErrorHandlerService } from '@bank/core/requests/http-error-handler.service';
import { RequestService } from '@bank/core/requests/request.service';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { plainText, Seen } from '@bank/ui-kit/testing/seen';
import { AppGoBackEventService } from '../back/app-go-back-event.service';
import { cabinetRoutes } from '../cabinet/cabinet.routes';
import { AppHttpErrorHandlerService } from '../errors/app-http-error-handler.service';

interface Page {
  ionViewWillEnter?(): void;
  ionViewDidEnter?(): void;
}

const PATIENCE = { timeout: 15_000, interval: 20 };
const TAPPABLE =
  'button, a, label, [role="button"], [role="combobox"], [role="tab"], [role="switch"]';

@Component({
  imports: [ModalPlacesComponent, RouterOutlet],
  template: '<router-outlet (activate)="enter($event)" /><modal-places />',
})
class Root {
  protected enter(page: Page): void {
    TestBed.inject(GoBackEventService).onActivPage.next(page);
    // The toolkit tells a page of its entering once the page has been drawn.
    setTimeout(() => {
      page.ionViewWillEnter?.();
      page.ionViewDidEnter?.();
    });
  }
}

/**
 * For tests: the cabinet's real routes and services against the stand-in bank, on a clock that goes.
 * Made once in a group of tests. One page lives at a time: the stack and the tab bar are for journeys.
 */
export class Cabinet extends Seen {
  readonly bank = new StandInBank();

  /** The main page's prompts stay away unless the tests are about them. */
  constructor(private readonly _options = { prompts: false }) {
    super();
    afterAll(() => (config.onUnhandledError = null));
  }

  protected get root(): HTMLElement {
    return document.body;
  }

  get url(): string {
    return TestBed.inject(Router).url;
  }

  /** Signs a demo client in and opens an address. */
  async enter(
    login: Parameters<StandInBank['signIn']>[0],
    url: string,
    providers: (Provider | EnvironmentProviders)[] = [],
  ): Promise<void> {
    const children = cabinetRoutes.map((route) =>
      route.children && !route.path ? { ...route, component: undefined } : route,
    );
    TestBed.configureTestingModule({
      providers: [
        provideUiKit(),
        provideRouter([{ path: 'cabinet', children }]),
        { provide: GoBackEventService, useExisting: AppGoBackEventService },
        { provide: HttpErrorHandlerService, useExisting: AppHttpErrorHandlerService },
        providers,
      ],
    });
    // What a page leaves to the error dialog.
    const errors = TestBed.inject(GlobalErrorHandlerService);
    config.onUnhandledError = (error) => {
      if (!(error instanceof HttpError)) throw error;
      errors.handleError(error);
    };
    await this.bank.signIn(login);
    const texts = TestBed.inject(ErrorDictionaryService);
    texts.initialize(TestBed.inject(RequestService).SessionId);
    await firstValueFrom(texts.dictionaryInited$);
    if (!this._options.prompts) {
      localStorage.setItem('hideOnEnterScreens', 'true');
      sessionStorage.setItem('notifyWasShown', 'true');
    }
    // Drawn first: a page that has no place yet is made only after its navigation, without its state.
    await TestBed.createComponent(Root).whenStable();
    await this.open(url);
  }

  async open(url: string): Promise<void> {
    await TestBed.inject(Router).navigateByUrl(url);
  }

  /** Sets off for a page whose code never comes: the present one is still there. */
  async setOff(): Promise<void> {
    const router = TestBed.inject(Router);
    router.resetConfig([
      { path: 'next', loadComponent: () => new Promise<never>(() => undefined) },
    ]);
    void router.navigateByUrl('/next');
    await new Promise((resolve) => setTimeout(resolve));
  }

  /** Waits until the expectations hold. */
  until<Result>(holds: () => Result | Promise<Result>): Promise<Result> {
    return vi.waitFor(holds, PATIENCE);
  }

  async sees(text: string): Promise<void> {
    await this.until(() => expect(this.text).toContain(text));
  }

  /** Taps the topmost thing whose name holds this text, once it takes taps. */
  async tap(name: string): Promise<void> {
    (await this._named(TAPPABLE, name)).click();
  }

  /** The second tap finds the screen as the first one did. */
  async doubleTap(name: string): Promise<void> {
    const target = await this._named(TAPPABLE, name);
    target.click();
    target.click();
  }

  /** Puts a text into the field with this label, leaves it, and gives it. */
  async fill(label: string, text: string): Promise<HTMLInputElement> {
    const field = await this._named<HTMLInputElement>('input, textarea', label);
    field.focus();
    field.value = text;
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    field.blur();
    return field;
  }

  /** The phone's button. */
  back(): void {
    TestBed.inject(GoBackEventService).goBack();
  }

  private _named<Found extends HTMLElement>(selector: string, name: string): Promise<Found> {
    return this.until(() => {
      const found = this.all<Found>(selector).findLast((one) => nameOf(one).includes(name));
      if (!found) throw new Error(`There is no "${name}" in: ${this.text}`);
      if (found.matches(':disabled') || found.closest('[inert], .is-opening')) {
        throw new Error(`"${name}" takes no taps`);
      }
      return found;
    });
  }
}

function nameOf(element: HTMLElement): string {
  const labels = [...((element as Partial<HTMLInputElement>).labels ?? [])];
  return [element.getAttribute('aria-label'), ...[element, ...labels].map(plainText)].join(' ');
}
