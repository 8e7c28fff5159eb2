import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { RequestService } from '@bank/core/requests/request.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { OrderGuard, orderGuard } from './order-guard';
import { OtpConfirmationManagerService } from './otp/otp-confirmation-manager.service';
import { remindOfResult } from './reminders';
import { codeItems, request, Stage } from './testing/stage';

const refusal = HttpError.create('Недостаточно средств', 5);

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe('after the end of a phone’s application', () => {
  const kept = new Map<string, string>();
  const preferences: PhonePreferences = {
    get: async (key) => kept.get(key) ?? null,
    set: async (key, value) => void kept.set(key, value),
    remove: async (key) => void kept.delete(key),
  };

  /** A start of the application, up to this client's first page that can send an order. */
  function start(CustomerId = 'demo'): { stage: Stage; guard: OrderGuard } {
    // The end comes without a word: whatever the test's own clearing away does to the marks is undone.
    const left = [...kept];
    TestBed.resetTestingModule();
    kept.clear();
    for (const [key, value] of left) kept.set(key, value);
    sessionStorage.clear();
    const stage = new Stage(
      { provide: DeviceFacts, useValue: { isPhone: true } },
      { provide: PhonePreferences, useValue: preferences },
      { provide: RequestService, useValue: { CustomerId } },
    );
    return { stage, guard: TestBed.runInInjectionContext(orderGuard) };
  }

  it.each<[string, boolean, (guard: OrderGuard) => void]>([
    ['an order on its way', true, (guard) => guard.send(() => new Subject())],
    [
      'an unknown outcome that nobody has read',
      true,
      (guard) => guard.send(() => throwError(unknownOutcome)).subscribe({ error: () => undefined }),
    ],
    [
      'a refusal that is being read',
      false,
      (guard) =>
        guard.send(() => TestBed.inject(OtpConfirmationManagerService).showOtpError(refusal)),
    ],
    ['an order that is done', false, (guard) => guard.send(() => of('yes'))],
    [
      'an order that moves no money',
      false,
      (guard) => guard.send(() => new Subject(), { movesMoney: false }),
    ],
    [
      'one that must not be sent twice all the same',
      true,
      (guard) => guard.send(() => new Subject(), { movesMoney: false, unknownAdvice: 'Look' }),
    ],
  ])('nobody but the client is told of %s: %s, and only once', async (_, isTold, order) => {
    const first = start();
    order(first.guard);
    await first.stage.pass(300);

    for (const [client, expected] of [
      ['second', false],
      ['demo', isTold],
      ['demo', false],
    ] as const) {
      const { stage } = start(client);
      await stage.pass(1000);
      expect(stage.text.includes('Приложение закрылось во время операции')).toBe(expected);
      // Right after the tap, the application may end again.
      if (expected) await stage.tap('Ок');
    }
    expect(kept.size).toBe(0);
  });

  it('whoever signs the client out in place of giving the PIN is not told, and she is', async () => {
    const { stage, guard } = start();
    guard.send(() => new Subject());
    const ends = TestBed.inject(SessionEnds);
    ends.end('session');
    await stage.goTo('/pincode/login');
    // The refusal of a sign-in, by a PIN that the bank no longer takes.
    TestBed.inject(OtpConfirmationManagerService).showOtpError(refusal);
    ends.end('client');
    await stage.goTo('/account/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain('во время операции');
    // A registration there is an order of nobody yet.
    Object.assign(TestBed.inject(RequestService), { CustomerId: '' });
    guard.send(() => of('yes'), { movesMoney: false, unknownAdvice: 'Look' });
    await stage.pass(1000);
    const { stage: next } = start();
    await next.pass(1000);
    expect(next.text).toContain('во время операции');
  });
});

const TITLE = 'Платеж принят';

@Component({ selector: 'some-result', template: '<h2>Платеж принят</h2>' })
class SomeResult extends ModalComponentBase {}

@Component({ selector: 'some-warning', template: '<h2>Скоро мы завершим сессию</h2>' })
class SomeWarning extends ModalComponentBase {}

const endSession = (): void => TestBed.inject(SessionEnds).end('session');

async function showResult() {
  const stage = new Stage();
  const result = TestBed.inject(ModalService).showModal(SomeResult);
  if (!result?.InnerComponent) throw new Error('There is no place for it');
  remindOfResult({ injector: result.InnerComponent.injector, onClose: result.onClose }, TITLE);
  void result.open();
  await stage.pass(1000);
  return { stage, result };
}

describe("an operation's result", () => {
  it.each<[string, boolean, (result: ModalContainer<SomeResult>, stage: Stage) => unknown]>([
    ['the end of the session', true, endSession],
    [
      'the warning before that',
      true,
      async (result, stage) => {
        const toast = vi.spyOn(TestBed.inject(ToastsService), 'showOutcomeToast');
        toast.mockImplementation(() => {});
        result.innerClose();
        void TestBed.inject(ModalService).showModal(SomeWarning)?.open();
        await stage.pass(1000);
        expect(toast).toHaveBeenCalledWith(TITLE);
        endSession();
      },
    ],
    ['the client', false, (result) => result.innerClose()],
  ])('closed by %s is named on the page after the PIN: %s', async (_, isNamed, close) => {
    const { stage, result } = await showResult();
    await close(result, stage);
    await stage.pass(1000);
    await stage.goTo('/pincode/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain(TITLE);
    await stage.goTo('/cabinet/main');
    await stage.pass(1000);
    expect(stage.text.includes(TITLE)).toBe(isNamed);
  });

  it('is not named to whoever signs its client out in place of giving the PIN', async () => {
    const { stage } = await showResult();
    endSession();
    await stage.goTo('/pincode/login');
    TestBed.inject(SessionEnds).end('client');
    await stage.goTo('/account/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain(TITLE);
  });
});

describe('what the client is told later', () => {
  const CUT = 'Сессия закончилась во время операции';
  const UNKNOWN = 'Результат операции неизвестен';
  let stage: Stage;

  beforeEach(() => (stage = new Stage()));

  async function returnTo(url: string): Promise<void> {
    endSession();
    await stage.goTo('/pincode/login');
    void TestBed.inject(ModalService).closeAll();
    await stage.goTo(url);
    await stage.pass(1000);
  }

  it('is told again when the next session ends before she has read it, and then no more', async () => {
    TestBed.runInInjectionContext(orderGuard).send(() => new Subject());
    for (const page of ['/cabinet/main', '/cabinet/payment']) {
      await returnTo(page);
      expect(stage.text).toContain(CUT);
    }
    await stage.tap('Ок');
    await stage.pass(1000);
    await returnTo('/cabinet/main');
    expect(stage.text).not.toContain(CUT);
  });

  it.each<[string, (codes: OtpConfirmationManagerService) => Observable<unknown>, string]>([
    [
      'a question for its code',
      (codes) => codes.openOtpConfirm(request(...codeItems)),
      'Операция не подтверждена',
    ],
    // Not with the bank's reason, which may name somebody.
    ['its refusal', (codes) => codes.showOtpError(refusal), 'Операция отклонена'],
  ])('names an operation when the warning has covered %s', async (_, show, title) => {
    show(TestBed.inject(OtpConfirmationManagerService)).subscribe();
    await stage.pass(1000);
    const modals = TestBed.inject(ModalService);
    void modals.closeAll();
    void modals.showModal(SomeWarning)?.open();
    await stage.pass(1000);
    await returnTo('/cabinet/main');
    expect(stage.text).toContain(title);
    expect(stage.text).not.toContain(refusal.ErrorText);
  });

  it('stays in sight when another message covers it', async () => {
    TestBed.runInInjectionContext(orderGuard).send(() => new Subject());
    await returnTo('/cabinet/main');
    TestBed.inject(ModalService).showError('Шаблоны недоступны');
    await stage.pass(300);
    expect(stage.text).toContain(CUT);
  });

  it('leaves out nothing that the same session has left unread', async () => {
    TestBed.runInInjectionContext(orderGuard).send(() => new Subject());
    const lost = TestBed.runInInjectionContext(orderGuard).send(() => throwError(unknownOutcome));
    lost.subscribe({ error: () => undefined });
    await stage.pass(300);
    await returnTo('/cabinet/main');
    for (const heading of [CUT, UNKNOWN]) expect(stage.text).toContain(heading);
  });

  it('is not told to whoever signs in after something has covered it at the sign-in', async () => {
    TestBed.runInInjectionContext(orderGuard).send(() => new Subject());
    await returnTo('/account/login');
    const modals = TestBed.inject(ModalService);
    modals.showError('Нет связи');
    void modals.closeAll();
    TestBed.inject(SessionEnds).end('client');
    await stage.goTo('/cabinet/main');
    await stage.pass(1000);
    expect(stage.text).not.toContain(CUT);
  });
});
