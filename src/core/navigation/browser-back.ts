import { computed, DOCUMENT, effect, inject, Injector, Service, signal } from '@angular/core';
import { fromEvent, takeUntil, timer } from 'rxjs';
import { GoBackEventService } from './go-back-event.service';
import { Layers } from './layers';
import { Visits } from './visits';

/** How long the browser may take for a step, in ms. */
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
 * The same holds for a page that decides about steps back by itself, which is asked then, and where
 * a full history has dropped the entry to which Back leads: the page steps back as by its arrow.
 */
@Service()
export class BrowserBack {
  /**
   * Where the present entry stands in the browser's history, counted from this run's first one. Its
   * index doesn't last: a browser keeps some fifty entries, and each new one moves the others down then.
   */
  place = 0;

  /** Where the newest entry stands. */
  private _top = 0;
  private readonly _injector = inject(Injector);
  private readonly _layers = inject(Layers);
  private readonly _visits = inject(Visits);
  private readonly _window = inject(DOCUMENT).defaultView as Window;
  private readonly _navigation = this._window.navigation;
  private _step: Step = { byClient: true };
  /** While the browser is on its way back to the page: the page's entry. */
  private _returningTo: NavigationHistoryEntry | null = null;

  /** Runs once the browser has returned. */
  private _onReturn?: () => void;
  private readonly _pageBack = signal<(() => void) | undefined>(undefined);

  constructor() {
    // Browsers call the window's listeners in the order of their registration: see `SessionLocation`.
    this._window.addEventListener('popstate', (event) => this._onPopState(event), true);
    this._navigation.addEventListener('navigate', (event) => {
      this._step = { byClient: event.userInitiated };
    });
    this._navigation.addEventListener('currententrychange', ({ from, navigationType }) => {
      if (navigationType === 'replace') return;
      this._step.from = from;
      this.place += (this._navigation.currentEntry?.index ?? 0) - from.index;
      if (navigationType === 'push') this._top = this.place;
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

  /**
   * A step back by the application itself, which closes nothing and leads where the browser's Back does.
   * False when the browser no longer has the entry.
   */
  stepBack(): boolean {
    const below = this._visits.below(this.place);
    if (this._isLost(below)) return false;
    this._step = { byClient: false };
    this._window.history.go(below - this.place);
    return true;
  }

  /** What the page's arrow does. */
  goByArrow(): void {
    const pageBack = this._pageBack() ?? (() => this._injector.get(GoBackEventService).goBack());
    pageBack();
  }

  private _onPopState(event: PopStateEvent): void {
    const { byClient, from } = this._step;
    this._step = { byClient: true };
    const here = this._navigation.currentEntry;
    if (!from || !here) return;
    const steps = here.index - from.index;
    const isForward = steps > 0;

    if (this._returningTo) {
      event.stopImmediatePropagation();
      if (this._returningTo.key === here.key) {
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
      this._return(from);
    } else if (byClient && !isForward) {
      const below = this._visits.below(this.place - steps);
      if (this._pageBack() || this._isLost(below)) {
        event.stopImmediatePropagation();
        // Only then: a page that lets the client go replaces its own entry, not the one below.
        this._onReturn = () => this.goByArrow();
        this._return(from);
      } else if (below < this.place) {
        event.stopImmediatePropagation();
        this._stepOn(from, below - this.place);
      }
    }
  }

  /** Whether the browser has no entry there, or none any more. */
  private _isLost(place: number): boolean {
    return place <= this._top - this._window.history.length;
  }

  private _return(entry: NavigationHistoryEntry): void {
    this._returningTo = entry;
    const { committed, finished } = this._navigation.traverseTo(entry.key);
    // Fails when the application has meanwhile gone elsewhere: the entry is no more then.
    Promise.all([committed, finished]).catch(() => {
      if (this._returningTo !== entry) return;
      this._returningTo = null;
      this._onReturn = undefined;
    });
  }

  private _stepOn(from: NavigationHistoryEntry, entries: number): void {
    const here = this._navigation.currentEntry?.key;
    // Another site may take any time to come, and the entry stays the same meanwhile.
    timer(STEP_TIME)
      .pipe(takeUntil(fromEvent(this._window, 'beforeunload')))
      .subscribe(() => {
        // Nothing lies behind: the page that the client sees keeps its entry.
        if (this._navigation.currentEntry?.key === here) this._return(from);
      });
    this._step = { byClient: false };
    this._window.history.go(entries);
  }

  /** Behind this run's first entry lies another document: without a second one, Back would leave unheard. */
  private _keepInside(): void {
    const { history } = this._window;
    const below = (this._navigation.currentEntry?.index ?? 0) - 1;
    if (this._navigation.entries()[below]?.sameDocument) return;
    history.pushState(history.state, '');
    this._visits.changeLast({ place: this.place });
  }
}
