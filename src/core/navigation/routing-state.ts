import { inject, Service } from '@angular/core';
import {
  NavigationEnd,
  NavigationExtras,
  NavigationSkipped,
  Params,
  Router,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { onSessionEnd } from '../reactive/session-end';
import { tracked } from '../reactive/tracked';
import { BrowserBack } from './browser-back';
import { isInCabinet } from './in-cabinet';
import { Visits } from './visits';

/** Forms of one payment follow each other under addresses of the same kind, each a step of its own. */
const paymentForms = ['cabinet/template/create/payment/', '/cabinet/payment/create/'];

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
  private readonly _visits = inject(Visits);
  private _recording?: Subscription;
  private _isSteppingBack = false;

  constructor() {
    // No step back may lead to the pages of a session that has ended.
    onSessionEnd(() => (this._visits.list = this._visits.list.slice(-1)));
  }

  /** Starts recording. */
  loadRouting(): void {
    this._recording ??= this._router.events.subscribe((event) => {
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

  /** Makes the step back from the next page lead to another address than the present one. */
  replaceLastHistoryUrl(url: string | null | undefined): void {
    if (!url) return;
    const address = url.startsWith('/') ? url : `/${url}`;
    this._visits.changeLast({ url: address, place: this._browserBack.place });
  }

  /** Forgets everything visited since the last visit of this page. */
  trimHistory(url: string): void {
    const last = this._history.findLastIndex((visited) => pathOf(visited) === pathOf(url));
    if (last >= 0) this._visits.list = this._visits.list.slice(0, last + 1);
  }

  /** The pages under this path are done, and another page takes their place: no way back leads to them. */
  closeFlow(path: string, page: string): void {
    const { list } = this._visits;
    const first = list.findIndex(({ url }) => url.startsWith(path));
    if (first >= 0) this._visits.list = [...list.slice(0, first), { ...list[first], url: page }];
  }

  popHistory(): void {
    this._visits.list = this._visits.list.slice(0, -1);
  }

  /** Another page opens in place of the present one, to which no step back leads then. */
  replaceBy(page: string | unknown[], { way = 'Forward', ...options }: Replacement = {}): void {
    this.popHistory();
    void this._navigation[`navigate${way}`](page, { ...options, replaceUrl: true });
  }

  checkUrlsNotEqualWithoutParams(
    first: string | null | undefined,
    second: string | null | undefined,
  ): boolean {
    return !first || !second || pathOf(first) !== pathOf(second);
  }

  /** The page, out of these, from which the present flow was started. */
  getPureParentUrl(paths: readonly string[]): string | undefined {
    return this._history
      .map((url) => url.split(/[;?]/)[0])
      .findLast((path) => paths.includes(path));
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
      if (this._browserBack.stepBack()) return;
      this.popHistory();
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

  /** The tab bar gives a page's entry to the next, which may so lie below itself: Back goes on from there. */
  private _passOwnEntry(): void {
    const { place } = this._browserBack;
    const isBack =
      this._router.currentNavigation()?.trigger === 'popstate' &&
      place < (this._visits.list.at(-1)?.place ?? 0);
    this._visits.changeLast({ place });
    if (isBack) this._browserBack.goByArrow();
  }

  private _record(url: string): void {
    this.tabToggle(url);
    const { place } = this._browserBack;
    const { list } = this._visits;
    // No step back leads from a sign-in to the page on which a session has ended.
    const isSignedOut = list.length === 1 && isInCabinet(list[0].url) && !isInCabinet(url);
    const behind = isSignedOut ? [] : list.filter((visit) => visit.place <= place);
    if (!behind.length) this._visits.start = place;
    // What came after an earlier visit is done, such as the pages of a sent transfer.
    const earlier = behind.findIndex(
      (visit) =>
        pathOf(visit.url) === pathOf(url) && (!isPaymentForm(url) || visit === behind.at(-1)),
    );
    if (earlier >= 0) behind.splice(earlier);
    this._visits.list = [...behind, { url, place }];
  }

  private get _history(): string[] {
    return this._visits.list.map(({ url }) => url);
  }
}
