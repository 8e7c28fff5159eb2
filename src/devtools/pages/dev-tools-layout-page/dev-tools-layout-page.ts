import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { showcasePages } from '../../showcase-pages';

/**
 * The showcase's side menu and the place of its pages. The toolkit's own menu would lie in every
 * client's first load.
 */
@Component({
  imports: [IonRouterOutlet, RouterLink],
  templateUrl: './dev-tools-layout-page.html',
  styleUrl: './dev-tools-layout-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DevToolsLayoutPageComponent {
  private readonly _router = inject(Router);

  protected readonly menuItems = showcasePages.map(({ title, path }) => ({
    title,
    path,
    route: [`/dev-tools/${path}`],
  }));
  /** The section whose page is shown, or one below it. */
  protected readonly current = computed(
    () => this._router.lastSuccessfulNavigation()?.finalUrl?.toString().split(/[/?#]/)[2],
  );
}
