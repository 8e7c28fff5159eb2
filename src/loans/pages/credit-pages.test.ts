import { Cabinet } from '@bank/shell/testing/cabinet';

const LOAN = '/cabinet/mainpage/credit/Cr5061190';

describe('the pages of a loan', () => {
  const cabinet = new Cabinet();
  const hasForm = () => cabinet.has('generic-control');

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

  it("finds no loan of another client's, and no payments of a credit card", async () => {
    await cabinet.enter('demo', '/cabinet/main/credit/cr1');
    await cabinet.sees('Кредит не найден');
    await cabinet.open('/cabinet/main/credit/cc9077781/payment-schedule');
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
    await cabinet.enter('demo', '/cabinet/mainpage/credit/cc9077781/early-repayment');
    await cabinet.sees('Долг по кредитной карте погашается её пополнением');
    expect([hasForm(), cabinet.has('.alert_error')]).toEqual([false, true]);
  });

  it('tells why the form of a restructuring has not come, and keeps what is typed over a step back', async () => {
    await cabinet.bank.next({
      match: 'CB_RESTRUCTINGCLIENTINFO',
      answer: 'fail',
      errorText: 'Сервис на обслуживании',
    });
    await cabinet.enter('demo', `${LOAN}/restructuring`);
    await cabinet.tap('Оставить заявку');
    await cabinet.sees('Сервис на обслуживании');
    await cabinet.until(() => {
      if (cabinet.text.includes('Сервис на обслуживании')) cabinet.back();
      expect(cabinet.text).not.toContain('Сервис на обслуживании');
    });

    await cabinet.tap('Оставить заявку');
    await cabinet.fill('Город проживания', 'Тверь');
    cabinet.back();
    await cabinet.tap('Оставить заявку');
    await cabinet.until(() =>
      expect(cabinet.all<HTMLInputElement>('input').map(({ value }) => value)).toContain('Тверь'),
    );
  });
});
