/*
 * Checks that the store gives a taken value once, drops its values with the session and keeps the
 * chosen region, and that a payment's type follows from its route and flags. Values live in memory
 * but the region in plain storage, so the region is cleared after each store test.
 */
import { TestBed } from '@angular/core/testing';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { readPlainKey, writePlainKey } from '@bank/core/storage/plain-keys';
import { paymentTypeOf } from './payment-origin';
import { PaymentStateKey, PaymentStateStore } from './payment-state-store';

describe('PaymentStateStore', () => {
  afterEach(() => writePlainKey('region', null));

  it('hands a value over once', () => {
    const store = TestBed.inject(PaymentStateStore);
    store.put('key', 1);
    expect([store.peek('key'), store.take('key'), store.take('key')]).toEqual([1, 1, undefined]);
  });

  it('forgets all but the region with the session, and stores only a region that was chosen', () => {
    const [capital, chosen] = ['45', '75'].map((id) => ({ id, name: id }));
    SettingsLoader.Instance = { defaultRegion: capital };
    const store = TestBed.inject(PaymentStateStore);
    // The default region is only a fallback of the getter, so reading it leaves storage at null.
    expect([store.region, readPlainKey('region')]).toEqual([capital, null]);

    store.region = chosen;
    store.put(PaymentStateKey.nonAccepts, [{}]);
    TestBed.inject(SessionEnds).end('session');
    expect(store.peek(PaymentStateKey.nonAccepts)).toBeUndefined();
    // A second instance, built by hand, has to read the region from storage, as after a restart;
    // injecting again would return the first store.
    expect(TestBed.runInInjectionContext(() => new PaymentStateStore()).region).toEqual(chosen);
  });
});

it.each([
  [{ route: 'cabinet/payment/my-house/:' }, 'my-house'],
  [{ route: 'cabinet/payment/create/:/:', fromHouse: true }, 'payment'],
  [{ route: 'cabinet/payment/create/:/:', byQr: true }, 'QR'],
  [{ route: 'cabinet/payment/repeat/:' }, 'history'],
  [{ route: 'cabinet/payment/qr-targets' }, 'QR'],
  [{ route: 'cabinet/template/payment/:' }, ''],
  [
    { route: 'cabinet/template/payment/:', byQr: true, request: { isAutoPayment: true } },
    'autopayment',
  ],
])('a payment in the situation %j is of the type "%s"', (situation, type) =>
  expect(paymentTypeOf(situation)).toBe(type),
);
