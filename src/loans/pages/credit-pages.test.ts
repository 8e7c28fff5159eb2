import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, NEVER, of, Subject } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { AbsFile, LyvFileService } from '@bank/files/lyv-file.service';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { ProductCache } from '@bank/products/product-cache';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { CreditService } from '../credit.service';
import { EarlyPayManagerService } from '../early-pay-manager.service';
import { CreditRestructuringFormModel } from '../model/credit-restructuring-form-model';
import { CreditViewModel } from '../model/credit-view-model';
import { RestructuringService } from '../restructuring.service';
import { RestructuringManagerService } from '../restructuring-manager.service';

const LOAN = '/cabinet/mainpage/credit/1761190';

interface Books {
  accounts: { number: string; available: number }[];
  cards: { type: string; pan: string; hash: string }[];
}

const approved = (Value: object) => ({
  answer: 'body',
  body: {
    data: {
      response: { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } } },
    },
  },
});

describe('the pages of a loan', () => {
  const cabinet = new Cabinet();
  const hasForm = () => cabinet.has('generic-control');
  /** An early repayment without its page. */
  const prepareRepayment = async () => {
    const [credits, manager] = [
      TestBed.inject(CreditService),
      TestBed.inject(EarlyPayManagerService),
    ];
    const credit = new CreditViewModel(await firstValueFrom(credits.getCreditById('1761190')));
    credit.CreditDetailedInfo = await firstValueFrom(credits.getCreditInfo(credit.CreditId));
    const form = await firstValueFrom(manager.updateEarlyPayInfo(credit));
    const screen = { stop$: NEVER, done: vi.fn(), unknown: vi.fn() };
    return { form, repay: () => manager.repayAheadOfSchedule(form, credit, screen) };
  };

  it.each([
    ['', 'CB_GETDETAILEDCREDITINFO', 'До закрытия осталось'],
    ['/info', 'CB_GETDETAILEDCREDITINFO', 'Источник средств погашения кредита'],
    ['/additional-info', 'CB_GETCREDITINFO_BASE', '16.4 %'],
    ['/documents', 'CB_GETDETAILEDCREDITINFO', 'Индивидуальные условия договора'],
    ['/payment-schedule', 'CB_GETCREDITSCHEDULE', 'Осталось выплатить:'],
    ['/early-repayment', 'CB_EARLYPAYINFO', 'Вид погашения'],
  ])('"%s" offers a retry when %s fails, and then shows the loan', async (page, match, text) => {
    await cabinet.bank.next({ match, answer: 'fail' });
    await cabinet.enter('demo', LOAN + page);
    await cabinet.sees('Повторить');
    expect(cabinet.text).not.toContain(text);

    await cabinet.tap('Повторить');
    await cabinet.sees(text);
  });

  it.each([
    ['accounts', { match: 'CB_GETCHECKINGACCOUNT' }],
    // Not even asked for.
    ['cards', { match: 'CB_GETCLIENTCARDLIST_V2', isOptional: true }],
  ])('show a loan also when the %s do not come', async (_, list) => {
    await cabinet.bank.next({ ...list, answer: 'fail' });
    await cabinet.enter('demo', LOAN);
    await cabinet.sees('До закрытия осталось');
  });

  it("finds no loan of another client's, and no payments of a credit card", async () => {
    await cabinet.enter('demo', '/cabinet/main/credit/cr1');
    await cabinet.sees('Кредит не найден');
    await cabinet.open('/cabinet/main/credit/1777781/payment-schedule');
    await cabinet.sees('Платежей по графику нет');
  });

  it.each([
    [-20751, 'Есть просроченный платеж'],
    [-1, 'Не удалось подготовить форму досрочного гашения. Пожалуйста попробуйте позже'],
  ])('says after the refusal %i of an early repayment: %s', async (errorCode, text) => {
    await cabinet.bank.next({
      match: 'CB_EARLYPAYMESSAGE',
      answer: 'fail',
      errorCode,
      errorText: 'Есть просроченный платеж',
    });
    await cabinet.enter('demo', `${LOAN}/early-repayment`);
    await cabinet.sees(text);
    expect(hasForm()).toBe(false);
  });

  it('shows no form where a notice forbids the repayment, whatever becomes of the form', async () => {
    await cabinet.bank.next({ match: 'CB_GETEARLYPAYANKETA', answer: 'fail' });
    await cabinet.bank.next({ match: 'CB_EARLYPAYMESSAGE', answer: 'late', ms: 200 });
    await cabinet.enter('demo', '/cabinet/mainpage/credit/1777781/early-repayment');
    await cabinet.sees('Долг по кредитной карте погашается её пополнением');
    expect([hasForm(), cabinet.has('.alert_error')]).toEqual([false, true]);
  });

  it('reads a loan anew once money may have moved on the page above', async () => {
    await cabinet.enter('demo', LOAN);
    await cabinet.sees('До закрытия осталось');
    const read = await cabinet.bank.received('CB_GETCREDITINFO_BASE');
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_GETCREDITINFO_BASE')).toBe(read + 1),
    );
  });

  it.each([
    ['', 'Сумма платежа'],
    ['/free-periods', 'Сумма задолженности'],
  ])('"%s" of a credit card tells what is to be paid after a purchase', async (page, label) => {
    await cabinet.enter('demo', `/cabinet/main/credit/1777781${page}`);
    await cabinet.sees(label);
    const [cache, key] = [TestBed.inject(ProductCache), 'c_1777781'];
    const details = await firstValueFrom(cache.getItem<object>(key));
    const sum = { VALUE: 1777.7, CURRENCY: 810 };
    cache.setItem(key, { ...details, PAYSUM: sum, GP1AMOUNT: sum });
    // As when the client comes back to the application.
    cache.reloadStorage();
    await cabinet.sees('1 777,70');
  });

  it("offers a client's accounts for an early repayment by their names, also by late ones", async () => {
    await cabinet.bank.next({ match: 'CB_GETCHECKINGACCOUNT', answer: 'held' });
    await cabinet.enter('demo', `${LOAN}/early-repayment`);
    await cabinet.sees('Вид погашения');
    expect(cabinet.text).not.toContain('Текущий счёт');
    await cabinet.bank.tell('release');
    await cabinet.sees('Текущий счёт');
  });

  it('takes over what settles a loan today when the bank refuses the sum of yesterday', async () => {
    await cabinet.enter('demo', LOAN);
    const { form, repay } = await prepareRepayment();
    form.setFormValue('ERALYPAYTYPE', '3');
    const { PAYSUM: owed } = form.toDto();
    form.setFormValue('SUMPAY', 1000);
    repay();
    await cabinet.sees('Для полного погашения нужно внести');
    await cabinet.until(() => expect(form.toDto().PAYSUM).toBe(owed));
  });

  it('takes a repayment from money that has come while the application was put aside', async () => {
    await cabinet.enter('demo', `${LOAN}/early-repayment`);
    await cabinet.tap('Вид погашения');
    await cabinet.tap('Частичное: уменьшить платеж');
    await cabinet.fill('Сумма погашения', '200000');
    await cabinet.sees('не более');
    await cabinet.bank.tell('windfall', { client: 'demo', amount: 500_000_000 });
    TestBed.inject(ProductCache).reloadStorage();
    await cabinet.until(() => expect(cabinet.button('Погасить досрочно')?.disabled).toBe(false));
  });

  it('asks for no code over the page to which a client goes while the bank checks a repayment', async () => {
    await cabinet.enter('demo', LOAN);
    const { form, repay } = await prepareRepayment();
    form.setFormValue('ERALYPAYTYPE', '1');
    form.setFormValue('SUM', 20_000);
    await cabinet.bank.next({ match: 'CB_EARLYPAYCHECKAVAILABLESIGN', answer: 'late', ms: 400 });
    repay();
    await cabinet.open('/cabinet/other');
    await cabinet.sees('она не подтверждена');
    expect(await cabinet.bank.received('CB_EARLYPAYSENDSMS')).toBe(0);
  });

  it('fetches nobody back who has gone elsewhere by the time a loan is repaid', async () => {
    await cabinet.enter('demo', `${LOAN}/early-repayment`);
    await cabinet.tap('Вид погашения');
    await cabinet.tap('Частичное: уменьшить платеж');
    await cabinet.fill('Сумма погашения', '20000');
    const led = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    const manager = TestBed.inject(EarlyPayManagerService);
    vi.spyOn(manager, 'repayAheadOfSchedule').mockImplementation((_form, _credit, screen) => {
      // This page lives on beneath the other one.
      vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/cabinet/chats');
      screen.done();
    });
    await cabinet.tap('Погасить досрочно');
    // The filled form must not pay a second time.
    await cabinet.until(() => expect(cabinet.text).not.toContain('Сумма погашения'));
    await cabinet.sees('Вид погашения');
    expect(led).not.toHaveBeenCalled();
  });

  it('tells why the form of a restructuring has not come, and keeps what is typed over steps back', async () => {
    await cabinet.bank.next({
      match: 'CB_RESTRUCTINGCLIENTINFO',
      answer: 'fail',
    });
    await cabinet.enter('demo', `${LOAN}/restructuring`);
    await cabinet.tap('Оставить заявку');
    await cabinet.sees('Сервис временно недоступен');
    await cabinet.until(() => {
      if (cabinet.text.includes('Сервис временно недоступен')) cabinet.back();
      expect(cabinet.text).not.toContain('Сервис временно недоступен');
    });

    await cabinet.tap('Оставить заявку');
    await cabinet.fill('Город проживания', 'Тверь');
    const comeBack = async () => {
      await cabinet.tap('Оставить заявку');
      await cabinet.until(() =>
        expect(cabinet.all<HTMLInputElement>('input').map(({ value }) => value)).toContain('Тверь'),
      );
    };
    cabinet.back();
    await comeBack();
    // One Back too many: the page itself has gone.
    await cabinet.open(LOAN);
    await cabinet.open(`${LOAN}/restructuring`);
    await comeBack();
  });

  it.each([
    ['/payment-schedule', 'CB_GETCREDITSCHEDULE', 'Осталось выплатить:'],
    ['/history', 'CB_GETCREDITOPERATIONHIST', 'Погашение кредита'],
  ])('"%s" does not take an empty reply to %s for "none"', async (page, match, text) => {
    await cabinet.bank.next({ match, answer: 'empty' });
    await cabinet.enter('demo', LOAN + page);
    await cabinet.tap('Повторить');
    await cabinet.sees(text);
  });

  it('opens no document once the client is on the way to another page', async () => {
    await cabinet.enter('demo', `${LOAN}/documents`);
    const file = new Subject<AbsFile>();
    vi.spyOn(TestBed.inject(LyvFileService), 'getFileFromAbs').mockReturnValue(file);
    const show = vi.spyOn(TestBed.inject(PdfMobileService), 'showPdfBase64');
    await cabinet.tap('Индивидуальные условия договора');
    expect(file.observed).toBe(true);

    await cabinet.setOff();
    file.next({ fileType: 'pdf', fileName: '', base64: 'JVBERi0=' });
    expect(show).not.toHaveBeenCalled();
  });

  it('offers no restructuring on a description without fields', async () => {
    await cabinet.bank.next({ match: 'CB_GETRESTRUCTINGANKETA', ...approved({ ERRORCODE: 0 }) });
    await cabinet.enter('demo', `${LOAN}/restructuring`);
    await cabinet.tap('Оставить заявку');
    await cabinet.sees('Не удалось подготовить форму заявки');
    expect(hasForm()).toBe(false);
  });

  it('sends nobody to the history for an application whose outcome is unknown', async () => {
    await cabinet.bank.next({ match: 'CB_SENDMAILRESTRUCTDOCS', answer: 'empty' });
    await cabinet.enter('demo', `${LOAN}/restructuring`);
    const loan = await firstValueFrom(TestBed.inject(CreditService).getCreditById('1761190'));
    const statement = { uuid: '1', fileType: '', fileName: '', base64: '' };
    TestBed.inject(RestructuringManagerService).send(
      new CreditRestructuringFormModel(),
      loan,
      statement,
    );
    await cabinet.sees('неизвестен. Уточните в банке, получена ли заявка');
  });

  it("sends another loan's application while the first is on its way, but none twice", async () => {
    await cabinet.enter('demo', `${LOAN}/restructuring`);
    const loan = await firstValueFrom(TestBed.inject(CreditService).getCreditById('1761190'));
    const statement = { uuid: '1', fileType: '', fileName: '', base64: '' };
    const calls = TestBed.inject(RestructuringService);
    const sent = vi.spyOn(calls, 'sendRestructuringDocuments').mockReturnValue(NEVER);
    const manager = TestBed.inject(RestructuringManagerService);
    const other = Object.assign(Object.create(loan) as typeof loan, { ContractNo: '2' });
    for (const one of [loan, loan, other]) {
      manager.send(new CreditRestructuringFormModel(), one, statement);
    }
    await cabinet.until(() => expect(sent).toHaveBeenCalledWith(expect.anything(), '2', ['1']));
    expect(sent).toHaveBeenCalledTimes(2);
  });

  it("leads from a credit card to its contract and its grace periods, and on to the card's refill", async () => {
    const { cards } = await cabinet.bank.look<Books>('books/demo');
    const [{ pan, hash }] = cards.filter(({ type }) => type === 'credit');
    await cabinet.enter('demo', `/cabinet/main/card/${hash}`);
    await cabinet.tap('Льготный период');
    await cabinet.sees('Первый льготный период');

    await cabinet.open(`/cabinet/main/card/${hash}`);
    await cabinet.tap('Договор');
    await cabinet.sees('Сборник тарифов');
    await cabinet.tap('Пополнить');
    await cabinet.until(() =>
      expect(cabinet.url).toBe(
        `/cabinet/transfer/internal/to-card?tgtId=${hash}&pan=*${pan.slice(-4)}`,
      ),
    );
  });

  it('brings the main page a debit that the bank shows only a moment after the repayment', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    const [{ number, available }] = (await cabinet.bank.look<Books>('books/demo')).accounts;
    const tile = () =>
      Number(cabinet.all('account-card-item .content-sum')[0].textContent.replace(/\D/g, ''));
    await cabinet.until(() => expect(tile()).toBe(available));

    const cache = TestBed.inject(ProductCache);
    const ask = cache.doGetBalanceInfo.bind(cache);
    const stale = [await firstValueFrom(ask(number, '810'))];
    vi.spyOn(cache, 'doGetBalanceInfo').mockImplementation((account, currency) =>
      account === number && stale.length ? of(...stale.splice(0)) : ask(account, currency),
    );

    const { form, repay } = await prepareRepayment();
    form.setFormValue('ERALYPAYTYPE', '1');
    form.setFormValue('SUM', 20_000);
    repay();
    await cabinet.sees('Подтвердить');
    const [{ text }] = await cabinet.bank.look<{ text: string }[]>('messages');
    await cabinet.fill('Цифра 1', /\d{4,6}/.exec(text)?.[0] ?? '');
    await cabinet.tap('Подтвердить');

    await cabinet.sees('Досрочное гашение произведено');
    await cabinet.until(() => expect([stale.length, tile()]).toEqual([0, available - 2_000_000]));
  });
});
