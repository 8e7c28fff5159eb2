import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { of, Subject } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { MerchantCodeService, MerchantReply } from '../engine/merchant-code.service';
import { httpsLink } from '../engine/model/https-link';
import { QrCodeInfo } from '../engine/model/payment-replies';
import { QrScannerService } from '../engine/qr-scanner.service';

const ORDER = 'models/lyvSbpService server/POSRequest';
const tea = 'https://qr.fps.example/TEA1204';
const coffee = 'bank100000000901://qr.fps.example/COFFEE';

interface Books {
  accounts: { number: string; balance: number }[];
}

describe("paying a shop's code", { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();
  const balance = async () => (await cabinet.bank.look<Books>('books/demo')).accounts[0].balance;

  async function scan(code: string, info?: QrCodeInfo): Promise<void> {
    await cabinet.enter('demo', '/cabinet/payment');
    TestBed.inject(QrScannerService).openPayment(code, info);
  }

  it('takes the amount of the code from the primary account, and never twice', async () => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    const before = await balance();
    await cabinet.tap('Оплатить');
    await cabinet.sees('Успешно оплачено!');
    expect(await balance()).toBe(before - 64_950);
    await cabinet.tap('Вернуться на главную');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main'));
    expect(await cabinet.bank.received('server/POSRequest')).toBe(1);
  });

  it('pays from the account whose payments the client has opened', async () => {
    const { accounts } = await cabinet.bank.look<Books>('books/demo');
    await cabinet.enter('demo', `/cabinet/payment?srcId=${accounts[1].number}`);
    TestBed.inject(QrScannerService).openPayment(tea);
    await cabinet.sees('Чек № 1204');
    await cabinet.tap('Оплатить');
    await cabinet.sees('Успешно оплачено!');
    const after = await cabinet.bank.look<Books>('books/demo');
    expect(after.accounts[1].balance).toBe(accounts[1].balance - 64_950);
  });

  it('pays the next code from the usual account when that was not opened from the payments of one', async () => {
    const { accounts } = await cabinet.bank.look<Books>('books/demo');
    await cabinet.enter('demo', `/cabinet/payment/pay-qr?srcId=${accounts[1].number}`);
    TestBed.inject(QrScannerService).openPayment(coffee);
    await cabinet.sees('Кофейня «Зерно»');
    await cabinet.open('/cabinet/payment/pay-qr');
    TestBed.inject(QrScannerService).openPayment(tea);
    await cabinet.sees('Чек № 1204');
    await cabinet.tap('Оплатить');
    await cabinet.sees('Успешно оплачено!');
    expect(await balance()).toBe(accounts[0].balance - 64_950);
  });

  it('bounds a typed amount by the balance, and takes the next code while it is open', async () => {
    await scan(coffee);
    await cabinet.sees('Кофейня «Зерно»');
    await cabinet.fill('Сумма', '999999');
    await cabinet.until(() => expect(cabinet.button('Оплатить')?.disabled).toBe(true));
    await cabinet.fill('Сумма', '120,50');
    await cabinet.until(() => expect(cabinet.button('Оплатить')?.disabled).toBe(false));
    TestBed.inject(QrScannerService).openPayment(tea);
    await cabinet.sees('Чек № 1204');
    expect(cabinet.text).not.toContain('Кофейня');
  });

  it.each([
    [1, '1,00'],
    [0, '0,01'],
  ])('says that from %s to 100 can be paid when the code has more', async (MinAmount, least) => {
    await cabinet.enter('demo', '/cabinet/payment');
    const limits = { MinAmount, MaxAmount: 100 };
    vi.spyOn(TestBed.inject(AccountService), 'getLimitC2B').mockReturnValue(of(limits));
    TestBed.inject(QrScannerService).openPayment(tea);
    await cabinet.sees(`По QR-коду можно оплатить от ${least} ₽ до 100,00 ₽`);
    expect(cabinet.button('Оплатить')?.disabled).toBe(true);
  });

  it('offers deposits by their accounts, and neither cards nor dollars', async () => {
    await scan(coffee);
    await cabinet.tap('Источник списания');
    const rows = () => cabinet.texts('.option-row').join();
    await cabinet.until(() => expect(rows()).toContain('Текущий счёт'));
    expect(rows()).not.toMatch(/карта|\$/i);
  });

  it.each([
    ['lose-reply', {}, 'Операция в обработке', 'результат операции неизвестен', 64_950],
    ['empty', {}, 'Операция в обработке', 'результат операции неизвестен', 64_950],
    [
      'body',
      { body: { data: { response: { responseCode: 3, responseText: 'Магазин закрыт' } } } },
      'Операция не удалась',
      'Магазин закрыт',
      0,
    ],
  ])('says after "%s" only what is known', async (answer, more, title, note, paid) => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    const before = await balance();
    await cabinet.bank.next({ match: ORDER, answer, ...more });
    await cabinet.tap('Оплатить');
    await cabinet.sees(title);
    expect(cabinet.text).toContain(note);
    expect(before - (await balance())).toBe(paid);
  });

  it('leaves the form when the bank turns the order down by itself', async () => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    await cabinet.bank.next({ match: ORDER, answer: 'fail' });
    await cabinet.tap('Оплатить');
    await cabinet.sees('Сервис временно недоступен');
    expect(cabinet.has('payment-qr-form')).toBe(true);
    expect(cabinet.text).not.toContain('Операция в обработке');
  });

  it('keeps the next code when the result of the one before is closed', async () => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    await cabinet.bank.next({ match: ORDER, answer: 'late', ms: 700 });
    await cabinet.tap('Оплатить');
    TestBed.inject(QrScannerService).openPayment(coffee);
    await cabinet.sees('Успешно оплачено!');
    await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
    cabinet.back();
    await cabinet.until(() => expect(cabinet.has('payment-qr-result-page')).toBe(false));
    await cabinet.sees('Кофейня «Зерно»');
    expect(cabinet.url).toBe('/cabinet/payment/pay-qr');
  });

  it('keeps the next code also when the former page has gone before its result', async () => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    await cabinet.bank.next({ match: ORDER, answer: 'late', ms: 1000 });
    await cabinet.tap('Оплатить');
    await cabinet.open('/cabinet/payment');
    TestBed.inject(QrScannerService).openPayment(coffee);
    await cabinet.sees('Успешно оплачено!');
    const leave = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    await cabinet.until(() => expect(cabinet.has('.is-opening')).toBe(false));
    cabinet.back();
    await cabinet.until(() => expect(cabinet.has('payment-qr-result-page')).toBe(false));
    expect(leave).not.toHaveBeenCalled();
    await cabinet.sees('Кофейня «Зерно»');
  });

  it('waits on a new page for the payment of the same code that was left before its answer', async () => {
    await scan(tea);
    await cabinet.sees('Чек № 1204');
    const answer = new Subject<MerchantReply>();
    vi.spyOn(TestBed.inject(MerchantCodeService), 'POSRequest').mockReturnValue(answer);
    await cabinet.tap('Оплатить');
    await cabinet.until(() => expect(answer.observed).toBe(true));
    await cabinet.open('/cabinet/payment');
    TestBed.inject(QrScannerService).openPayment(tea);
    const form = (state: string) =>
      cabinet.until(() => expect(cabinet.has(`payment-qr-form${state}`)).toBe(true));
    await form('[inert]');
    answer.next({ responseText: 'success' });
    await cabinet.sees('Успешно оплачено!');
    await form(':not([inert])');
  });

  it('is not possible when the bank has read nothing in the code', async () => {
    await cabinet.bank.next({
      match: 'models/lyvSbpService server/getQrCodeInfo',
      answer: 'body',
      body: { data: { response: {} } },
    });
    await scan(coffee);
    await cabinet.sees('Что-то пошло не так');
  });

  it.each([
    ['a binding of an account', 'https://sub.fps.example/MUSIC'],
    ['a till that is off', 'https://qr.fps.example/MARKET'],
    ['a look-alike', 'https://qr.fps.example.evil.example/TEA1204'],
    ['no link at all', 'ST00012|Name=Свет'],
  ])('is not possible for %s', async (_, code) => {
    await scan(code);
    await cabinet.sees('Что-то пошло не так');
    expect(cabinet.has('payment-qr-form')).toBe(false);
    await cabinet.tap('Ок');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment'));
  });

  it('shows the names of a shop as text, and never runs its address', async () => {
    const brandName = '<img src=x onerror="document.title=1">Чай';
    await scan(tea, {
      responseText: 'success',
      qrcType: 2,
      brandName,
      amount: 1,
      tranId: 1,
      redirectURL: 'javascript:alert(1)',
    });
    await cabinet.sees(brandName);
    await cabinet.tap('Оплатить');
    await cabinet.sees('Операция не удалась');
    expect(cabinet.has('img[src=x]')).toBe(false);
    expect(cabinet.button('Вернуться в интернет-магазин')).toBeUndefined();
  });
});

it.each([
  [coffee, 'https://qr.fps.example/COFFEE'],
  ['http://shop.example:8080/a?to=https://b', 'https://shop.example:8080/a?to=https://b'],
  ['ST00012|Name=Свет: дом', 'ST00012|Name=Свет: дом'],
])('%s is read as %s', (code, link) => expect(httpsLink(code)).toBe(link));
