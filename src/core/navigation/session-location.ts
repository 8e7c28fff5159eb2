import { Location, LocationStrategy } from '@angular/common';
import { inject, Service } from '@angular/core';
import { onSessionEnd } from '../reactive/session-end';
import { isInCabinet } from './in-cabinet';

const KEY = 'HISTORY_SINCE';
const MAIN = '/cabinet/main';

/** An entry's state, with the time at which it was made. */
type Stamped = Record<string, unknown> & { at?: number };

/**
 * The browser's history outlives a session, with all that the pages have handed over to each other.
 * An entry older than the last end of a session leads to the main page, and hands over nothing.
 */
@Service({ autoProvided: false })
export class SessionLocation extends Location {
  constructor() {
    super(inject(LocationStrategy));
    // A moment later: the end of a client clears the storage.
    onSessionEnd(() => queueMicrotask(() => sessionStorage.setItem(KEY, String(Date.now()))));
    // An entry of another document is loaded anew.
    if (this._isStrange(super.getState())) this.replaceState(MAIN);
  }

  override getState(): unknown {
    return withoutStamp(super.getState());
  }

  override go(path: string, query?: string, state?: object | null): void {
    super.go(path, query, { ...state, at: Date.now() });
  }

  override replaceState(path: string, query?: string, state?: object | null): void {
    super.replaceState(path, query, { ...state, at: Date.now() });
  }

  override subscribe(...[next, ...others]: Parameters<Location['subscribe']>) {
    return super.subscribe(
      (event) => {
        const isStrange = this._isStrange(event.state);
        next({
          ...event,
          ...(isStrange ? { url: MAIN, state: null } : { state: withoutStamp(event.state) }),
        });
      },
      ...others,
    );
  }

  private _isStrange(state: unknown): boolean {
    const at = (state as Stamped | null)?.at ?? Infinity;
    return at < Number(sessionStorage.getItem(KEY)) && isInCabinet(this.path());
  }
}

function withoutStamp(state: unknown): unknown {
  if (!state) return state;
  const own: Stamped = { ...state };
  delete own.at;
  return own;
}
