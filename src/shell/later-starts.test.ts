import { Component, DestroyRef, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { startAfterFirstScreen } from './later-starts';

describe('what starts after the first screen', () => {
  afterEach(() => vi.useRealTimers());

  it('waits for the page, outlives a failed neighbour, and ends with its frame', async () => {
    const told: string[] = [];
    const file = (name: string) => ({
      start: () => {
        told.push(name);
        inject(DestroyRef).onDestroy(() => told.push(`${name} ended`));
      },
    });
    let arrive = () => {};
    @Component({ template: '' })
    class Frame {
      constructor() {
        startAfterFirstScreen([
          () => Promise.reject(new Error('No connection')),
          () => Promise.resolve(file('banners')),
          () => new Promise((resolve) => (arrive = () => resolve(file('too late')))),
        ]);
      }
    }
    const routes = [
      { path: 'cabinet', component: Frame },
      { path: 'account', children: [] },
    ];
    TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
    const harness = await RouterTestingHarness.create();
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });

    await harness.navigateByUrl('/cabinet');
    await vi.advanceTimersByTimeAsync(900);
    expect(told).toEqual([]);
    await vi.advanceTimersByTimeAsync(100);
    expect(told).toEqual(['banners']);

    await harness.navigateByUrl('/account');
    arrive();
    await vi.advanceTimersByTimeAsync(0);
    expect(told).toEqual(['banners', 'banners ended']);
  });
});
