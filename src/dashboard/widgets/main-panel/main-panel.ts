import { Component, ViewEncapsulation } from '@angular/core';
import { BannerListComponent } from '../banners/banner-list';
import { NewProductShortcutsComponent } from '../new-product-shortcuts/new-product-shortcuts';
import { DashboardStoriesComponent } from '../stories/dashboard-stories';

/** What the white panel of the main page holds. The page fetches it after the client's money. */
@Component({
  selector: 'main-panel',
  imports: [BannerListComponent, DashboardStoriesComponent, NewProductShortcutsComponent],
  template: '<banner-list /><dashboard-stories /><new-product-shortcuts />',
  styles: `
    main-panel {
      display: flex;
      flex-direction: column;
      gap: var(--gap-6);
      padding: var(--gap-4) 0 var(--gap-6);
      border-radius: inherit;
      background: inherit;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MainPanelComponent {}
