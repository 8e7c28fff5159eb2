import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationSkipped, NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { SessionEnds } from '../reactive/session-end';
import { BrowserBack } from './browser-back';
import { RoutingState } from './routing-state';

describe('the history of visited pages', () => {
  const events = new Subject<NavigationStart | NavigationEnd | NavigationSkipped>();
  const currentNavigation = () => ({ trigger: 'popstate' });
  const navigateBack = vi.fn(() => Promise.resolve(true));
  const browser = { stepBack: vi.fn(), passDownTo: vi.fn(), wentForward: false, place: 0 };
  let state: RoutingState;

  const visit = (...urls: string[]): void => {
    for (const url of urls) events.next(new NavigationEnd(1, url, url));
  };

  beforeEach(() => {
    vi.clearAllMocks();
    browser.place = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { events, currentNavigation } },
        { provide: NavController, useValue: { navigateBack } },
        { provide: BrowserBack, useValue: browser },
      ],
    });
    state = TestBed.inject(RoutingState);
    state.loadRouting();
  });

  it.each([
    ['a page visited again', ['/a', '/b', '/c', '/b'], ['/a', '/b']],
    ['a page once, with its present query', ['/a', '/b?x=1', '/b?x=2'], ['/a', '/b?x=2']],
    [
      'the forms of one payment, each a step of its own',
      ['/a', '/cabinet/payment/create/1', '/b', '/cabinet/payment/create/1'],
      ['/a', '/cabinet/payment/create/1', '/b', '/cabinet/payment/create/1'],
    ],
  ])('holds %s', (_what, urls, history) => {
    visit(...urls);
    expect(state.getHistory()).toEqual(history);
  });

  it.each([
    [[], '/index'],
    [['/a'], '/a'],
    [['/a', '/b'], '/a'],
  ])('of %j, the page before is %s', (urls, previous) => {
    visit(...urls);
    expect(state.getPreviousUrl()).toBe(previous);
  });

  it("forgets what came after a group of vendors when the browser's Back has led to it", () => {
    const group = '/cabinet/payment/create/1';
    visit('/cabinet/payment', group, '/cabinet/smart-search/find');
    events.next(new NavigationStart(4, group, 'popstate', { navigationId: 2 }));
    visit(group);
    expect(state.getHistory()).toEqual(['/cabinet/payment', group]);
  });

  it.each([
    ['Forward', true, ['/cabinet/main/card', '/cabinet/main/card/7']],
    ['Back', false, ['/cabinet/main/card/7']],
  ])("puts what the browser's %s shows in its place after a reload", (_, forward, history) => {
    browser.wentForward = forward;
    visit('/cabinet/main/card');
    events.next(new NavigationStart(2, '/cabinet/main/card/7', 'popstate', { navigationId: 9 }));
    visit('/cabinet/main/card/7');
    expect(state.getHistory()).toEqual(history);
  });

  it.each([
    ['Back passes', false],
    ['Forward keeps', true],
  ])('%s a second entry of the present page', (_, forward) => {
    browser.wentForward = forward;
    events.next(new NavigationSkipped(3, '/cabinet/main', ''));
    expect(browser.stepBack.mock.calls.length > 0).toBe(!forward);
  });

  it("lets the browser's Back pass what came after the first visit of a page, however often", () => {
    for (const url of ['/load', '/a', '/b', '/cabinet/payment/create/1', '/a']) {
      visit(url);
      browser.place++;
    }
    visit('/c');
    expect(browser.passDownTo).toHaveBeenLastCalledWith(1);
    browser.place++;
    visit('/a');
    expect(browser.passDownTo).toHaveBeenLastCalledWith(4);
  });

  it('lets no way back lead into a flow that was closed', () => {
    for (const url of ['/flow/1', '/flow/2', '/flow/3']) {
      visit(url);
      browser.place++;
    }
    state.closeFlow('/flow/', '/a');
    visit('/a');
    expect(browser.passDownTo).toHaveBeenLastCalledWith(0);
    expect(state.getHistory()).toEqual(['/a']);
  });

  it('keeps no page of a session that has ended, not even the last one', () => {
    visit('/cabinet/main', '/cabinet/main/card/7');
    TestBed.inject(SessionEnds).end('session');
    expect(state.getHistory()).toEqual(['/cabinet/main/card/7']);

    visit('/pincode/login', '/cabinet/main', '/cabinet/main/card/7');
    expect(state.getHistory()).toEqual(['/pincode/login', '/cabinet/main', '/cabinet/main/card/7']);
  });

  it('finds the page from which a flow was started', () => {
    visit('/cabinet/main', '/cabinet/payment?srcId=1', '/cabinet/transfer');
    expect(state.getPureParentUrl(['/cabinet/payment', '/cabinet/main'])).toBe('/cabinet/payment');
    expect(state.getPureParentUrl(['/cabinet/other'])).toBeUndefined();
  });

  it.each([
    ['payment/create/1', false],
    ['payment/create/1/2', true],
    ['payment/repeat/7', true],
    ['payment/pay-qr', true],
    ['template/list', false],
    ['template/payment/5005', true],
    ['transfer/create/my-account', true],
  ])('opens the payments from a message above %s: %s', (page, isAbove) => {
    visit('/cabinet/payment?srcId=1', `/cabinet/${page}`);
    const address = isAbove ? '/cabinet/payment;visit=2' : '/cabinet/payment';
    expect(state.above('/cabinet/payment?x=1')).toBe(`${address}?x=1`);
  });

  it('steps back once for two quick taps, without the query of the former visit', async () => {
    visit('/list?page=2', '/form');
    state.toBack(true, null, { srcId: '5' });
    state.toBack(true);
    expect(navigateBack).toHaveBeenCalledTimes(1);
    expect(navigateBack).toHaveBeenCalledWith(
      '/list',
      expect.objectContaining({ replaceUrl: true, queryParams: { srcId: '5' } }),
    );
    await new Promise((resolve) => setTimeout(resolve));
    state.toBack(true);
    expect(navigateBack).toHaveBeenCalledTimes(2);
  });

  it('steps to the main page from one that a reload or the sign-in has opened', () => {
    visit('/cabinet/main/card/7/rename');
    state.toBack();
    expect(navigateBack).toHaveBeenLastCalledWith('/cabinet/main', { replaceUrl: true });

    visit('/pincode/login', '/cabinet/main/card/7/rename');
    state.toBack();
    expect(navigateBack).toHaveBeenCalledTimes(2);
    expect(navigateBack).toHaveBeenLastCalledWith('/cabinet/main', { replaceUrl: true });
  });

  it('can step back again after a step that failed', async () => {
    visit('/a', '/b');
    navigateBack.mockRejectedValueOnce(new Error('no such route'));
    state.toBack();
    await vi.waitFor(() => {
      state.toBack();
      expect(navigateBack).toHaveBeenCalledTimes(2);
    });
  });

  it('returns to a payment form as the browser does, with what was typed there', () => {
    visit('/cabinet/payment/create/1', '/cabinet/payment/check');
    state.toBack();
    expect(browser.stepBack).toHaveBeenCalled();
    expect(state.getHistory()).toEqual(['/cabinet/payment/create/1']);
  });
});
