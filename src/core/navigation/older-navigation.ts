/** Where an entry of the browser's history stands: its own state holds it, so that a reload keeps it. */
interface Place {
  readonly key: string;
  /** Counted from the first entry of this document. */
  readonly index: number;
}

/** How long a browser may take for a step, in ms. */
const STEP_TIME = 500;

/**
 * What `BrowserBack` needs of `window.navigation`, for browsers that have only `window.history`.
 * Who has asked for a step, it can't tell.
 */
class OlderNavigation extends EventTarget {
  currentEntry: Place;
  private readonly _visited = new Map<string, Place>();

  constructor() {
    super();
    const keep = history.replaceState.bind(history);
    const add = history.pushState.bind(history);
    history.replaceState = (state, unused, url) =>
      keep({ ...state, place: this.currentEntry }, unused, url);
    history.pushState = (state, unused, url) => {
      const place = newPlace(this.currentEntry.index + 1);
      add({ ...state, place }, unused, url);
      this._enter(place, 'push');
    };
    this.currentEntry = placeOf() ?? newPlace(0);
    history.replaceState(history.state, '');
    // Before anybody else hears of the step.
    const hear = (): void => {
      const place = placeOf();
      // A link within the page brings none.
      if (place && place.key !== this.currentEntry.key) this._enter(place, 'traverse');
      // Without a step, a script has sent the event.
      else this.dispatchEvent(Object.assign(new Event('navigate'), { userInitiated: false }));
    };
    addEventListener('popstate', hear, true);
  }

  /** Up to the present one. */
  entries(): { sameDocument: boolean }[] {
    return Array.from({ length: this.currentEntry.index + 1 }, () => ({ sameDocument: true }));
  }

  traverseTo(key: string): { committed: Promise<void>; finished: Promise<void> } {
    const steps = (this._visited.get(key)?.index ?? 0) - this.currentEntry.index;
    // No steps would load the page anew.
    if (steps) history.go(steps);
    const arrival = new Promise<void>((arrive, fail) => {
      setTimeout(() => (this.currentEntry.key === key ? arrive() : fail()), STEP_TIME);
    });
    return { committed: arrival, finished: arrival };
  }

  private _enter(place: Place, navigationType: NavigationType): void {
    const from = this.currentEntry;
    this._visited.set(from.key, from);
    this.currentEntry = place;
    this.dispatchEvent(Object.assign(new Event('currententrychange'), { from, navigationType }));
  }
}

const placeOf = () => (history.state as { place?: Place } | null)?.place;
const newPlace = (index: number): Place => ({ key: String(Math.random()), index });

export function install(): void {
  Object.assign(window, { navigation: new OlderNavigation() });
}
