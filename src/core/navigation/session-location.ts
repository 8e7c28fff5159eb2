import { Location, LocationStrategy } from '@angular/common';
import { inject, Service } from '@angular/core';
import { onSessionEnd } from '../reactive/session-end';
import { StorageService } from '../storage/storage.service';
import { BrowserBack } from './browser-back';
import { isInCabinet } from './in-cabinet';

const KEY = 'HISTORY_SINCE';
const HANDED_OVER = 'HANDED_OVER';
const MAIN = '/cabinet/main';
/** A transfer hands over a list of banks: more would fill the storage. */
const KEPT_STATES = 20;

/** What an entry bears: the router's number of it, and the time at which it was made. */
interface Stamp {
  navigationId?: number;
  at?: number;
}

/**
 * The browser's history outlives a session. What the pages have handed over to each other, such as a
 * recipient, therefore lies beside it and ends with the session; an entry older than that end leads
 * to the main page.
 */
@Service({ autoProvided: false })
export class SessionLocation extends Location {
  private readonly _storage = new StorageService();

  constructor() {
    // It has to listen first, to keep from the router the steps that close a layer.
    inject(BrowserBack);
    super(inject(LocationStrategy));
    onSessionEnd(() => {
      this._storage.reset(HANDED_OVER);
      // A moment later: the end of a client clears the storage.
      queueMicrotask(() => {
        try {
          sessionStorage.setItem(KEY, String(Date.now()));
        } catch {
          // A browser that refuses every write lets nobody in, so no client has left anything.
        }
      });
    });
    // An entry of another document is loaded anew.
    if (this._isStrange(super.getState())) this.replaceState(MAIN);
    // Unless the browser has kept that document whole, with all that the former client saw.
    addEventListener('pageshow', ({ persisted }) => {
      if (!persisted || !this._isStrange(super.getState())) return;
      document.documentElement.hidden = true;
      location.reload();
    });
  }

  override getState(): unknown {
    return this._whole(super.getState());
  }

  override go(path: string, query?: string, state?: object | null): void {
    super.go(path, query, this._stamped(state));
  }

  override replaceState(path: string, query?: string, state?: object | null): void {
    super.replaceState(path, query, this._stamped(state));
  }

  override subscribe(...[next, ...others]: Parameters<Location['subscribe']>) {
    return super.subscribe(
      (event) => {
        const isStrange = this._isStrange(event.state);
        next({
          ...event,
          ...(isStrange ? { url: MAIN, state: null } : { state: this._whole(event.state) }),
        });
      },
      ...others,
    );
  }

  private _isStrange(state: unknown): boolean {
    const at = (state as Stamp | null)?.at ?? Infinity;
    return at < Number(sessionStorage.getItem(KEY)) && isInCabinet(this.path());
  }

  private _stamped(state?: object | null): Stamp {
    const { navigationId, ...handedOver }: Stamp = { ...state };
    const at = Date.now();
    if (Object.keys(handedOver).length) {
      const latest = [...this._handedOver, [at, handedOver]].slice(-KEPT_STATES);
      this._storage.setValue(HANDED_OVER, latest);
    }
    return { navigationId, at };
  }

  private _whole(state: unknown): unknown {
    if (!state) return state;
    const { at, navigationId }: Stamp = state;
    const handedOver = this._handedOver.findLast(([time]) => time === at)?.[1];
    return { ...handedOver, navigationId };
  }

  private get _handedOver(): [number, object][] {
    return this._storage.getValue(HANDED_OVER) ?? [];
  }
}
