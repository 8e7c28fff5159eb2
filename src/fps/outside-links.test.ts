/*
 * Sends links from outside through the manager in a simulated cabinet and checks which page,
 * message or question comes of them. The local `follow` prepares the settings, logs in, stores the
 * link in `DeeplinkService` and lets the manager act on it; the tests then wait for the address,
 * the text or the end of the following. Where the right outcome is that nothing happens, a test
 * first waits for the work behind the link to end and only then looks at the page. The table at
 * the end tries `isQrLink` alone, without a cabinet.
 */
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { deepLink } from '@bank/device/deep-links';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { isQrLink, OutsideLinksManagerService } from './outside-links-manager.service';

const OWN = 'bank100000000901';
/**
 * Exactly the length that `isQrLink` asks for after "/mobile/".
 */
const code = 'a'.repeat(32);

describe('a link from outside', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();

  async function follow(url: string, login: 'demo' | 'novice' = 'demo'): Promise<void> {
    AppOptions.Instance.setOptions(AppOptionsPreset);
    // Only the operator's hosts are replaced, and the links in the tables below are built on them.
    SettingsLoader.Instance = {
      ...SettingsLoader.Instance,
      fpsOperator: {
        domain: 'fps.example',
        subscriptionHost: 'sub.fps.example',
        paymentHost: 'qr.fps.example',
      },
    };
    await cabinet.enter(login, '/cabinet/other');
    // Stored as well as followed, so that a test can see `matchDeepLinks` clear it.
    TestBed.inject(DeeplinkService).deepLink = deepLink(url);
    TestBed.inject(OutsideLinksManagerService).follow(deepLink(url)).subscribe();
  }

  it.each([
    [`${OWN}://open?from=mail&adPath=cabinet/main/settings`, '/cabinet/main/settings'],
    [`${OWN}://open?adPath=/cabinet/payment`, '/cabinet/payment'],
    [`${OWN}://tokenIntent/7f3a-1`, '/cabinet/main/settings/fps-connection?tokenIntentId=7f3a-1'],
    [`${OWN}://qr.fps.example/TEA1204`, '/cabinet/payment/pay-qr'],
    ['shop-app://pay/TEA1204', '/cabinet/payment/pay-qr'],
  ])('%s opens %s, and is not followed twice', async (url, page) => {
    await follow(url);
    await cabinet.until(() => expect(cabinet.url).toBe(page));
    expect(TestBed.inject(DeeplinkService).matchLink).toBeNull();
  });

  // The text after the last "bank" is taken as the member: 100000000004 is found in the list,
  // while 100000000999 has the right form but no entry there.
  it.each([
    [`${OWN}://sub.fps.example/MUSIC`, 'Музыка «Волна»'],
    [`${OWN}://qr.fps.example/MARKET`, 'Оплата не активирована'],
    [`${OWN}://qr.fps.example/UNKNOWN`, 'Произошла ошибка. Попробуйте позже'],
    [`${OWN}://bank100000000004`, 'списываться по Вашим запросам из Северный банк'],
    [`${OWN}://bank100000000999`, 'не найден среди участников Системы быстрых платежей'],
  ])('%s says "%s"', async (url, text) => {
    await follow(url);
    await cabinet.sees(text);
    expect(cabinet.text).not.toContain('Операция прошла успешно');
    expect(cabinet.url).toBe('/cabinet/other');
  });

  // The bare scheme leaves "100000000901:/", which is not twelve digits; the scheme followed by
  // itself leaves 100000000901, which is the bank's own number.
  it.each([
    'https://evil.example/?adPath=https://evil.example',
    `${OWN}://open?adPath=/account/login`,
    `${OWN}://open?adPath=javascript:alert(1)`,
    `${OWN}://`,
    `${OWN}://${OWN}`,
    `${OWN}://qr.fps.example.evil.example/TEA1204`,
    'shop-app://',
  ])('%s leads nowhere', async (url) => {
    await follow(url);
    const waiting = TestBed.inject(DeeplinkService);
    await cabinet.until(() => expect(waiting.matchLink).toBeNull());
    // A lookup still under way could open something later, so the checks below count only once the
    // following has ended.
    await cabinet.until(() => expect(waiting.isFollowed()).toBe(false));
    expect(cabinet.url).toBe('/cabinet/other');
    expect(TestBed.inject(ModalService).IsOpenModal).toBe(false);
  });

  it('says that another bank can take no money from a client without accounts', async () => {
    await follow(`${OWN}://bank100000000004`, 'novice');
    await cabinet.sees('нет счета');
  });

  it('asks for a permission also when the bank does not tell of the phone', async () => {
    const match = 'payments/FpsNspk/Model server/getAliasList';
    // The alias list only names the account to begin with, so its failure must not stop the
    // question.
    await cabinet.bank.next({ match, answer: 'fail' });
    await follow(`${OWN}://bank100000000004`);
    await cabinet.sees('списываться по Вашим запросам из Северный банк');
  });

  it('replaces nothing that was opened while it was being looked up', async () => {
    // A page that never asks for the phones itself.
    await cabinet.enter('demo', '/cabinet/other');
    const match = 'payments/FpsNspk/Model server/getAliasList';
    await cabinet.until(() => expect(TestBed.inject(DeeplinkService).isFollowed()).toBe(false));
    // The late alias list holds up the joined lookup, which leaves time to open another page
    // before the question is ready.
    await cabinet.bank.next({ match, answer: 'late', ms: 1500 });
    TestBed.inject(OutsideLinksManagerService).matchDeepLinks(
      deepLink(`${OWN}://bank100000000004`),
    );
    await cabinet.tap('О приложении');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/other/about-app'));
    // 1700 ms outlast the late answer's 1500 ms: by now only the page on top holds the question
    // back.
    await new Promise((resolve) => setTimeout(resolve, 1700));
    expect(cabinet.url).toBe('/cabinet/other/about-app');
    cabinet.back();
    await cabinet.sees('списываться по Вашим запросам из Северный банк');
  });

  it('waits until nothing lies over the page', async () => {
    await cabinet.enter('demo', '/cabinet/payment');
    await cabinet.tap('По реквизитам');
    await cabinet.sees('В бюджет');
    const link = deepLink(`${OWN}://open?adPath=/cabinet/main/settings`);
    TestBed.inject(OutsideLinksManagerService).follow(link).subscribe();
    // Time enough for a link that does not wait to change the address.
    await new Promise((resolve) => setTimeout(resolve, 700));
    expect(cabinet.url).toBe('/cabinet/payment');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main/settings'));
  });
});

// The path alone counts, so a query does no harm, but a closing slash, a 33rd character or a
// leading "/x" does.
it.each([
  [`https://bank.example/mobile/${code}?a=1`, true],
  [`https://bank.example/mobile/${code}/`, false],
  [`https://bank.example/mobile/${code}a`, false],
  [`https://bank.example/x/mobile/${code}`, false],
  ['mobile', false],
])('%s stands for a shop: %s', (link, expected) => expect(isQrLink(link)).toBe(expected));
