import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { RoutingState } from '@bank/core/navigation/routing-state';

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
