/*
 * Drives the cabinet against a test bank, from a scanned link to what the client sees, what the
 * bank has kept and which address was opened. The usual path is scan, which enters as the demo
 * client and feeds the link in, then agree, which goes through the form, then bindings, which asks
 * the bank for the result. The table at the end checks shopAddress alone, without a cabinet.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { MerchantCodeService, MerchantReply } from '@bank/payments/engine/merchant-code.service';
import { QrScannerService } from '@bank/payments/engine/qr-scanner.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { shopAddress } from './model/shop-address';

const MUSIC = 'https://sub.fps.example/MUSIC';
const ORDER = 'models/lyvSbpService server/SetAliasSubscription';

interface Bindings {
  subscriptions: { shop: string; status: number }[];
}

describe('a shop that asks to debit an account by itself', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();
  const open = vi.fn();

  // Entries with status 0 are dropped. CINEMA is there from the start, so a binding that is
  // granted gives CINEMA and MUSIC, and a refused one leaves CINEMA alone.
  const bindings = async () => {
    const url = 'account-bindings';
    const { subscriptions } = await cabinet.bank.ask<Bindings>(url, { login: 'demo' });
    return subscriptions.filter(({ status }) => status).map(({ shop }) => shop);
  };

  async function scan(link: string, alias?: null): Promise<void> {
    // The mock is shared by the tests of this block, so calls left from an earlier one would spoil
    // the counts.
    open.mockReset();
    await cabinet.enter('demo', '/cabinet/other', [{ provide: InAppBrowser, useValue: { open } }]);
    // Has to be set before the link is fed in: these are the hosts that the test links use, one
    // for bindings and one for payments.
    SettingsLoader.Instance = {
      ...SettingsLoader.Instance,
      fpsOperator: {
        domain: 'fps.example',
        subscriptionHost: 'sub.fps.example',
        paymentHost: 'qr.fps.example',
      },
    };
    // Leaving the argument out keeps the client's phone as it is; only an explicit null
    // disconnects it.
    if (alias === null) await cabinet.bank.tell('phone-alias', { login: 'demo', alias });
    TestBed.inject(QrScannerService).setQRCode(link);
  }

  // Also checks that the button needs both conditions: it is disabled at first, and still disabled
  // with an account chosen but the terms not accepted.
  async function agree(): Promise<void> {
    await cabinet.sees('Музыка «Волна»');
    expect(cabinet.button('Привязать счет')?.disabled).toBe(true);
    await cabinet.tap('Выберите источник средств');
    await cabinet.tap('На отпуск');
    expect(cabinet.button('Привязать счет')?.disabled).toBe(true);
    await cabinet.tap('Принять');
    await cabinet.tap('Привязать счет');
  }

  it('is allowed to by an account and the terms, and gets its client back', async () => {
    await scan(MUSIC);
    await agree();
    await cabinet.sees('Привязка счета оформлена');
    expect(await bindings()).toEqual(['CINEMA', 'MUSIC']);
    await cabinet.tap('Вернуться в интернет-магазин');
    expect(open).toHaveBeenCalledExactlyOnceWith('https://volna.example/account', '_system');
  });

  // A known code or a general error gets wording of its own, a readable sentence from the shop's
  // side is shown as it is, and an empty reply sends the client to check the settings.
  it.each([
    [{ remoteCode: 39, responseText: 'exists' }, 'Привязка счета уже существует'],
    [{ responseText: 'error' }, 'Произошла ошибка. Попробуйте позже'],
    [{ responseText: 'Магазин закрыт' }, 'Магазин закрыт'],
    [{}, 'Проверьте привязки счета в настройках СБП'],
  ])('is told no by %j', async (response, text) => {
    await scan(MUSIC);
    // Prepared after the scan and before the consent, so that the order sent by agree gets this
    // answer.
    await cabinet.bank.next({ match: ORDER, answer: 'body', body: { data: { response } } });
    await agree();
    await cabinet.sees(text);
    expect(cabinet.text).not.toContain('Привязка счета оформлена');
  });

  it('is refused by "Пока нет", which leads back to it', async () => {
    await scan(MUSIC);
    await cabinet.tap('Пока нет');
    await cabinet.until(() => expect(open).toHaveBeenCalledOnce());
    await cabinet.until(() => expect(cabinet.has('fps-subscribe')).toBe(false));
    expect(await bindings()).toEqual(['CINEMA']);
  });

  it('closes nothing else, and calls nobody back, when its window was closed before the answer', async () => {
    await scan(MUSIC);
    const answer = new Subject<MerchantReply>();
    // The subject holds the answer back until the test emits it, which leaves time to close the
    // window in between.
    vi.spyOn(TestBed.inject(MerchantCodeService), 'SetAliasSubscription').mockReturnValue(answer);
    await cabinet.tap('Пока нет');
    await cabinet.until(() => expect(answer.observed).toBe(true));
    cabinet.back();
    await cabinet.until(() => expect(cabinet.has('fps-subscribe')).toBe(false));
    // Spied on only now, so that closing the window by the back button is not counted.
    const close = vi.spyOn(TestBed.inject(ModalService), 'closeAll');
    answer.next({ responseText: 'success' });
    expect([close.mock.calls, open.mock.calls]).toEqual([[], []]);
  });

  it('finds a client whose phone is not connected, who is led to the settings', async () => {
    await scan(MUSIC, null);
    await cabinet.sees('Привязка счета недоступна');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main'));
    await cabinet.tap('Подключить');
    await cabinet.until(() =>
      expect(cabinet.url).toBe('/cabinet/main/settings/fast-payment-system'),
    );
  });

  it('may have a till that is not switched on at the first look', async () => {
    await scan('https://qr.fps.example/MARKET');
    await cabinet.sees('Оплата не активирована');
    await cabinet.tap('Обновить');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment/pay-qr'));
  });
});

// Web and app addresses pass unchanged, while a path inside the cabinet loses its query and
// "/account/login" turns into "/cabinet". Two leading slashes name another host, not a path, so
// that row becomes a full https address. Script and data addresses give undefined, as does a
// missing one.
it.each([
  ['https://shop.example/a', 'https://shop.example/a'],
  ['shop-app://orders/1', 'shop-app://orders/1'],
  ['/cabinet/payment?instantPay=true', '/cabinet/payment'],
  ['/account/login', '/cabinet'],
  ['//evil.example', 'https://evil.example/'],
  [' JavaScript:alert(1)', undefined],
  ['data:text/html,<script>1</script>', undefined],
  [undefined, undefined],
])('a shop that names %s gets its client back at %s', (text, address) =>
  expect(shopAddress(text)).toBe(address),
);
