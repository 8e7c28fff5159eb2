import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationSkipped, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { SessionEnds } from '../reactive/session-end';
import { BrowserBack } from './browser-back';
import { RoutingState } from './routing-state';
import { Visits } from './visits';

describe('the history of visited pages', () => {
  const events = new Subject<NavigationEnd | NavigationSkipped>();
  const navigateBack = vi.fn(() => Promise.resolve(true));
  const browser = { stepBack: vi.fn(), goByArrow: vi.fn(), place: 0 };
  let trigger: string;
  const backLeadsTo = () => TestBed.inject(Visits).below(browser.place);
  let state: RoutingState;

  const visit = (...urls: string[]): void => {
    for (const url of urls) stepTo(browser.place + 1, url);
  };
  /** The browser steps to an entry of its own. */
  const stepTo = (place: number, url: string): void => {
    browser.place = place;
    events.next(new NavigationEnd(1, url, url));
  };

  beforeEach(() => {
    vi.clearAllMocks();
    browser.place = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { events, currentNavigation: () => ({ trigger }) } },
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
    stepTo(2, group);
    expect(state.getHistory()).toEqual(['/cabinet/payment', group]);
  });

  it.each([
    ['Forward', 2, ['/cabinet/main/card', '/cabinet/main/card/7']],
    ['Back', 0, ['/cabinet/main/card/7']],
  ])("puts what the browser's %s shows in its place after a reload", (_, place, history) => {
    visit('/cabinet/main/card');
    stepTo(place, '/cabinet/main/card/7');
    expect(state.getHistory()).toEqual(history);
  });

  it("lets the browser's Back pass what came after the first visit of a page, however often", () => {
    visit('/load', '/a', '/b', '/cabinet/payment/create/1', '/a');
    expect(backLeadsTo()).toBe(1);
    visit('/c');
    expect(backLeadsTo()).toBe(5);
    visit('/a');
    expect(backLeadsTo()).toBe(1);
  });

  it('leads back to the page that is still shown when the next one was called off', () => {
    visit('/a', '/b');
    browser.place++;
    expect(backLeadsTo()).toBe(2);
  });

  it('lets no way back lead into a flow that was closed', () => {
    visit('/flow/1', '/flow/2', '/flow/3');
    state.closeFlow('/flow/', '/a');
    visit('/a');
    expect(backLeadsTo()).toBe(0);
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

  it.each([
    ["goes on where the browser's Back has led to another entry of the page", 'popstate', true],
    ['stays at a tap on its tab, also after a step back that has failed', 'imperative', false],
  ])('%s', (_what, cause, goesOn) => {
    visit('/cabinet/payment', '/cabinet/chats');
    browser.place = 1;
    trigger = cause;
    events.next(new NavigationSkipped(1, '/cabinet/chats', ''));
    expect(browser.goByArrow.mock.calls.length > 0).toBe(goesOn);
  });

  it('returns to a payment form as the browser does, with what was typed there', () => {
    visit('/cabinet/payment/create/1', '/cabinet/payment/check');
    browser.stepBack.mockImplementationOnce(() => {
      stepTo(1, '/cabinet/payment/create/1');
      return true;
    });
    state.toBack();
    expect(state.getHistory()).toEqual(['/cabinet/payment/create/1']);
    expect(navigateBack).not.toHaveBeenCalled();
  });

  it('opens a payment form again that the browser has forgotten', () => {
    visit('/cabinet/payment/create/1', '/cabinet/payment/check');
    browser.stepBack.mockReturnValueOnce(false);
    state.toBack();
    expect(navigateBack).toHaveBeenCalledWith('/cabinet/payment/create/1', expect.anything());
    stepTo(2, '/cabinet/payment/create/1');
    expect(state.getHistory()).toEqual(['/cabinet/payment/create/1']);
  });
});
