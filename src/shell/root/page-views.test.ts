/*
 * Visits four addresses but expects three views, because the second differs from the first by its
 * query alone and counts as the same page. The two statements have different numbers, so both are
 * reported, though under one pattern.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Tracker } from '@bank/core/statistics/tracker';
import { reportPageViews } from './page-views';

it('the statistics hear of each page by its pattern, never of a number in its address', async () => {
  const trackPageView = vi.fn();
  const pages = [
    { path: 'account/:id/statement', children: [] },
    { path: '**', children: [] },
  ];
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: 'cabinet', children: [{ path: '', children: pages }] }]),
      { provide: Tracker, useValue: { trackPageView } },
    ],
  });
  TestBed.runInInjectionContext(reportPageViews);
  for (const rest of ['1/statement', '1/statement?from=1', '2/statement', '3/unknown']) {
    await TestBed.inject(Router).navigateByUrl(`/cabinet/account/4081781${rest}`);
  }
  expect(trackPageView.mock.calls.map(([path]) => path)).toEqual([
    '/cabinet/account/:id/statement',
    '/cabinet/account/:id/statement',
    '/cabinet/**',
  ]);
  // Where events say that they happened.
  expect(TestBed.inject(Tracker).page).toBe('/cabinet/**');
});
