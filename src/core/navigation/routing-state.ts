import { inject, Service } from '@angular/core';
import {
  NavigationEnd,
  NavigationExtras,
  NavigationSkipped,
  NavigationStart,
  Params,
  Router,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { onSessionEnd } from '../reactive/session-end';
import { tracked } from '../reactive/tracked';
import { BrowserBack } from './browser-back';
import { isInCabinet } from './in-cabinet';

/** Forms of one payment follow each other under addresses of the same kind, each a step of its own. */
const paymentForms = ['cabinet/template/create/payment/', '/cabinet/payment/create/'];

/** Where a client fills in an order. */
const orderForm =
  /^\/cabinet\/(payment\/(create\/[^/]+\/|repeat\/|pay-qr)|template\/[^/]+\/|transfer\/)/;

const isPaymentForm = (url: string): boolean => paymentForms.some((part) => url.includes(part));
const pathOf = (url: string): string => url.split('?')[0];

interface Replacement extends NavigationExtras {
  way?: 'Forward' | 'Back' | 'Root';
  animated?: boolean;
}

/** Where the client has been, without loops: visiting a page again forgets what came after it. */
@Service()
export class RoutingState {
  /** How deep the present page lies: the pieces of its address, the empty one before the first "/" included. */
  @tracked accessor UrlLevel: number | undefined = undefined;

  private readonly _router = inject(Router);
  private readonly _navigation = inject(NavController);
  private readonly _browserBack = inject(BrowserBack);
  @tracked private accessor _history: string[] = [];
  /** By a page's path: where it stands in the browser's own history. */
  private readonly _places = new Map<string, number>();
  private _recording?: Subscription;
  private _isSteppingBack = false;
  /** The browser returns to an entry of its own: the client has been at that page. */
  private _isReturning = false;

  constructor() {
    // No step back may lead to the pages of a session that has ended.
    onSessionEnd(() => {
      this._history = this._history.slice(-1);
      this._places.clear();
    });
  }

  /** Starts recording. */
  loadRouting(): void {
    this._recording ??= this._router.events.subscribe((event) => {
      if (event instanceof NavigationStart) this._isReturning = !!event.restoredState;
      if (event instanceof NavigationEnd) this._record(event.urlAfterRedirects);
      if (event instanceof NavigationSkipped) this._passOwnEntry();
    });
  }

  getHistory(): string[] {
    return this._history;
  }

  /** The page itself when it is the first, and after a sign-in that of the sign-in: see `hasPageBehind`. */
  getPreviousUrl(): string {
    return this._history.at(-2) ?? this._history.at(-1) ?? '/index';
  }

  /** Whether one of the cabinet's lies behind: none does after a reload, or when the sign-in has led here. */
  get hasPageBehind(): boolean {
    return this._history.length > 1 && isInCabinet(this.getPreviousUrl());
  }

  /**
   * The address at which a tapped message opens its page: one of a second visit, where a return to the
   * first would end an order's form above it.
   */
  above(url: string): string {
    const [path] = url.split(/[?#]/);
    const first = this._history.findIndex((visited) => pathOf(visited) === path);
    const hasForm = first >= 0 && this._history.slice(first + 1).some((one) => orderForm.test(one));
    return hasForm ? url.replace(path, `${path};visit=2`) : url;
  }

  /** Makes the step back from the next page lead to another address than the present one. */
  replaceLastHistoryUrl(url: string | null | undefined): void {
    if (!url || !this._history.length) return;
    this._history = [...this._history.slice(0, -1), url.startsWith('/') ? url : `/${url}`];
    this._places.set(pathOf(this._history.at(-1) ?? ''), this._browserBack.place);
  }

  /** Forgets everything visited since the first visit of this page. */
  trimHistory(url: string): void {
    const first = this._history.findIndex((visited) => pathOf(visited) === pathOf(url));
    if (first >= 0) this._history = this._history.slice(0, first + 1);
  }

  /** The pages under this path are done, and another page takes their place: no way back leads to them. */
  closeFlow(path: string, page: string): void {
    const first = this._history.findIndex((url) => url.startsWith(path));
    if (first < 0) return;
    const place = this._places.get(pathOf(this._history[first])) ?? this._browserBack.place;
    this._places.set(page, place);
    this._history = [...this._history.slice(0, first), page];
  }

  popHistory(): void {
    this._history = this._history.slice(0, -1);
  }

  /** Another page opens in place of the present one, to which no step back leads then. */
  replaceBy(page: string | unknown[], { way = 'Forward', ...options }: Replacement = {}): void {
    this.popHistory();
    void this._navigation[`navigate${way}`](page, { ...options, replaceUrl: true });
  }

  /** The previous page opens in this one's place: no way back may lead to it a second time. */
  giveWayToPrevious(): void {
    this.popHistory();
    this._browserBack.passEntryBelow();
  }

  checkUrlsNotEqualWithoutParams(
    first: string | null | undefined,
    second: string | null | undefined,
  ): boolean {
    return !first || !second || pathOf(first) !== pathOf(second);
  }

  /** The page, out of these, from which the present flow was started. */
  getPureParentUrl(paths: readonly string[]): string | undefined {
    return this._history.map(pathOf).findLast((path) => paths.includes(path));
  }

  /**
   * The step back to the previous page. Calls during a step are ignored. The first argument has
   * lost its meaning and stays for its callers.
   */
  toBack(_inside = false, state?: Record<string, unknown> | null, queryParams?: Params): void {
    if (this._isSteppingBack) return;
    if (isInCabinet(this._history.at(-1) ?? '') && !this.hasPageBehind) {
      void this._navigation.navigateBack('/cabinet/main', { replaceUrl: true });
      return;
    }
    const previous = this.getPreviousUrl();
    if (isPaymentForm(previous)) {
      this.popHistory();
      this._browserBack.stepBack();
      return;
    }

    this._isSteppingBack = true;
    const [path, query] = previous.split('?');
    const address = query === undefined ? previous.replaceAll('%7C', '|') : path;
    this._navigation
      .navigateBack(address, {
        replaceUrl: true,
        state: state ?? undefined,
        queryParams: query === undefined ? undefined : queryParams,
      })
      .catch(() => undefined)
      .finally(() => (this._isSteppingBack = false));
  }

  /** Sets the depth by the address of the tab. */
  tabToggle(url: string): void {
    this.UrlLevel = url.split('/').length;
  }

  /**
   * A page that was opened anew above itself, as the main page after a payment, has two entries in a
   * row: Back would do nothing.
   */
  private _passOwnEntry(): void {
    const isStep = this._router.currentNavigation()?.trigger === 'popstate';
    if (isStep && !this._browserBack.wentForward) this._browserBack.stepBack();
  }

  private _record(url: string): void {
    this.tabToggle(url);
    // The page on which a session ended would cut the next session's list short when it is visited again.
    if (!isInCabinet(url) && this._history.length === 1 && isInCabinet(this._history[0])) {
      this._history = [];
    }
    if (!isPaymentForm(url)) this._visitAgain(url);
    else if (this._isReturning) this._returnTo(url);
    const last = this._history.at(-1);
    if (last !== undefined && pathOf(last) === pathOf(url)) return this.replaceLastHistoryUrl(url);
    // Back from the page that a reload has opened: what appears lies before it, not behind it.
    const isBefore =
      this._isReturning && !this._browserBack.wentForward && this._history.length === 1;
    this._history = isBefore ? [url] : [...this._history, url];
  }

  /**
   * What came after the first visit is done, such as the pages of a sent transfer: the browser's Back
   * leads to none of them.
   */
  private _visitAgain(url: string): void {
    const path = pathOf(url);
    const { place } = this._browserBack;
    if (!this._isReturning && this._history.some((visited) => pathOf(visited) === path)) {
      this._browserBack.passDownTo(this._places.get(path) ?? place);
    }
    this._places.set(path, place);
    this.trimHistory(url);
  }

  /** Of several visits the last one counts. */
  private _returnTo(url: string): void {
    const last = this._history.findLastIndex((visited) => pathOf(visited) === pathOf(url));
    if (last >= 0) this._history = this._history.slice(0, last + 1);
  }
}
