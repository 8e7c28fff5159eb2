import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { HttpError } from '../requests/http-error';
import { RequestOptions } from '../requests/request-types';
import { Environment } from '../settings/environment';
import { OnBoardingService } from './on-boarding.service';
import { OnboardingKind, OnboardingPopupRecord } from './onboarding-popup-model';

const { appVersion } = Environment;
const picture = (id: string): string => `https://bank.test/${id}.png`;

const offer = (id: string, priority?: number): OnboardingPopupRecord => ({
  id,
  type: OnboardingKind.Product,
  priority,
  screen: [{ urlImg: picture(id) }],
});

const news = (id: string, more: OnboardingPopupRecord = {}): OnboardingPopupRecord => ({
  ...offer(id),
  type: OnboardingKind.Functional,
  versionAdaptive: appVersion,
  ...more,
});

describe('OnBoardingService', () => {
  /** What the bank serves, by the end of the address. */
  let files: Record<string, unknown>;
  let asked: string[];
  let kept: Map<string, Response>;

  beforeEach(() => {
    localStorage.clear();
    asked = [];
    kept = new Map();
    const cache = {
      match: async (address: string) => kept.get(address)?.clone(),
      put: async (address: string, reply: Response) => void kept.set(address, reply),
    };
    vi.stubGlobal('caches', { open: async () => cache });
  });
  afterEach(() => vi.unstubAllGlobals());

  function open(popup: OnboardingPopupRecord[], system = ''): OnBoardingService {
    files = { 'popup.json': { popup } };
    for (const { id } of popup) files[`${id}.png`] = `picture of ${id}`;
    const getLocked = (address: string, { isOptional }: RequestOptions = {}) => {
      const name = address.slice(address.lastIndexOf('/') + 1);
      asked.push(isOptional ? name : `${name}, or else a dialog`);
      return files[name]
        ? of({ Data: structuredClone(files[name]), StatusCode: 200 })
        : throwError(() => new HttpError());
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AnonymousRequestService, useValue: { getLocked } },
        { provide: DeviceFacts, useValue: { system } },
      ],
    });
    return TestBed.inject(OnBoardingService);
  }

  function withPictures(popup: OnboardingPopupRecord[], system?: string): OnBoardingService {
    for (const { id } of popup) kept.set(picture(String(id)), new Response('kept'));
    return open(popup, system);
  }

  const due = async (service: OnBoardingService, ...flags: boolean[]) =>
    (await firstValueFrom(service.getOnBoardingModel(...flags))).map(({ Id }) => Id).join();

  const forPhones = [
    news('android', { versionAdaptive: '1.0', versionAndroid: appVersion, versioniOS: '1.0' }),
    news('ios', { versionAdaptive: '1.0', versionAndroid: '1.0', versioniOS: appVersion }),
  ];

  it.each<[string, OnboardingPopupRecord[], string, boolean, string]>([
    [
      'the first of any kind beside news',
      [offer('a', 9), news('b'), offer('c', 1)],
      '',
      false,
      'a',
    ],
    [
      'the most urgent offer',
      [offer('x'), offer('a', 3), offer('b', 1), offer('c', 1)],
      '',
      false,
      'b',
    ],
    ['no offer to whoever wants news', [offer('a', 1), ...forPhones], '', true, ''],
    ['the news of Android', forPhones, 'Android', false, 'android'],
    ['the news of iOS', forPhones, 'iOS', false, 'ios'],
    ['no news on another system', [news('a'), offer('b')], 'Other', false, 'b'],
  ])('chooses %s', async (_, popup, system, onlyFunctional, chosen) => {
    expect(await due(withPictures(popup, system), onlyFunctional)).toBe(chosen);
  });

  it('shows each item once, also when the bank was out of reach in between', async () => {
    const service = withPictures([news('a'), news('b')]);
    service.setStatusViewedForOnBoarding(await firstValueFrom(service.getOnBoardingModel()));
    expect(JSON.parse(localStorage.getItem('ONBOARDING_MODEL') ?? '')).toMatchObject([
      { Id: 'a', notShownYet: false },
      { Id: 'b', notShownYet: true },
    ]);

    const served = files;
    files = {};
    expect(await due(service)).toBe('');
    files = served;
    expect(await due(service)).toBe('b');
    expect(await due(service, true, true)).toBe('a');
  });

  it('holds an item back until all its pictures are on the phone, and fetches each once', async () => {
    const screen = [{ urlImg: picture('a') }, { urlImg: picture('late') }];
    const service = open([news('a', { screen })]);
    expect(await due(service)).toBe('');
    await vi.waitUntil(() => kept.size === 1);
    files['late.png'] = 'the second picture';
    await due(service);
    await vi.waitUntil(() => kept.size === 2);

    const [{ Screen = [] }] = await firstValueFrom(service.getOnBoardingModel());
    expect(await Promise.all(Screen.map(({ blob }) => blob?.text()))).toEqual([
      'picture of a',
      'the second picture',
    ]);
    expect(asked.filter((name) => name === 'a.png')).toHaveLength(1);
  });

  it('loads at the start only what the bank has marked for it', async () => {
    open([news('a'), news('b', { downloadOnStart: true })]).initLoadChosenImages();
    await vi.waitUntil(() => kept.size);
    expect(asked).toEqual(['popup.json', 'b.png']);
  });

  it('shows nothing where the web view keeps no pictures', async () => {
    vi.stubGlobal('caches', undefined);
    localStorage.setItem('ONBOARDING_MODEL', '{broken');
    expect(await due(open([news('a')]))).toBe('');
  });
});
