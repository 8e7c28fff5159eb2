import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { tellOfCutOffOrder } from './cut-off-order';

it('a phone that has ended the application during an order says so in the next run, once', async () => {
  const kept = new Map([['orderCutOff', 'true']]);
  const preferences: PhonePreferences = {
    get: async (key) => kept.get(key) ?? null,
    set: async (key, value) => void kept.set(key, value),
    remove: async (key) => void kept.delete(key),
  };
  const showInfo = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: DeviceFacts, useValue: { isPhone: true } },
      { provide: PhonePreferences, useValue: preferences },
      { provide: ModalService, useValue: { showInfo } },
    ],
  });
  const isSending = signal(false);
  TestBed.runInInjectionContext(() => tellOfCutOffOrder(isSending));
  await vi.waitFor(() => expect(showInfo).toHaveBeenCalledOnce());
  expect(kept.size).toBe(0);

  isSending.set(true);
  TestBed.tick();
  expect(kept.size).toBe(1);
  // Another form of the same run.
  TestBed.runInInjectionContext(() => tellOfCutOffOrder(signal(false)));
  isSending.set(false);
  TestBed.tick();
  expect(kept.size).toBe(0);
  expect(showInfo).toHaveBeenCalledOnce();
});
