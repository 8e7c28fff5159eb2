/*
 * Checks where a scanned text leads: how it is sorted by kind, how wrongly decoded text is
 * repaired, and whether the scanner service ends at a page, a modal or nothing. The service and
 * its modals are real, while the bank's reading of a link, the router's `navigate` and the opening
 * of outside links are mocks. The service loads some of its parts by dynamic import, so effects
 * may come after `setQRCode` has returned and the tests poll for them.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { EMPTY, Observable, of, Subject, throwError } from 'rxjs';
import { OpenLinkService } from '@bank/core/links/open-link.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { SubscribeService } from '@bank/fps/subscribe.service';
import { SberPayBankListService } from '@bank/transfers/sber-pay-bank-list.service';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { QrCodeInfo } from './model/payment-replies';
import { fixDecodingIfNeeded, kindOfCode } from './payment-code';
import { QrScannerService } from './qr-scanner.service';

const PAYMENT_LINK = 'https://qr.fps.example/AS100';

beforeEach(() => {
  SettingsLoader.Instance = {
    fpsOperator: {
      domain: 'fps.example',
      subscriptionHost: 'sub.fps.example',
      paymentHost: 'qr.fps.example',
    },
  };
});

describe('reading a code', () => {
  it.each([
    ['ST00012|Name=https://qr.fps.example', 'payment-data'],
    ['http://qr.fps.example/1', 'insecure-link'],
    ['https://', 'insecure-link'],
    ['HTTPS://QR.FPS.EXAMPLE/1', 'payment-link'],
    ['BANK100000000901://qr.fps.example/1', 'payment-link'],
    ['https://sub.fps.example/1', 'subscription-link'],
    ['https://www.fps.example/qr.fps.example', 'operator-link'],
    ['https://shop.example/?from=qr.fps.example', 'outside-link'],
    ['https://qr.fps.example.evil.example/1', 'outside-link'],
    ['https://qr.fps.example@evil.example/1', 'outside-link'],
    ['bank100000000901://shop.example', 'outside-link'],
  ])('%s is %s', (text, kind) => expect(kindOfCode(text)).toBe(kind));

  // In windows-1251 the byte 0xCE is the Cyrillic О, in Latin-1 it is Î, hence `ÎÎÎ` for `ООО`. A
  // row with `undefined` expects its text back unchanged.
  it.each([
    ['ST00011|Name=ÎÎÎ «Ñâåò»|Sum=100', 'ST00011|Name=ООО «Свет»|Sum=100'],
    ['ST00011|Name=ООО «Свет» — юг', undefined],
    ['ST00011|Name=Light & Co №1|Sum=', undefined],
    ['ST00011|Purpose=Î=Î', undefined],
    ['ST00012|Name=ÎÎÎ', undefined],
  ])('%s is repaired to %s', (text, repaired) =>
    expect(fixDecodingIfNeeded(text, 'windows-1251')).toBe(repaired ?? text),
  );
});

describe('QrScannerService', () => {
  const navigate = vi.fn();
  const checkLinkAndOpen = vi.fn();
  const test = vi.fn<(link: string) => Observable<{ res0?: QrCodeInfo }>>();
  let scanner: QrScannerService;
  // Starts minus finishes: 1 while a code is being read, 0 at rest, and below 0 if a finish came
  // twice.
  let loading: number;

  beforeEach(() => {
    // The mocks are shared by all the tests here, so their calls and prepared answers must not
    // pass from one to the next.
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideUiKit(),
        { provide: OpenLinkService, useValue: { checkLinkAndOpen } },
        { provide: SberPayBankListService, useValue: { sberPayInfo$: { value: null } } },
        { provide: SubscribeService, useValue: { test } },
      ],
    });
    // Only `navigate` is replaced. `navigateByUrl` stays real, because a test below needs the
    // `NavigationStart` that it causes.
    vi.spyOn(TestBed.inject(Router), 'navigate').mockImplementation(navigate);
    TestBed.createComponent(ModalPlacesComponent).autoDetectChanges();
    scanner = TestBed.inject(QrScannerService);
    loading = 0;
    // Subjects replay nothing, and `setQRCode` emits the start before it returns, so the counting
    // has to begin first.
    scanner.loadingStart.subscribe(() => loading++);
    scanner.loadingFinished.subscribe(() => loading--);
  });

  // Retries for up to ten seconds while `holds` throws. A callback that merely returned false
  // would pass at once, so hand it an `expect`.
  const until = (holds: () => unknown) => vi.waitFor(holds, 10_000);
  const sees = (text: string) => until(() => expect(document.body.textContent).toContain(text));
  const tap = (title: string) =>
    [...document.querySelectorAll('button')]
      .find((one) => one.textContent.includes(title))
      ?.click();

  // The first two codes are settled without asking the bank and replace the history entry; the
  // payment link waits for the bank's answer and adds an entry.
  it.each([
    ['ST00012|Name=Свет', undefined, '/cabinet/payment/qr-targets', true],
    ['https://www.fps.example/1', undefined, '/cabinet/payment/pay-qr', true],
    [PAYMENT_LINK, { responseText: 'success', qrcType: 2 }, '/cabinet/payment/pay-qr', false],
  ])('leads %s to its page with the code kept', async (code, info, page, replaceUrl) => {
    test.mockReturnValue(of({ res0: info }));
    // Left over from an earlier code: the rows that expect no model fail unless the service
    // forgets it.
    scanner.qrCodeModel = { brandName: 'the code before' };
    scanner.setQRCode(code);
    await until(() =>
      expect(navigate).toHaveBeenCalledWith([page], {
        replaceUrl,
        queryParamsHandling: 'preserve',
      }),
    );
    expect([scanner.getQrCode(), scanner.getQrCodeModel(), loading]).toEqual([code, info, 0]);
  });

  // An answer, an error and a stream that completes empty must each end the loading. The first row
  // never reaches the bank, so its `EMPTY` goes unused.
  it.each([
    ['http://shop.example', EMPTY, 'ненадежный источник'],
    [PAYMENT_LINK, of({ res0: { responseText: 'error' } }), 'Произошла ошибка. Попробуйте позже'],
    [PAYMENT_LINK, of({}), 'Произошла ошибка. Попробуйте позже'],
    [PAYMENT_LINK, throwError(() => HttpError.create('Банк занят')), 'Банк занят'],
    [PAYMENT_LINK, of({ res0: { responseText: 'success', qrcType: 3 } }), ''],
    [PAYMENT_LINK, EMPTY, ''],
  ])(
    'opens no page for %s, comes to rest and says what there is to say (%#)',
    async (code, answer, text) => {
      test.mockReturnValue(answer);
      scanner.setQRCode(code);
      await until(() => expect(loading).toBe(0));
      await sees(text);
      expect(navigate).not.toHaveBeenCalled();
      expect(scanner.hasParsedQrCode()).toBe(false);
    },
  );

  it('opens an outside link only after the client has agreed, and once', async () => {
    scanner.setQRCode('https://shop.example/a');
    await sees('Перейдя по ссылке https://shop.example/a вы покинете приложение');
    expect(checkLinkAndOpen).not.toHaveBeenCalled();
    tap('Перейти');
    tap('Перейти');
    await until(() => expect(checkLinkAndOpen).toHaveBeenCalled());
    // Two openings would put the link in this list twice; falsy arguments are dropped before
    // comparing.
    expect(checkLinkAndOpen.mock.calls.flat().filter(Boolean)).toEqual(['https://shop.example/a']);
  });

  it("asks again about a till's link that was not active", async () => {
    // -3 is `ERR_CASH_LINK_INACTIVE`, which leads to the offer to refresh; the next answer is used
    // up by the second question.
    test.mockReturnValueOnce(of({ res0: { remoteCode: -3 } }));
    test.mockReturnValueOnce(of({ res0: { responseText: 'success', qrcType: 1 } }));
    scanner.setQRCode(PAYMENT_LINK);
    await sees('Оплата не активирована');
    tap('Обновить');
    await until(() => expect(navigate).toHaveBeenCalled());
    expect(test.mock.calls).toEqual([[PAYMENT_LINK], [PAYMENT_LINK]]);
  });

  // The first two cut the subscription itself, the third ends it through `takeUntil` on the
  // router's events.
  it.each([
    ['another code', () => scanner.setQRCode('http://shop.example')],
    ['the end of the session', () => TestBed.inject(SessionEnds).end('session')],
    ['a step to another page', () => void TestBed.inject(Router).navigateByUrl('/')],
  ])('drops an answer that comes after %s', async (_, meanwhile) => {
    const answer = new Subject<{ res0: QrCodeInfo }>();
    test.mockReturnValue(answer);
    scanner.setQRCode(PAYMENT_LINK);
    // The bank is asked only after an import has resolved. Without this wait the subject would
    // emit to nobody, and the test would pass without proving anything.
    await until(() => expect(answer.observed).toBe(true));
    meanwhile();
    answer.next({ res0: { responseText: 'success', qrcType: 1 } });
    // No wait is needed: an answer that still counted would have called `navigate` within `next`.
    // Loading is back at 0 because unsubscribing also emits the finish.
    expect([navigate.mock.calls, scanner.qrCodeModel, loading]).toEqual([[], undefined, 0]);
  });
});
