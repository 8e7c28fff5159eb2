import { computed, DOCUMENT, effect, inject, Service, signal } from '@angular/core';
import { fromEvent, takeUntil, timer } from 'rxjs';
import { Layers } from './layers';

/** How long a browser that does not announce its steps may take for one, in ms. */
const STEP_TIME = 500;

/** The last step through the browser's history, as the browser announced it. */
interface Step {
  /** Asked for by the client, not by a script. */
  byClient: boolean;
  from?: NavigationHistoryEntry | null;
}

/**
 * Hears the browser's Back before the router does. While something lies over the page, Back closes
 * the topmost layer, and the browser returns to the page's own entry; the router hears of neither.
 * The same holds for a page that decides about steps back by itself, which is asked then.
 */
@Service()
export class BrowserBack {
  /** Whether the last step through the browser's history was one forward. */
  wentForward = false;

  private readonly _layers = inject(Layers);
  private readonly _window = inject(DOCUMENT).defaultView as Window;
  /** Missing in older browsers: there, every step counts as the client's Back. */
  private readonly _navigation = this._window.navigation as Navigation | undefined;
  /** By an entry's key: how many entries below it Back has to pass. */
  private readonly _passed = new Map<string, number>();
  private _step: Step = { byClient: true };
  /** While the browser is on its way back to the page: the page's entry. */
  private _returningTo: NavigationHistoryEntry | 'next' | null = null;

  /** Runs once the browser has returned. */
  private _onReturn?: () => void;
  private readonly _pageBack = signal<(() => void) | undefined>(undefined);

  constructor() {
    // Capturing comes first at the window, whoever registered earlier.
    this._window.addEventListener('popstate', (event) => this._onPopState(event), true);
    this._navigation?.addEventListener('navigate', (event) => {
      this._step = { byClient: event.userInitiated };
    });
    this._navigation?.addEventListener('currententrychange', (event) => {
      this._step.from = event.from;
    });
    const isHeld = computed(() => this._layers.top() !== null || !!this._pageBack());
    effect(() => {
      if (isHeld()) this._keepInside();
    });
  }

  /** What happens in place of the browser's Back on the page that the client sees, if anything. */
  handOverTo(pageBack: (() => void) | undefined): void {
    this._pageBack.set(pageBack);
  }

  /** A step back by the application itself, which closes nothing. */
  stepBack(): void {
    this._step = { byClient: false };
    this._window.history.back();
  }

  /**
   * Tells that the page has stepped back within its own entry, so that the entry below shows what
   * the client has already left: the browser's Back passes it.
   */
  passEntryBelow(): void {
    const key = this._navigation?.currentEntry?.key;
    if (key) this._passed.set(key, (this._passed.get(key) ?? 0) + 1);
  }

  private _onPopState(event: PopStateEvent): void {
    const { byClient, from } = this._step;
    this._step = { byClient: true };
    const here = this._navigation?.currentEntry;
    const isForward = !!from && !!here && from.index < here.index;
    this.wentForward = isForward;

    if (this._returningTo) {
      event.stopImmediatePropagation();
      if (this._returningTo === 'next' || this._returningTo.key === here?.key) {
        const onReturn = this._onReturn;
        this._returningTo = null;
        this._onReturn = undefined;
        onReturn?.();
      } else {
        // Another press came in between.
        if (byClient && !isForward) this._layers.goBack();
        this._return(this._returningTo);
      }
    } else if (byClient && this._layers.top()) {
      event.stopImmediatePropagation();
      if (!isForward) this._layers.goBack();
      this._return(from ?? 'next');
    } else if (byClient && !isForward && this._pageBack()) {
      event.stopImmediatePropagation();
      // Only then: a page that lets the client go replaces its own entry, not the one below.
      this._onReturn = () => this._pageBack()?.();
      this._return(from ?? 'next');
    } else if (byClient && !isForward && from && this._passed.has(from.key)) {
      event.stopImmediatePropagation();
      this._stepOn(from, this._passed.get(from.key) ?? 0);
    }
  }

  private _return(entry: NavigationHistoryEntry | 'next'): void {
    this._returningTo = entry;
    const arrived = (): void => {
      if (this._returningTo !== entry) return;
      this._returningTo = null;
      this._onReturn = undefined;
    };
    if (entry === 'next' || !this._navigation) {
      this._window.history.forward();
      setTimeout(arrived, STEP_TIME);
    } else {
      // Fails when the application has meanwhile gone elsewhere: the entry is no more then.
      const { committed, finished } = this._navigation.traverseTo(entry.key);
      Promise.all([committed, finished]).catch(arrived);
    }
  }

  private _stepOn(from: NavigationHistoryEntry, entries: number): void {
    const here = this._navigation?.currentEntry?.key;
    // Another site may take any time to come, and the entry stays the same meanwhile.
    timer(STEP_TIME)
      .pipe(takeUntil(fromEvent(this._window, 'beforeunload')))
      .subscribe(() => {
        // Nothing lies behind: the page that the client sees keeps its entry.
        if (this._navigation?.currentEntry?.key === here) this._return(from);
      });
    this._window.history.go(-entries);
  }

  /** Behind this run's first entry lies another document: without a second one, Back would leave unheard. */
  private _keepInside(): void {
    const { history } = this._window;
    const below = (this._navigation?.currentEntry?.index ?? 0) - 1;
    const isFirst = this._navigation
      ? !this._navigation.entries()[below]?.sameDocument
      : history.length === 1;
    if (!isFirst) return;
    history.pushState(history.state, '');
    this.passEntryBelow();
  }
}
