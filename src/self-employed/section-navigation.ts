import { effect, inject, Service, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalService } from '@bank/core/modal/modal.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { whileHere } from '@bank/core/navigation/while-here';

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
    this._history.replaceBy(url, { animated });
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
  const isHere = whileHere();
  const waiting = signal<(() => void) | undefined>(undefined);
  effect(() => {
    const goOn = waiting();
    if (!goOn || !isHere()) return;
    waiting.set(undefined);
    untracked(goOn);
  });
  return (goOn, told) => {
    if (isHere()) return goOn();
    if (told) modals.showSuccess(told);
    waiting.set(goOn);
  };
}
