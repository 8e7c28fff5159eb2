import { Component, ViewEncapsulation } from '@angular/core';
import { DashboardLoyaltyComponent } from '@bank/loyalty/widgets/dashboard-loyalty/dashboard-loyalty';
import { BannerListComponent } from '../banners/banner-list';
import { NewProductShortcutsComponent } from '../new-product-shortcuts/new-product-shortcuts';
import { DashboardStoriesComponent } from '../stories/dashboard-stories';

/** What the white panel of the main page holds. The page fetches it after the client's money. */
@Component({
  selector: 'main-panel',
  imports: [
    BannerListComponent,
    DashboardLoyaltyComponent,
    DashboardStoriesComponent,
    NewProductShortcutsComponent,
  ],
  template: `
    <banner-list />
    <section class="main-panel__loyalty">
      <h2>Кешбэк и выгода</h2>
      <dashboard-loyalty />
    </section>
    <dashboard-stories />
    <new-product-shortcuts />
  `,
  styles: `
    main-panel {
      display: flex;
      flex-direction: column;
      gap: var(--gap-6);
      padding: var(--gap-4) 0 var(--gap-6);
      border-radius: inherit;
      background: inherit;
    }

    .main-panel__loyalty {
      padding-inline: var(--gutter);

      h2 {
        margin-bottom: var(--gap-3);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MainPanelComponent {}
