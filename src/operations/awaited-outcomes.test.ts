import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { RequestService } from '@bank/core/requests/request.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { OrderGuard, orderGuard } from './order-guard';
import { OtpConfirmationManagerService } from './otp/otp-confirmation-manager.service';
import { Stage } from './testing/stage';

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
    ends.end('client');
    await stage.goTo('/account/login');
    await stage.pass(1000);
    expect(stage.text).not.toContain('во время операции');
    const { stage: next } = start();
    await next.pass(1000);
    expect(next.text).toContain('во время операции');
  });
});
