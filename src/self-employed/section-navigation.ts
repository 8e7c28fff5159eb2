import { effect, inject, Service, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, map } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileShown } from '@bank/core/navigation/while-shown';

export const Section = '/cabinet/self-employed';
export const SectionMain = `${Section}/main`;

/** The section's ways from page to page. */
@Service()
export class SectionNavigation {
  private readonly _navigation = inject(NavController);
  private readonly _history = inject(RoutingState);

  open(url: string): void {
    void this._navigation.navigateForward(url);
  }

  /** In place of the present page, to which nothing leads back then. */
  replace(url: string, animated = true): void {
    this._history.popHistory();
    void this._navigation.navigateForward(url, { replaceUrl: true, animated });
  }

  /** Back to a page that lies below; those above it end. */
  backTo(url: string): void {
    void this._navigation.navigateBack(url, { replaceUrl: true });
  }

  /** Out of the section. */
  toCabinet(): void {
    void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
  }
}

export type GoOn = (goOn: () => void, told?: string) => void;

/**
 * Made in a page's constructor. The function lets the page go on after its order, when the client
 * sees it: one who has gone elsewhere meanwhile is told there, and the page goes on once they are back.
 */
export function goingOn(): GoOn {
  const modals = inject(ModalService);
  const isOnDisplay = onDisplay();
  const isShown = whileShown();
  // The page counts as shown until its transition has ended, when the client is long elsewhere.
  const isHere = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => isOnDisplay()),
    ),
    { initialValue: true },
  );
  const waiting = signal<(() => void) | undefined>(undefined);
  effect(() => {
    const goOn = waiting();
    if (!goOn || !isShown() || !isHere()) return;
    waiting.set(undefined);
    untracked(goOn);
  });
  return (goOn, told) => {
    if (isShown() && isHere()) return goOn();
    if (told) modals.showSuccess(told);
    waiting.set(goOn);
  };
}
