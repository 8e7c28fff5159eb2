import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { defer, NEVER, Observable, of, throwError } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { Environment } from '@bank/core/settings/environment';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { QrScanner } from '@bank/device/qr-scanner';
import { LastTransfersService } from '@bank/transfers/last-transfers.service';
import { FastButtonsService } from '../../fast-buttons.service';
import { PublishedLinkRecord } from '../../model/published-link';
import { DashboardFastButtonsComponent } from './fast-buttons';

describe('the fast buttons', () => {
  const checkLinkAndOpen = vi.fn();
  const trackEvent = vi.fn();
  let reply: Observable<unknown>;

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        { provide: AnonymousRequestService, useValue: { getLocked: () => reply } },
        { provide: OpenLinkMobileService, useValue: { checkLinkAndOpen } },
        { provide: LastTransfersService, useValue: { getLastTransfer: () => of([]) } },
        { provide: EventTrackerService, useValue: { trackEvent } },
      ],
    });
  });

  const published = (...entries: Partial<PublishedLinkRecord>[]) =>
    of({ Data: { fast_buttons: entries.map((entry) => ({ show: true, ...entry })) } });

  function draw() {
    const view = TestBed.createComponent(DashboardFastButtonsComponent);
    const element: HTMLElement = view.nativeElement;
    return {
      element,
      view,
      titles: () => [...element.querySelectorAll('button')].map((one) => one.textContent.trim()),
      load: (answer: Observable<unknown>) => {
        reply = answer;
        TestBed.inject(FastButtonsService).getFastButtons().subscribe();
        return view.whenStable();
      },
    };
  }

  it('shows what is meant for this version, entries for every version first', async () => {
    const { load, titles } = draw();
    await load(
      published(
        { title: 'A' },
        { title: 'this version', min_version: Environment.appVersion },
        { title: 'later', min_version: '1.10000.0' },
        { title: 'off', show: false },
        { title: 'unmarked', show: undefined },
        { title: 'B' },
      ),
    );
    expect(titles()).toEqual(['A', 'B', 'this version']);
  });

  it('keeps a place for its list, but none once that fails, and shows the first that comes', async () => {
    const { load, titles, element } = draw();
    await load(NEVER);
    expect(element.querySelectorAll('.buttons--nof > *')).toHaveLength(4);
    await load(throwError(() => new Error('down')));
    await load(of({ Data: {} }));
    expect(element.children).toHaveLength(0);
    await load(published({ title: 'A' }));
    await load(published({ title: 'B' }));
    expect(titles()).toEqual(['A']);
  });

  it('asks for a refused list in one row of requests, however often the page is shown', async () => {
    vi.useFakeTimers();
    let asked = 0;
    reply = defer(() => throwError(() => ++asked));
    for (let showing = 0; showing < 3; showing++) {
      TestBed.inject(FastButtonsService).getFastButtons().subscribe();
    }
    await vi.advanceTimersByTimeAsync(1000);
    vi.useRealTimers();
    expect(asked).toBe(3 + 1);
  });

  it('takes no room when nothing is left to show', async () => {
    const { load, element } = draw();
    await load(published({ title: 'off', show: false }));
    expect(element.children).toHaveLength(0);
  });

  it.each([
    [
      { action: '/ftp', url: 'https://bank.example' },
      '/cabinet/transfer/select-target?from=x',
      null,
    ],
    [{ url: '/qr-scanner' }, '/cabinet/qr-scanner-ng', null],
    [{ action: 'other', url: 'https://bank.example' }, '/?from=x', 'https://bank.example'],
    [{ action: '/other' }, '/?from=x', undefined],
  ])('a tap on %j', async (entry, address, link) => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/?from=x');
    const { load, element, view } = draw();
    await load(published({ title: 'Кнопка', ...entry }));
    element.querySelector('button')?.click();
    await view.whenStable();
    // The code of the transfers comes at the first tap.
    await vi.waitFor(() => expect(router.url).toBe(address), { timeout: 15_000 });
    expect(checkLinkAndOpen.mock.calls).toEqual(link === null ? [] : [[link]]);
    expect(trackEvent.mock.calls).toEqual([['ГС', 'Кнопка']]);
  });

  it('starts the camera once for a double tap, and again after the client has given up', async () => {
    let giveUp = (_text: null): void => {};
    const scan = vi.fn(() => new Promise<null>((resolve) => (giveUp = resolve)));
    TestBed.overrideProvider(QrScanner, { useValue: { isAvailable: true, scan } });
    const { load, element } = draw();
    await load(published({ title: 'Сканировать', action: '/qr-scanner' }));
    const tap = () => element.querySelector('button')?.click();
    tap();
    tap();
    expect(scan).toHaveBeenCalledTimes(1);

    giveUp(null);
    await vi.waitFor(
      () => {
        tap();
        expect(scan).toHaveBeenCalledTimes(2);
      },
      { timeout: 4000 },
    );
  });

  it('does not count a tap on a button that leads nowhere', async () => {
    const { load, element } = draw();
    await load(published({ title: 'Кнопка' }));
    element.querySelector('button')?.click();
    expect(trackEvent).not.toHaveBeenCalled();
  });
});
