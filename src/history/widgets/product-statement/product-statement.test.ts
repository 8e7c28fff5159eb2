/*
 * Drives the product statement through a signed-in cabinet against a simulated bank, and checks
 * what the client would see. A test queues special answers with `cabinet.bank.next`, opens a
 * product with `open`, then taps, types or presses header buttons through the shared `page`.
 * Answers meant for the first load must be queued before `open`, because opening the page starts
 * that load. Screen updates are asynchronous, so expectations about them mostly sit in
 * `cabinet.until` or `cabinet.sees`, which wait for them.
 */
import { Component, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NEVER, Subject } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { addDays } from '@bank/core/dates/calendar';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { AppLife } from '@bank/device/app-life';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { plainText } from '@bank/ui-kit/testing/seen';
import { StatementProduct } from '../../model/statement-request-model';
import { StatementService } from '../../statement.service';
import { ProductStatementComponent } from './product-statement';

interface Books {
  accounts: { number: string; currency: string }[];
  loans: { id: string; no: string; kind: string; account: string }[];
}

const FAILED = 'Что-то пошло не так. Попробуйте позже.';
/**
 * Shared by all tests: `open` replaces the product, while the subject of header buttons stays the
 * same. A `Subject` replays nothing, so a button counts only when pressed after the statement is
 * on the screen and has subscribed.
 */
const page = { product: {} as StatementProduct, buttons: new Subject<string>() };

@Component({
  imports: [ProductStatementComponent],
  template: '<product-statement [product]="page.product" [eventEmitter]="page.buttons" />',
})
class HistoryPage {
  protected readonly page = page;
}

describe("a product's statement", () => {
  const cabinet = new Cabinet();
  const pdf = { showPdf: vi.fn(), showPdfBase64: vi.fn() };

  // Chooses a product from the demo client's books, enters the cabinet and shows the statement
  // alone on a page. Extra providers come after the PDF stub.
  async function open(
    choose: (books: Books) => StatementProduct,
    ...providers: Provider[]
  ): Promise<void> {
    // The stub outlives a single test. A document printed in one would otherwise still count where
    // a later one expects `showPdf` not to have been called.
    pdf.showPdf.mockClear();
    page.product = choose(await cabinet.bank.look<Books>('books/demo'));
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits', [
      { provide: PdfMobileService, useValue: pdf },
      ...providers,
    ]);
    // Replaces the application's routes with the single host page, so it has to come before
    // '/history' is opened.
    TestBed.inject(Router).resetConfig([{ path: 'history', component: HistoryPage }]);
    await cabinet.open('/history');
  }

  const account = ({ accounts: [{ number }] }: Books) => ({
    Id: number,
    GroupName: 'account',
    Currency: '810',
  });
  // Takes the first loan of the given kind. Only 'card' becomes a credit card, which can switch
  // between two statements; another kind is a plain loan with its own history.
  const credit = (kind: string) => (books: Books) => {
    const loan = books.loans.find((one) => one.kind === kind);
    const GroupName = kind === 'card' ? 'credit-card' : 'credit';
    return {
      Id: loan?.id,
      ContractNo: loan?.no,
      AccountShort: loan?.account,
      GroupName,
      Currency: '810',
    };
  };
  // Reads the page anew at each call, so an earlier result can serve as a snapshot to compare
  // with.
  const amounts = () => cabinet.texts('statement-item operation-amount');
  const rowsCome = () => cabinet.until(() => expect(amounts().length).toBeGreaterThan(0));
  // Queues a successful answer, wrapped in the layers that the bank puts around its data. `Value`
  // is spread last, so a test could override `ERRORCODE`, too.
  const answer = (match: string, Value: object) =>
    cabinet.bank.next({
      match,
      answer: 'body',
      body: {
        code: '1',
        data: {
          response: {
            mcp: {
              Body: {
                ActionRs: {
                  ActionResult: { Result: 'Approved', Value: { ERRORCODE: 0, ...Value } },
                },
              },
            },
          },
        },
      },
    });
  async function choose(field: string, option: string): Promise<void> {
    const select = await cabinet.until(() => {
      const found = cabinet
        .all('select-control')
        .find(({ textContent }) => textContent.includes(field));
      // Waits for two things at once: a select that isn't there yet gives `undefined`, which isn't
      // `null`, and one inside a sheet that is still opening gives that sheet's element.
      expect(found?.closest('.is-opening')).toBeNull();
      return found;
    });
    select?.querySelector<HTMLElement>('[role="combobox"]')?.click();
    await cabinet.until(() => {
      const row = cabinet
        .all('[role="option"]')
        .find(({ textContent }) => textContent.trim() === option);
      expect(row?.closest('.is-opening')).toBeNull();
      // Reached only when the expectation above holds, so the retries before it click nothing.
      row?.click();
    });
    // The next step must not meet a list of options that is still closing.
    await cabinet.until(() => expect(cabinet.has('[role="option"]')).toBe(false));
  }

  it('keeps its rows when a next page fails, and asks for the same page again', async () => {
    await open(account);
    await rowsCome();
    const first = amounts();
    await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer: 'fail' });
    await cabinet.tap('Показать ещё');
    await cabinet.sees(FAILED);
    expect(amounts()).toEqual(first);

    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(amounts().length).toBeGreaterThan(first.length));
    const calls =
      await cabinet.bank.look<{ service?: string; fields: { PAGETIME?: string } }[]>('calls');
    const times = calls
      .filter(({ service }) => service === 'CB_GETSTATEMENT')
      .map(({ fields }) => fields.PAGETIME);
    // Three calls: the first page without a `PAGETIME`, the next page that failed, and the retry,
    // which must carry the same `PAGETIME` as the failed one.
    expect(times).toEqual([undefined, expect.any(String), times[1]]);
  });

  it("lets no late page into another filter's list", async () => {
    await open(account);
    await rowsCome();
    await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer: 'late', ms: 500 });
    await cabinet.tap('Показать ещё');
    // The second request has to be on its way before the filter changes, or there would be no late
    // page to keep out.
    await cabinet.until(async () => expect(await cabinet.bank.received('CB_GETSTATEMENT')).toBe(2));
    cabinet
      .all('button')
      .find((chip) => plainText(chip) === 'Пополнение')
      ?.click();
    await cabinet.sees('Нет трат');
    // Outlasts the 500 ms delay of the late answer, so that a page let in by mistake would be in
    // the list by now.
    await new Promise((resolve) => setTimeout(resolve, 700));
    await rowsCome();
    expect(amounts().filter((amount) => !amount.startsWith('+'))).toEqual([]);
  });

  it('shows every operation again once the text that narrowed them is deleted', async () => {
    await open(account);
    await rowsCome();
    const all = amounts();
    await cabinet.fill('', 'кофейня');
    await cabinet.tap('Найти');
    await cabinet.until(() => {
      expect(amounts().length).toBeGreaterThan(0);
      expect(amounts().length).toBeLessThan(all.length);
    });
    // No tap on the search button is needed: an emptied field reaches `clear`, which loads again
    // because a search text was still in force.
    await cabinet.fill('', '');
    await cabinet.until(() => expect(amounts()).toEqual(all));
  });

  it('finds a payment by the name that its row shows', async () => {
    await open(account);
    await rowsCome();
    // Typed in lower case although the titles have a capital, so the search must ignore case as
    // well.
    await cabinet.fill('', 'светоч');
    await cabinet.tap('Найти');
    const titles = () => cabinet.texts('.statement-item__title');
    await cabinet.until(() => {
      expect(titles().length).toBeGreaterThan(0);
      expect(titles().filter((title) => !title.includes('Светоч'))).toEqual([]);
    });
  });

  it('says that list and turnover have failed, not that there is nothing, and reads anew when money has moved', async () => {
    // The list and the turnover are separate requests, and each needs a failure of its own.
    await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer: 'fail' });
    await cabinet.bank.next({ match: 'CB_GETTURNOVER', answer: 'fail' });
    await open(account);
    await cabinet.sees(FAILED);
    await cabinet.until(() => expect(cabinet.texts('.filter-options__spent')).toEqual(['—']));

    // Stands for a payment made elsewhere in the application; `onMoneyMoved` then loads the list
    // again without a tap on the retry button.
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    await rowsCome();
    await cabinet.until(() =>
      expect(cabinet.texts('.filter-options__spent')[0]).toMatch(/^[\d ]+,\d\d₽$/),
    );
  });

  it('shows money that has come while the application was put aside', async () => {
    const resume$ = new Subject<void>();
    // Replaces the device's life cycle, so that the test itself decides when the application
    // resumes.
    const life = { resume$, pause$: NEVER, backButton$: NEVER };
    await open(account, { provide: AppLife, useValue: life });
    // As the page around a statement has done.
    TestBed.inject(AccountService).getAccounts().subscribe();
    await rowsCome();
    // The amount is in hundredths: 7 654 300 is shown as 76 543,00.
    await cabinet.bank.tell('windfall', { client: 'demo', amount: 7_654_300 });
    resume$.next();
    await cabinet.until(() => expect(amounts()[0]).toContain('76 543,00'));
    // One turnover request for the opening and one for the return, so the sum is renewed along
    // with the rows.
    await cabinet.until(async () => expect(await cabinet.bank.received('CB_GETTURNOVER')).toBe(2));
  });

  it('shows what was paid after midnight, too, when it was opened before', async () => {
    await open(account);
    await rowsCome();
    const tomorrow = addDays(new Date(), 1);
    // The clock moves only after the list was loaded up to today. `_renew` then finds that the
    // period's end is no longer the current day and starts over with a new filter.
    vi.setSystemTime(tomorrow);
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    // The real clock can come back at once, since the renewal takes its date while the event is
    // being triggered.
    vi.useRealTimers();
    await cabinet.until(async () => {
      const calls =
        await cabinet.bank.look<{ service?: string; fields: { DATETILL?: string } }[]>('calls');
      const asked = calls.filter(({ service }) => service === 'CB_GETSTATEMENT');
      expect(asked.at(-1)?.fields.DATETILL).toContain(toIsoDateLocal(tomorrow));
    });
  });

  it.each(['declined', 'empty'] as const)(
    'takes an answer "%s" neither for an empty period nor for the end of the list',
    async (answer) => {
      // The parameter `answer` hides the helper of that name here. Both requests of the opening
      // get the odd answer, and after the retry the next page gets it as well.
      await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer });
      await cabinet.bank.next({ match: 'CB_GETTURNOVER', answer });
      await open(account);
      await cabinet.sees(FAILED);
      await cabinet.until(() => expect(cabinet.texts('.filter-options__spent')).toEqual(['—']));

      await cabinet.tap('Повторить');
      await rowsCome();
      await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer });
      await cabinet.tap('Показать ещё');
      await cabinet.sees(FAILED);
    },
  );

  // The counterpart of the test before: this code is a proper answer, so the empty texts appear
  // instead of the failure.
  it('takes the code 1 for a period without operations', async () => {
    await cabinet.bank.next({ match: 'CB_GETSTATEMENT', answer: 'code-one' });
    await cabinet.bank.next({ match: 'CB_GETTURNOVER', answer: 'code-one' });
    await open(account);
    await cabinet.sees('Операций нет');
    await cabinet.sees('Нет трат');
  });

  it('shows a row with one sign, a declined one as such, and one whose extras fail as it came', async () => {
    const row = {
      VALUEDATE: '2024-01-01T09:05:00',
      AMOUNT: -1500,
      SIGN: '-',
      CURRENCY: 810,
      OPERTYPE: 'PAYMENT',
    };
    // The older operation comes first in the answer, yet its day is expected last. The amount is
    // negative and has a '-' in `SIGN` besides, so a careless rendering would show two.
    await answer('CB_GETSTATEMENT', {
      OPERATIONS: [
        {
          ...row,
          VALUEDATE: '2023-12-31T23:59:00',
          TITLE: 'Отказ',
          STATUS: 'Declined',
          STATUSRU: 'Отклонена',
        },
        { ...row, TITLE: '<b>Свет', IBTRANSACTIONTYPE: 'payment-VX', ANYWAYID: 'unknown' },
      ],
    });
    await cabinet.bank.next({
      match: 'models/lyvCashbackService server/getResponse',
      answer: 'fail',
    });
    await open(account);
    // Makes sure that the row's extra data has been asked for, so the rows are not judged before
    // that request went out.
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('server/getTransactionDataVX')).toBe(1),
    );
    await rowsCome();
    // The tag in the title must appear as plain text, and the declined row shows its status before
    // the time.
    expect(cabinet.texts('.statement-day')).toEqual([
      expect.stringMatching(/^1 Января 2024 ?<b>Свет ?-1 500,00₽ ?09:05$/),
      expect.stringMatching(/^31 Декабря 2023 ?Отказ ?-1 500,00₽ ?Отклонена ?23:59$/),
    ]);

    await cabinet.tap('Свет');
    await cabinet.sees('01 января 2024, 09:05');
    expect(cabinet.texts('statement-item-action-buttons button')).toEqual(['Поделиться']);
  });

  it("shows the error when the bank's file is empty", async () => {
    await open(account);
    await rowsCome();
    // The answer itself succeeds but carries no file, a case apart from a failed request.
    await answer('CB_GETOPERHISTORYFILE', {});
    page.buttons.next('pdf');
    await cabinet.sees('Операция не удалась');
    expect(pdf.showPdfBase64).not.toHaveBeenCalled();
  });

  it('opens no file once the client is on the way to another page', async () => {
    await open(account);
    await rowsCome();
    const file = new Subject<{ BASE64?: string } | undefined>();
    vi.spyOn(TestBed.inject(StatementService), 'getOperHistoryFileCB').mockReturnValue(file);
    page.buttons.next('pdf');
    // Proves that the file was really being waited for; otherwise the last expectation would hold
    // for the wrong reason.
    expect(file.observed).toBe(true);

    await cabinet.setOff();
    file.next({ BASE64: 'JVBERi0=' });
    expect(pdf.showPdfBase64).not.toHaveBeenCalled();
  });

  it("searches a loan's window only, and offers older operations while there are some", async () => {
    const money = (VALUE: number) => ({ VALUE, CURRENCY: 810 });
    // One operation a day from 1 to 25 January. Index 0 is the payout of the loan with -5000, and
    // the other 24 are repayments of 100.
    const OPERATION = Array.from({ length: 25 }, (_, index) => ({
      OPDATE: `2024-01-${String(index + 1).padStart(2, '0')}`,
      LOANPAY: money(index ? 100 : -5000),
      PRCPAY: money(0),
      LOANREMAIN: money(5000 - index * 100),
    }));
    await answer('CB_GETCREDITOPERATIONHIST', { OPERATION });
    await open(credit('credit'));
    const days = () => cabinet.texts('.history-group__date');
    // The first window holds `DISPLAY_STEP` operations, here 25 down to 16 January, one to a day.
    await cabinet.until(() => expect(days()).toHaveLength(10));
    expect(days()[0]).toBe('25 Января 2024');
    expect(cabinet.text).not.toContain('00:00');

    await cabinet.fill('', 'получение');
    await cabinet.tap('Найти');
    // The payout of 1 January lies outside the window, so the search finds nothing. The list still
    // doesn't count as empty, because `hasOlder` is true.
    await cabinet.until(() => expect(days()).toEqual([]));
    expect(cabinet.text).not.toContain('Не откладывайте');
    await cabinet.tap('Показать ещё');
    // The window grows from 10 to 20 and then to 30. At 20 the oldest shown is 6 January; at 30
    // all 25 are in, the payout is found and the button goes.
    await cabinet.tap('Показать ещё');
    await cabinet.until(() => expect(days()).toEqual(['1 Января 2024']));
    expect(cabinet.text).not.toContain('Показать ещё');

    page.buttons.next('pdf');
    const printed = JSON.stringify(pdf.showPdf.mock.lastCall?.[0]);
    // The search for the payout is still on, yet all 24 repayments are printed: the document is
    // built from the whole period, not from the rows on the screen.
    expect(printed.match(/Погашение кредита/g)).toHaveLength(24);
    expect(printed).toContain(`по кредиту ${page.product.ContractNo} Банка`);
  });

  it('builds no document of a loan whose load has failed', async () => {
    await cabinet.bank.next({
      match: 'CB_GETCREDITOPERATIONHIST',
      answer: 'fail',
    });
    await open(credit('credit'));
    await cabinet.sees('Сервис временно недоступен');
    page.buttons.next('pdf');
    await cabinet.sees('Операция не удалась');
    expect(pdf.showPdf).not.toHaveBeenCalled();
  });

  it('takes a credit card\'s choices on "Применить" only', async () => {
    await open(credit('card'));
    await cabinet.sees('Выписка по кредиту');
    const chips = () => cabinet.texts('product-statement .filter-options__item');
    const closed = () =>
      cabinet.until(() => expect(cabinet.has('statement-filter-modal')).toBe(false));

    page.buttons.next('filter');
    // `editFilter` starts with `IsSelect` off, and a select that announces its starting value
    // doesn't turn it on; it takes a real change.
    await cabinet.until(() => expect(cabinet.button('Применить')?.disabled).toBe(true));
    await choose('Движение средств', 'Расходы');
    await cabinet.tap('Применить');
    await closed();
    expect(chips()).toEqual(['Расходы', 'Выписка по кредиту']);

    page.buttons.next('filter');
    await choose('Вид выписки', 'Выписка по кредитному счету');
    // Going back ends the modal without a submit, so `undo` restores the statement type and the
    // chips stay as they were.
    cabinet.back();
    await closed();
    expect(chips()).toEqual(['Расходы', 'Выписка по кредиту']);
    // Removing a chip applies at once, without the modal.
    await cabinet.tap('Убрать фильтр: Расходы');
    await cabinet.until(() => expect(chips()).toEqual(['Выписка по кредиту']));

    page.buttons.next('filter');
    await choose('Вид выписки', 'Выписка по кредитному счету');
    await cabinet.tap('Применить');
    // The other statement type takes the card out of credit mode, so the bank's statement is
    // loaded in place of the loan's history.
    await cabinet.sees('Сумма трат');
    await rowsCome();
    expect(chips()).toEqual(['Выписка по кредитному счету']);
  });
});
