/*
 * Lays out the showcase's routes: a sandbox by itself, and the showcase pages inside a common
 * layout. The layout's route provides its own `GoBackEventService`, so going back there passes
 * through `ShowcaseBack`, while the sandbox route stays outside that provider.
 */
import { inject, Service } from '@angular/core';
import { Routes } from '@angular/router';
import { BackHooks } from '@bank/core/navigation/back-hooks';
import { BrowserBack } from '@bank/core/navigation/browser-back';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { DevToolsLayoutPageComponent } from './pages/dev-tools-layout-page/dev-tools-layout-page';
import { SandboxPage } from './pages/sandbox-page/sandbox-page';
import { showcasePages } from './showcase-pages';

/** The showcase lies outside the cabinet and its rules of going back: it steps as the browser does. */
@Service({ autoProvided: false })
class ShowcaseBack extends GoBackEventService {
  private readonly _hooks = inject(BackHooks);
  private readonly _browser = inject(BrowserBack);

  protected override toBack(): void {
    // The step is handed over as a callback, so `BackHooks` decides about it before the browser
    // moves.
    this._hooks.ask(() => this._browser.stepBack());
  }
}

/**
 * Subpages are flattened into siblings of their page: `controls/:name` stands beside `controls`
 * and takes its place in the layout. The empty path leads to the first showcase page, so that list
 * must not be empty.
 */
export const devToolsRoutes: Routes = [
  { path: 'sandbox', component: SandboxPage },
  {
    path: '',
    component: DevToolsLayoutPageComponent,
    providers: [{ provide: GoBackEventService, useClass: ShowcaseBack }],
    children: [
      { path: '', pathMatch: 'full', redirectTo: showcasePages[0].path },
      ...showcasePages.flatMap(({ path, load, children = [] }) => [
        { path, loadComponent: load },
        ...children,
      ]),
    ],
  },
];
