import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Observable, of, Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { BackHook, BackHooks } from '@bank/core/navigation/back-hooks';
import { BrowserBack } from '@bank/core/navigation/browser-back';
import { Layer, LayerHeight, Layers } from '@bank/core/navigation/layers';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { AppLife } from '@bank/device/app-life';
import { AppGoBackEventService } from './app-go-back-event.service';
import { LeaveQuestion } from './leave-question';

const STAYS = 'stays';
const ASKS = 'asks';
const EXITS = 'exits';

describe('a step back', () => {
  const exit = vi.fn();
  const ask = vi.fn();
  let hook: BackHook | undefined;
  let router: Router;

  beforeEach(() => {
    vi.clearAllMocks();
    hook = undefined;
    const isOpen = (): boolean => TestBed.inject(Layers).top() !== null;
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideLocationMocks(),
        { provide: AppLife, useValue: { exit } },
        { provide: LeaveQuestion, useValue: { ask } },
        {
          provide: ModalService,
          useValue: {
            get IsOpenModal() {
              return isOpen();
            },
          },
        },
        {
          provide: BrowserBack,
          useValue: {
            place: 0,
            stepBack: () => (TestBed.inject(Location).back(), true),
            handOverTo: vi.fn(),
          },
        },
      ],
    });
    vi.spyOn(TestBed.inject(BackHooks), 'current').mockImplementation(() => hook);
    router = TestBed.inject(Router);
    router.setUpLocationChangeListener();
    TestBed.inject(RoutingState).loadRouting();
  });

  async function visit(...urls: string[]): Promise<void> {
    for (const url of urls) await router.navigateByUrl(url);
  }

  async function outcomeOf(action: () => void): Promise<string> {
    const before = router.url;
    action();
    // The router takes a step of the browser on the next turn.
    await new Promise((resolve) => setTimeout(resolve));
    await vi.waitUntil(() => !router.currentNavigation(), { interval: 1 });
    if (exit.mock.calls.length) return EXITS;
    if (ask.mock.calls.length) return ASKS;
    return router.url === before ? STAYS : router.url;
  }

  const goBack = () => outcomeOf(() => TestBed.inject(AppGoBackEventService).goBack());

  // prettier-ignore
  it.each<[left: string, history: string[], expected: string]>([
    // The ends of the way back
    ['/account/pincode', ['/account/login'], STAYS],
    ['/pincode/login', ['/load'], STAYS],
    ['/cabinet/main', ['/account/login'], ASKS],
    ['/cabinet/main?tab=1', ['/account/login'], ASKS],
    ['/account/login', ['/load'], EXITS],
    ['/load', [], EXITS],
    ['/load?utm_source=mail', [], EXITS],
    // The self-employed
    ['/cabinet/self-employed/main', ['/cabinet/self-employed/register'], '/cabinet/other'],
    ['/cabinet/self-employed/main/check-create/done', ['/cabinet/self-employed/form'], '/cabinet/self-employed/main'],
    ['/cabinet/self-employed/main/check-create/7', ['/cabinet/self-employed/form'], '/cabinet/self-employed/form'],
    // A new template goes the plain way, whatever the later rules would say
    ['/cabinet/template/create/transfer/internal/7', ['/cabinet/main/loyalty/partners/detail'], '/cabinet/main/loyalty/partners/detail'],
    ['/cabinet/template/create/payment-order/7', ['/cabinet/main/settings/fps-connection?tokenIntentId=5'], '/cabinet/main/settings/fps-connection'],
    // A payment by QR code passes the choice of its target
    ['/cabinet/payment/create/7?srcId=3&sum=10', ['/cabinet/payment', '/cabinet/payment/qr-targets'], '/cabinet/payment?srcId=3'],
    ['/cabinet/payment/create/7', ['/cabinet/payment', '/cabinet/payment/qr-targets'], '/cabinet/payment'],
    ['/cabinet/payment/qr-targets', ['/cabinet/payment?srcId=3'], '/cabinet/payment?srcId=3'],
    // Payments and transfers stay with the product that they were opened for
    ['/cabinet/transfer/select-sber-hub?srcId=3', ['/cabinet/payment?srcId=3&tab=2'], '/cabinet/payment?srcId=3&tab=2'],
    ['/cabinet/transfer/internal/to-card?srcId=3', ['/cabinet/transfer?srcId=3'], '/cabinet/transfer?srcId=3'],
    ['/cabinet/template/list', ['/cabinet/payment?srcId=3'], '/cabinet/payment?srcId=3'],
    ['/cabinet/template/create/payment-order/new', ['/cabinet/payment?srcId=3'], '/cabinet/payment?srcId=3'],
    ['/cabinet/transfer/select-target', ['/cabinet/payment?srcId=3', '/cabinet/payment'], '/cabinet/payment'],
    // Pages with a way back of their own
    ['/cabinet/main/settings/me-to-me', [], '/cabinet/main/settings/fast-payment-system-list'],
    ['/cabinet/main/settings/me-to-me', ['/cabinet/payment'], '/cabinet/payment'],
    ['/cabinet/main/update-failed', ['/cabinet/main/update-suggestion'], '/cabinet'],
    // What is kept of the former address
    ['/cabinet/template/7', ['/cabinet/template?page=2#edit'], '/cabinet/template?page=2#edit'],
    ['/cabinet/payment/pay-qr', ['/cabinet/qr-scanner-ng?srcId=3&torch=on'], '/cabinet/qr-scanner-ng?srcId=3'],
    ['/cabinet/main/account/7', ['/cabinet/main/settings/fps-connection?tokenIntentId=5&step=2'], '/cabinet/main/settings/fps-connection?tokenIntentId=5'],
    ['/cabinet/main/account/7', ['/cabinet/main/settings/fps-connection/done'], '/cabinet/main/settings/fps-connection'],
    ['/cabinet/main/loyalty/offer', ['/cabinet/main/loyalty/partners/category/4'], '/cabinet/main/loyalty/partners'],
    ['/cabinet/main/loyalty/offer', ['/cabinet/main/loyalty/partners/search/tea'], '/cabinet/main/loyalty/partners'],
    ['/cabinet/main/loyalty/offer', ['/cabinet/main/loyalty/partners/detail'], '/cabinet/main/loyalty/partners'],
    // The plain way
    ['/cabinet/main/card/7', ['/cabinet/main', '/cabinet/other?from=menu'], '/cabinet/other'],
    ['/cabinet/template', ['/cabinet/payment/create/7?sum=10'], '/cabinet/payment/create/7?sum=10'],
    ['/account/help', ['/account/login'], '/account/login'],
    ['/account/recovery', [], '/account/login'],
    // After a reload, or when the sign-in led straight here
    ['/cabinet/main/card/7', [], '/cabinet/main'],
    ['/cabinet/main/card/7', ['/pincode/login'], '/cabinet/main'],
    ['/cabinet/payment/create/7?srcId=3', [], '/cabinet/main'],
    ['/cabinet/template/create/payment-order/new', [], '/cabinet/main'],
    ['/cabinet/template/create/transfer/internal/to-card', ['/pincode/login'], '/cabinet/main'],
    ['/cabinet/template/transfer/7#edit', [], '/cabinet/main'],
    ['/cabinet/main/settings/fps-connection', [], '/cabinet/main'],
    ['/cabinet/main/loyalty/partners/detail/7', [], '/cabinet/main/loyalty/partners'],
  ])('from %s after %j: %s', async (left, history, expected) => {
    await visit(...history, left);
    expect(await goBack()).toBe(expected);
  });

  it('ends the application before it has any page', async () => {
    expect(await goBack()).toBe(EXITS);
  });

  it('closes what lies over the page; a layer that will not close ends the application', async () => {
    await visit('/cabinet/main', '/cabinet/other');
    const layers = TestBed.inject(Layers);
    const sheet: Layer = { height: LayerHeight.Modal, goBack: () => (layers.remove(sheet), true) };
    layers.add(sheet);
    expect(await goBack()).toBe(STAYS);
    expect(layers.top()).toBeNull();

    layers.add({ height: LayerHeight.Modal, goBack: () => false });
    expect(await goBack()).toBe(EXITS);
  });

  it('leaves a page with nothing to show beneath a message that waits to be read', async () => {
    await visit('/cabinet/main', '/cabinet/payment/pay-qr');
    const layers = TestBed.inject(Layers);
    const message: Layer = { height: LayerHeight.Modal, goBack: vi.fn() };
    layers.add(message);
    const leave = () => TestBed.inject(AppGoBackEventService).leave();
    expect(await outcomeOf(leave)).toBe('/cabinet/main');
    expect(layers.top()).toBe(message);
    expect(message.goBack).not.toHaveBeenCalled();
  });

  it.each([
    [false, STAYS],
    [true, '/cabinet/main'],
  ])('from a page that answers %s: %s', async (answer, expected) => {
    await visit('/cabinet/main', '/cabinet/other');
    hook = (): Observable<boolean> => of(answer);
    expect(await goBack()).toBe(expected);
  });

  it('does not take the late answer of a page that has been left meanwhile', async () => {
    await visit('/cabinet/main', '/cabinet/other');
    const answer = new Subject<boolean>();
    hook = () => answer;
    await goBack();
    await visit('/cabinet/chats');
    expect(await outcomeOf(() => answer.next(true))).toBe(STAYS);
  });
});
