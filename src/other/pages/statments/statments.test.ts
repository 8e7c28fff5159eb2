/*
 * Runs the pages for ordering documents inside a whole cabinet against a simulated bank. A test
 * queues the bank's next reply to a named call, then taps and reads the screen as a client would.
 * The cases cover replies without a file, failed loads, late deposits, leaving during a request,
 * and the way from a product's page to a document. The order matters: a reply has to be queued
 * before the step that triggers its call.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { StatmentService } from '../../statment.service';

const PAPERS = '/cabinet/other/statments';
/**
 * Repeated here instead of imported, so a change of the wording in the model makes these tests
 * fail.
 */
const NOT_MADE = 'Справка не сформирована';

/**
 * Wraps a value in the envelope of an approved reply, so that each test spells out only the part
 * that differs.
 */
const approved = (Value: object) => ({
  answer: 'body' as const,
  body: {
    data: {
      response: { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } } },
    },
  },
});

describe('statements and certificates', () => {
  const cabinet = new Cabinet();

  it.each([
    ['/account-statement/full', 'CB_GETSTATEMENTFILE'],
    ['/movements', 'CB_GETSTATEMENTFILE'],
    ['/balance', 'CB_GETSTATEMENTFILE'],
    ['/requisites', 'CB_GETPDFFILE'],
    ['/arrests', 'CB_GETPDFFILE'],
  ])(
    '%s: a reply without a file says so, and the same can be ordered again',
    async (page, match) => {
      await cabinet.enter('demo', PAPERS + page);
      // Code 0 and a file name but no BASE64: the page must not take this for a document.
      await cabinet.bank.next({ match, ...approved({ ERRORCODE: 0, FILENAME: 'Пусто.pdf' }) });
      await cabinet.tap('Сформировать');
      await cabinet.sees(NOT_MADE);
      await cabinet.tap('Закрыть');

      // The second order has to reach the bank, which proves that the first one has released the
      // busy state.
      await cabinet.bank.next({ match, answer: 'fail', errorCode: -1, errorText: 'Архив закрыт' });
      await cabinet.tap('Сформировать');
      await cabinet.sees('Архив закрыт');
    },
  );

  // One row has an error code and the other has 0. Without a file the bank's message must appear
  // in both cases.
  it.each([
    ['/movements', 'CB_GETSTATEMENTFILE', 1],
    ['/arrests', 'CB_GETPDFFILE', 0],
  ])('%s: tells why the bank has not made the paper', async (page, match, ERRORCODE) => {
    await cabinet.enter('demo', PAPERS + page);
    await cabinet.bank.next({
      match,
      ...approved({ ERRORCODE, ERRORMESSAGE: 'Счёт открыт сегодня' }),
    });
    await cabinet.tap('Сформировать');
    await cabinet.sees('Счёт открыт сегодня');
    expect(cabinet.text).toContain(NOT_MADE);
  });

  it('can be ordered about accounts before the deposits have come, and then about those', async () => {
    // Held before the page opens, because entering it already asks for the deposits.
    await cabinet.bank.next({ match: 'CB_GETDEPOSIT_BASE', answer: 'held' });
    await cabinet.enter('demo', `${PAPERS}/requisites`);
    // The accounts show up while the deposits are still held, after the base class has waited its
    // 1,000 ms.
    await cabinet.sees('Текущий счёт');
    await cabinet.bank.tell('release');
    const { DepositStorage } = TestBed.inject(DepositService);
    await cabinet.until(() => expect(DepositStorage.Initialized).toBe(true));
    // The storage is filled before the page has redrawn, so the test waits for that too and then
    // opens the picker.
    await TestBed.inject(ApplicationRef).whenStable();
    await cabinet.tap('Счёт');
    await cabinet.sees('17-4/58321');
  });

  it('open no paper once the client is on the way to another page', async () => {
    await cabinet.enter('demo', `${PAPERS}/arrests`);
    // Never emits or completes, so if its subscriber disappears, the page itself has unsubscribed.
    const file = new Subject<never>();
    vi.spyOn(TestBed.inject(StatmentService), 'getStatmentArrests').mockReturnValue(file);
    await cabinet.tap('Сформировать');
    await cabinet.until(() => expect(file.observed).toBe(true));

    await cabinet.setOff();
    await cabinet.until(() => expect(file.observed).toBe(false));
  });

  it.each([
    ['/balance', 'CB_GETCHECKINGACCOUNT', 'Текущий счёт'],
    ['/percent', 'CB_GETALLCREDITSLIST', 'Выберите договор'],
    ['/credits', 'CB_GETPDFFILE', 'Справка о закрытых кредитах.pdf'],
  ])('%s offers a retry when %s fails', async (page, match, text) => {
    // Only one failure is queued, so the retry gets the bank's ordinary answer.
    await cabinet.bank.next({ match, answer: 'fail' });
    await cabinet.enter('demo', PAPERS + page);
    await cabinet.sees('Повторить');
    // As long as the load has failed there is nothing to order, so the button must be absent.
    expect(cabinet.text).not.toContain('Сформировать');
    await cabinet.tap('Повторить');
    await cabinet.sees(text);
  });

  // The middle row stands for the types that aren't loans; the last one hands over a product
  // without a type, which must not narrow the list.
  it.each([
    ['credit', 'По кредиту'],
    ['checking', 'По счету или вкладу'],
    [undefined, 'Все'],
  ])('opened from the page of a product of type %s, begins with "%s"', async (type, chip) => {
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    // Another page comes first, so that the list is reached by navigation inside the app and can
    // receive state.
    await cabinet.enter('demo', '/cabinet/other/payslip');
    const state = { productId: accounts[1].number, productType: type };
    await TestBed.inject(Router).navigateByUrl(PAPERS, { state });
    await cabinet.until(() => expect(cabinet.texts('.chips__item.selected')).toEqual([chip]));
    // The loan group has no entry for movements, so the rest applies only to the other two rows.
    if (type === 'credit') return;
    await cabinet.tap('Об остатке и движениях');
    // The second account must be chosen already, which shows that its id went from the list on to
    // the document's page.
    await cabinet.sees('На отпуск');
  });

  it('gives a client whose loans are no mortgages no certificate of one', async () => {
    await cabinet.enter('demo', PAPERS);
    // The delay of 500 ms leaves time to see the first call arrive and to queue a different reply
    // for the second.
    await cabinet.bank.next({ match: 'CB_GETALLCREDITSLIST', answer: 'late', ms: 500 });
    await cabinet.tap('Об уплаченных процентах');
    // The second question, for mortgages alone, is answered with "none" by an empty object.
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_GETALLCREDITSLIST')).toBe(1),
    );
    await cabinet.bank.next({
      match: 'CB_GETALLCREDITSLIST',
      ...approved({ ERRORCODE: 0, CREDITS: {} }),
    });
    await cabinet.sees('У вас нет ни одного ипотечного кредита');
    expect(cabinet.url).toBe(PAPERS);
  });

  it('asks again about the mortgages after a failure', async () => {
    await cabinet.enter('demo', PAPERS);
    // Approved, yet without the CREDITS member: this counts as a failure, not as "no loans".
    await cabinet.bank.next({ match: 'CB_GETALLCREDITSLIST', ...approved({ ERRORCODE: 0 }) });
    await cabinet.tap('Об уплаченных процентах');
    await cabinet.sees('Ошибка при получении данных');
    await cabinet.tap('Закрыть');
    await cabinet.tap('Об уплаченных процентах');
    // The second tap gets an ordinary answer and reaches the page, so the failed reply can't have
    // been cached.
    await cabinet.until(() => expect(cabinet.url).toBe(`${PAPERS}/percent`));
  });
});
