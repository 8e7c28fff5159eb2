import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable, of, throwError, toArray } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { RequestManagementService } from '@bank/core/settings/request-management.service';
import { BannerSliderService } from './banner-slider.service';
import { NewBannerService } from './new-banner.service';
import { PersonalOfferService } from './personal-offer.service';
import { StoriesService } from './stories.service';
import { TeaserService } from './teaser.service';
import { UpcomingEventsService } from './upcoming-events.service';

/** What the bank answers to everything, and what it has been asked. */
let reply: unknown;
let asked: unknown[][];

function answer(wrap = (body: unknown) => body) {
  return (...question: unknown[]) => {
    asked.push(question);
    return reply instanceof Error ? throwError(() => reply) : of(wrap(reply));
  };
}

const all = <Value>(stream: Observable<Value>) => firstValueFrom(stream.pipe(toArray()));

function nextSession(): void {
  TestBed.inject(SessionEnds).end('session');
}

beforeEach(() => {
  asked = [];
  localStorage.clear();
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      { provide: BankCalls, useValue: { call: answer(), order: answer(), getPath: answer() } },
      { provide: AnonymousRequestService, useValue: { getLocked: answer((Data) => ({ Data })) } },
    ],
  });
});

describe('stories', () => {
  const screen = [{ title: 'Слайд' }];
  /** Identifiers in their order, an unseen story with a star. */
  async function atStart(file: object): Promise<string> {
    reply = file;
    sessionStorage.clear();
    const list = await firstValueFrom(TestBed.inject(StoriesService).getStoriesList());
    return list.map(({ id, notShownYet }) => `${id}${notShownYet ? '*' : ''}`).join(' ');
  }

  it('stand unseen first, by priority as a number, without those of bonuses and templates', async () => {
    const data = [
      { id: 1, priority: 1 },
      { id: 2, screen },
      { id: 3, priority: '10', screen },
      { id: 4, priority: '2', screen, show: 'false' },
      { id: 5, action: '/loyalty', screen },
      { id: 6, action: '/templates', screen },
    ];
    expect(await atStart({ data })).toBe('4* 3* 2* 1');
  });

  it('change only with a new date, and keep their marks', async () => {
    const stories = TestBed.inject(StoriesService);
    localStorage.setItem('stories_storage', '{"storiesList":[null');
    await atStart({
      update: '01.12.26',
      data: [
        { id: 1, screen },
        { id: 2, screen },
      ],
    });
    stories.setStatusViewedForStories(['1']).subscribe();
    await all(stories.getStoriesList());
    const data = [
      { id: 1, screen },
      { id: 3, screen },
    ];
    expect(await atStart({ update: '01.12.26', data })).toBe('2* 1');
    expect(await atStart({ update: '02.12.26', data })).toBe('3* 1');
    expect(asked.map(([address]) => String(address).split('?')[1])).toEqual(['1', '2', '3']);
  });
});

describe('teasers', () => {
  const teasers = (...ids: string[]) => ids.map((id) => ({ id, show: String(id !== 'hidden') }));
  /** What three sessions show when the client closes each teaser. */
  async function turns(file: object): Promise<unknown[]> {
    reply = file;
    const service = TestBed.inject(TeaserService);
    const shown = [];
    for (let session = 0; session < 3; session++) {
      await all(service.getInsertionMessages());
      const teaser = await firstValueFrom(service.teaserToShow());
      shown.push(teaser?.Id);
      if (teaser) service.closeTeaser(teaser.Id);
      expect((await all(service.teaserToShow())).filter(Boolean)).toEqual([]);
      nextSession();
    }
    return shown;
  }

  it.each([
    [{ reset: 1, banners: teasers('a', 'b') }, ['a', 'b', 'a']],
    [{ reset: 1, banners: teasers('a') }, ['a', 'a', 'a']],
    [{ reset: 1, banners: teasers('a', 'hidden', 'b') }, ['a', undefined, undefined]],
    [{ banners: teasers('a') }, [undefined, undefined, undefined]],
  ])('take turns in %j', async (file, shown) => {
    expect(await turns(file)).toEqual(shown);
  });

  it('begin anew only with a new edition', async () => {
    await turns({ reset: 1, banners: teasers('a', 'b') });
    expect(await turns({ reset: 1, banners: teasers('c') })).toEqual(['b', 'a', 'b']);
    expect(await turns({ reset: 2, banners: teasers('c') })).toEqual(['c', 'c', 'c']);
  });
});

describe('banners', () => {
  it('stay closed until the list has a new date or the session ends', async () => {
    const start = () => TestBed.runInInjectionContext(() => new NewBannerService());
    let service = start();
    const load = async (UPDATEDATE: string) => {
      reply = { UPDATEDATE, BANNERLIST: [{ ID: 1 }, { ID: 2 }] };
      await all(service.initBanners());
      return service.currentNewBannerList$.value?.map(({ Id }) => Id);
    };
    await load('01.12.26');
    service.closeBanner('1');
    expect(await load('01.12.26')).toEqual([2]);
    // The page is reloaded.
    service = start();
    expect(await load('01.12.26')).toEqual([2]);
    expect(await load('02.12.26')).toEqual([1, 2]);
    service.closeBanner(2);
    nextSession();
    expect(service.currentNewBannerList$.value).toBeNull();
    expect(await load('02.12.26')).toEqual([1, 2]);
  });

  it('for everybody are read in both shapes, and kept unless they failed or a page has none', async () => {
    const service = TestBed.inject(BannerSliderService);
    reply = new Error('down');
    expect(await all(service.getCardSlider())).toEqual([]);
    reply = { banners: [] };
    expect(await all(service.getProductPageOfferSlider('credit', true))).toEqual([[]]);
    reply = [{ id: 1, show: 'true' }];
    await all(service.getProductPageOfferSlider('credit-card', true));
    reply = { banners: [{ id: 2, show: true }] };
    await all(service.getCardSlider());

    expect(await all(service.getProductPageOfferSlider('credit', true))).toMatchObject([
      [{ Id: 1, Show: true }],
    ]);
    expect(await all(service.getCardSlider())).toMatchObject([[{ Id: 2, Show: false }]]);
    expect(await all(service.getProductPageOfferSlider('other', true))).toEqual([[]]);
    expect(asked.map(([address]) => String(address).split('/').at(-1))).toEqual([
      'cardBanner.json',
      'creditBanner_mobile.json',
      'creditBanner_mobile.json',
      'cardBanner.json',
    ]);
  });
});

describe('personal offers', () => {
  it('are not asked for when the bank has switched them off', async () => {
    TestBed.inject(RequestManagementService).managedRequestsConfig = { CB_GETPERSONALOFFERS: true };
    expect(await all(TestBed.inject(PersonalOfferService).getPersonalOffers())).toEqual([[]]);
    expect(asked).toEqual([]);
  });

  it('last until an application, whose address names the offer as text, or the end of the session', async () => {
    const service = TestBed.inject(PersonalOfferService);
    reply = { PERSONALOFFERS: [{ OFFER_ID: 7 }, { OFFER_ID: 8 }] };
    await all(service.getPersonalOffers());
    reply = new Error('down');
    await all(service.signalizeCreditCaseCreation('7', 'A-1'));
    expect(asked[1].slice(0, 2)).toEqual([
      'CB_CASEBYPERSONALOFFER',
      { OFFER_ID: 7, CREDITCASE_ID: 'A-1' },
    ]);
    expect(await all(service.getPersonalOffers())).toMatchObject([[{ offerId: 8 }]]);
    nextSession();
    expect(service.personalOffers$.value).toBeNull();
  });
});

describe('upcoming events', () => {
  it('come by days, the earliest first and one without a date last', async () => {
    reply = {
      PASSPORTEXPIRE: [{ OPDATE: '' }],
      CREDITPAYMENT: [{ PAYDATE: '2027-03-05', PAYSUM: { VALUE: 12.5, CURRENCY: '810' } }],
      CARDEXPIRE: [{ CLOSEDATE: '2027-03-05', PAN: '2200********4417' }],
      CREDITCARDPAYMENT: { PAYDATE: '2027-02-01', CONTRACTNO: '15', CARD: [{ PAN: '22**01' }] },
    };
    const days = await firstValueFrom(TestBed.inject(UpcomingEventsService).getEventList());
    expect(days.map(({ List }) => List)).toMatchObject([
      [{ AccountNo: 'кредита 15', Pan: '22**01' }],
      [{ Pan: '4417' }, { Amount: 12.5, Currency: '810' }],
      [{ Type: 'PassportExpire' }],
    ]);
  });

  it('are kept with their period, until a refresh or the end of the session', async () => {
    vi.setSystemTime(new Date(2027, 4, 31));
    const service = TestBed.inject(UpcomingEventsService);
    const june = new DateRange({ from: new Date(2027, 5, 1), to: new Date(2027, 5, 30) });
    reply = {};
    for (const period of [undefined, june, undefined, june])
      await all(service.getEventList(period));
    expect(asked.map(([, fields]) => fields)).toMatchObject([
      { BEGINDATE: '2027-03-03', ENDDATE: '2027-08-31' },
      { BEGINDATE: '2027-06-01', ENDDATE: '2027-06-30' },
    ]);
    await all(service.getEventList(june, true));
    nextSession();
    await all(service.getEventList(june));
    expect(asked).toHaveLength(4);
  });
});
