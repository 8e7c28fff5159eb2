/*
 * Checks the guard that lets one order run at a time. The tests cover what it does around an
 * order: the order of its notices, its release before the caller hears the result, and its message
 * about an unknown outcome. A large part concerns the end of a session, when a running order is
 * cut off, and what may be told then depends on the page that follows. Notices are collected in
 * `happened`, in the order in which they come, and messages are read from the stage.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, of, Subject, switchMap, take, throwError } from 'rxjs';
import { MissingCode } from '@bank/core/errors/missing-code.service';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { ModalService } from '@bank/core/modal/modal.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { OrderGuard, orderGuard } from './order-guard';
import { record, Stage } from './testing/stage';

const refused = () => throwError(() => HttpError.create('Нет денег'));
const lost = () => throwError(unknownOutcome);
const UNKNOWN = 'Результат операции неизвестен';

describe('the guard of orders', () => {
  let stage: Stage;
  let guard: OrderGuard;
  let happened: string[];
  const stale = () => happened.push('stale');

  beforeEach(() => {
    vi.useFakeTimers();
    stage = new Stage();
    happened = [];
    // Both calls need an injection context. The listener for moved money is set up here, so its
    // notices land in the same list as `stale` and their order can be compared.
    TestBed.runInInjectionContext(() => {
      guard = orderGuard();
      onMoneyMoved(() => happened.push('money'));
    });
  });

  afterEach(() => void vi.useRealTimers());

  it.each<[string, () => Observable<unknown>, string[]]>([
    ['a yes', () => of(undefined), ['money', 'stale', 'done', 'end']],
    ['a refusal', refused, ['refused']],
    ['a lost reply', lost, ['money', 'stale', 'unknown']],
    ['a closed dialog', () => EMPTY, ['end']],
  ])('drops what may be stale, and is free, before its caller hears of %s', async (_, end, all) => {
    // The order waits for this reply, so that the test can see the guard busy first. An order that
    // ended at once would be over before the check.
    const reply = new Subject<void>();
    const form = { Loading: false };
    // Writes 'busy' in place of the event if the guard or the form is not yet free. The expected
    // lists contain no 'busy', which is how the release before the result is proved.
    const hear = (what: string) => happened.push(guard.isBusy() || form.Loading ? 'busy' : what);
    guard
      .send(() => reply.pipe(switchMap(end), take(1)), { stale, form })
      .subscribe({
        next: () => hear('done'),
        error: (error: HttpError) => hear(error.OutcomeUnknown ? 'unknown' : 'refused'),
        complete: () => hear('end'),
      });
    expect([guard.isBusy(), form.Loading]).toEqual([true, true]);
    reply.next();
    // Needed for the closed dialog: `switchMap` over an empty stream completes only when its
    // source does too. The other rows have already ended by themselves.
    reply.complete();
    await stage.pass(300);
    expect(happened).toEqual(all);
    expect(stage.text.includes(UNKNOWN)).toBe(end === lost);
  });

  it('sends once, and follows the order though nobody listens', () => {
    const reply = new Subject<string>();
    const order = vi.fn(() => reply);
    // The caller leaves at once, yet the order keeps running: the next sending finds the guard
    // busy and ends empty, and the reply still calls `stale`. There is no 'money', since this
    // order moves none.
    guard.send(order, { stale, movesMoney: false }).subscribe().unsubscribe();
    expect(record(guard.send(order))).toEqual(['end']);
    reply.next('yes');
    expect([order.mock.calls.length, happened]).toEqual([1, ['stale']]);
  });

  it('lets no caller call an unknown outcome a failure, or tell it twice', async () => {
    const modals = TestBed.inject(ModalService);
    const shown: unknown[] = [];
    const show = (error: unknown) => shown.push(!!modals.showError(error, false, 'Отказ'));
    // The guard has told of this outcome itself, so `showError` shows nothing for it and gives
    // false. With `tellsUnknown` off, the telling is left to the caller, and the same call does
    // show a message.
    guard.send(lost).subscribe({ error: show });
    guard.send(lost, { tellsUnknown: false }).subscribe({ error: show });
    await stage.pass(300);
    expect(shown).toEqual([false, true]);
    expect(stage.text).toContain(UNKNOWN);
  });

  it('takes a slip of its own code over the reply for an unknown outcome', () => {
    const order = () => throwError(() => new TypeError('Cannot read properties of undefined'));
    // A `TypeError` says nothing about what the bank has done, so it counts as an unknown outcome
    // and money is taken as moved. No `stale` was passed, so 'money' stands alone.
    expect(record(guard.send(order))).toMatchObject([{ error: { OutcomeUnknown: true } }]);
    expect(happened).toEqual(['money']);
  });

  it('tells the next client nothing, and is free for them', async () => {
    const reply = new Subject<never>();
    const seen = record(guard.send(() => reply));
    TestBed.inject(SessionEnds).end('session');
    // The failure comes too late: the stream has already ended with the session, and no message
    // may appear.
    reply.error(unknownOutcome());
    await stage.pass(300);
    expect([seen, guard.isBusy(), stage.text]).toEqual([['end'], false, '']);
  });

  it('is cut by the end of the session also after its page has gone', async () => {
    // An injector of its own plays the page. It is destroyed while the order runs, and the end of
    // the session must reach the guard all the same.
    const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const reply = new Subject<never>();
    const seen = record(runInInjectionContext(page, orderGuard).send(() => reply));
    page.destroy();
    TestBed.inject(SessionEnds).end('client');
    reply.error(unknownOutcome());
    await stage.pass(300);
    expect([seen, stage.text]).toEqual([['end'], '']);
  });

  // Each row gives the page that follows the PIN, a name, and the order. The second order
  // completes by itself while the session is ending, through `cut`; the first never answers, and
  // the third has already failed with its message unread.
  it.each<[string, string, (cut: Observable<never>) => Observable<unknown>]>([
    ['/account/login', 'an order on its way', () => new Subject()],
    ['/cabinet/main', 'a signing that ends by itself', (cut) => cut],
    ['/cabinet/main', 'an unknown outcome that nobody has read', lost],
  ])(
    'tells at %s, but not over the question for the PIN, of %s when the session ended',
    async (url, _, order) => {
      const cut = new Subject<never>();
      const ends = TestBed.inject(SessionEnds);
      ends.register('session', () => cut.complete());
      record(guard.send(() => order(cut)));
      ends.end('session');
      await stage.goTo('/pincode/login');
      // As the page does that asks for it.
      void TestBed.inject(ModalService).closeAll();
      await stage.pass(300);
      // Nothing may show over the question for the PIN; the message has to wait for the page after
      // it.
      expect(stage.text).toBe('');
      await stage.goTo(url);
      await stage.pass(300);
      // An unknown outcome is told again in its own words, while an order cut off by the end gets
      // the text about the ended session.
      expect(stage.text).toContain(order === lost ? UNKNOWN : 'закончилась во время операции');
    },
  );

  it('keeps an unknown outcome in sight when another message takes its place unread', async () => {
    record(guard.send(lost));
    await stage.pass(300);
    TestBed.inject(ModalService).showError('Шаблоны недоступны');
    await stage.pass(300);
    expect(stage.text).toContain('Шаблоны недоступны');
    // The small first letter matters: the outcome now stands inside the other message, not under
    // its own heading, so `UNKNOWN` would not match here.
    expect(stage.text).toContain('результат операции неизвестен');
  });

  it('repeats no message after the session that the client has closed in it', async () => {
    record(guard.send(lost));
    await stage.pass(1000);
    // Closing the message counts as having read it, so the end of the session brings nothing back.
    await stage.tap('Ок');
    await stage.pass(1000);
    TestBed.inject(SessionEnds).end('session');
    await stage.goTo('/cabinet/main');
    await stage.pass(300);
    expect(stage.text).toBe('');
  });

  it('repeats no outcome after the session that the client has seen when another message came', async () => {
    record(guard.send(lost));
    await stage.pass(300);
    TestBed.inject(ModalService).showError('Шаблоны недоступны');
    await stage.pass(300);
    // Going on to another page is what marks the outcome as seen, although the client has closed
    // neither message.
    await stage.goTo('/cabinet/payment');
    TestBed.inject(SessionEnds).end('session');
    await stage.goTo('/cabinet/main');
    await stage.pass(300);
    expect(stage.text).not.toContain(UNKNOWN);
  });

  it('lets no page be opened anew for missing code while the client waits for an outcome', () => {
    const showError = vi.spyOn(TestBed.inject(ModalService), 'showError');
    record(guard.send(() => new Subject()));
    const missingCode = TestBed.inject(MissingCode);
    missingCode.tell();
    missingCode.tell('/cabinet/other');
    // Both calls, with and without an address, have to end in a message while the order is still
    // waiting.
    expect(showError).toHaveBeenCalledTimes(2);
  });

  it('gives each of several orders its own outcome, once the slowest has one', () => {
    const slow = new Subject<string>();
    const seen = record(
      guard.sendEach([() => slow, refused, lost, () => EMPTY], { stale }),
      (all) => all.map(({ kind }) => kind),
    );
    // Three of the four orders have their outcome by now, but nothing is delivered and the guard
    // stays busy until the slow one answers.
    expect([seen, guard.isBusy()]).toEqual([[], true]);
    slow.next('yes');
    // The outcomes keep the order of the list, not that in which they came: the slowest stands
    // first. Two of them, 'done' and 'unknown', may have moved money, yet 'money' and `stale` are
    // told once for the whole group.
    expect(seen).toEqual([['done', 'refused', 'unknown', 'abandoned'], 'end']);
    expect(happened).toEqual(['money', 'stale']);
  });
});
