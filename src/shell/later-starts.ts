import { DestroyRef, inject, Injector, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { delay, filter, take } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';

/** A file whose `start` begins some work; it may inject, and ends its work by `DestroyRef`. */
type Start = () => Promise<{ start(): void }>;

/**
 * All that begins by itself though no screen waits for it, such as the badge of unread messages.
 * The root's run once; the cabinet's at every entry, and they end when it is left.
 */
export const laterStarts: Record<'root' | 'cabinet', readonly Start[]> = {
  root: [
    () => import('./by-finger-key-and-mouse'),
    () => import('@bank/core/onboarding/fetch-pictures'),
    // A reload may begin with a page outside the cabinet's frame.
    () =>
      isInCabinet(location.pathname)
        ? import('./cabinet/after-reload')
        : Promise.resolve({ start: () => undefined }),
  ],
  cabinet: [
    () => import('./cabinet/news-badge'),
    () => import('@bank/transfers/sber-pay-bank-list.service'),
    () => import('@bank/payments/screens/payments-ahead'),
    () => import('./cabinet/invoice-watch'),
    () => import('./cabinet/kept-links'),
    () => import('./cabinet/after-reload'),
  ],
};

/** The first page loads what it needs itself before anything else takes the line. */
const HEAD_START = 1000;

/** Fetches and runs each of the starts, once the calling frame shows its first page. */
export function startAfterFirstScreen(starts: readonly Start[]): void {
  const injector = inject(Injector);
  const frame = inject(DestroyRef);
  const run = async (load: Start) => {
    const { start } = await load();
    if (!frame.destroyed) runInInjectionContext(injector, start);
  };
  inject(Router)
    .events.pipe(
      filter(
        (event) => event instanceof NavigationEnd && !event.urlAfterRedirects.startsWith('/load'),
      ),
      take(1),
      delay(HEAD_START),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      // One that fails holds no other back.
      for (const load of starts) run(load).catch(log);
    });
}
