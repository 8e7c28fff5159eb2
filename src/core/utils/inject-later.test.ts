/*
 * Checks that a failed load isn't remembered: the first call rejects, and the second loads again
 * and gets the service.
 */
import { InjectionToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { injectLater } from './inject-later';

it('asks again for the code of a service that has failed to come', async () => {
  const Service = new InjectionToken('service', { factory: () => 'the service' });
  const load = vi.fn(async () => Service).mockRejectedValueOnce(new TypeError('lost'));
  // The injection context is needed only here; the returned function keeps the injector.
  const service = TestBed.runInInjectionContext(() => injectLater(load));
  await expect(service()).rejects.toThrow('lost');
  expect(await service()).toBe('the service');
});
