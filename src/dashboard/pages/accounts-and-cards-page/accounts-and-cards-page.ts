import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { DashboardRefreshService } from '@bank/products/dashboard-refresh.service';
import { DashboardRefresherComponent } from '@bank/products/widgets/refresher/dashboard-refresher';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { AccountCardListComponent } from '../../widgets/account-card-list/account-card-list';
import { HideBalanceButtonComponent } from '../../widgets/hide-balance-button/hide-balance-button';

/** Every account with its cards, then every credit card. */
@Component({
  imports: [
    AccountCardListComponent,
    DashboardRefresherComponent,
    HideBalanceButtonComponent,
    IonContent,
    NewHeaderComponent,
  ],
  template: `
    <new-header label="Счета и карты"><hide-balance-button /></new-header>
    <ion-content mode="md" [forceOverscroll]="false">
      <dashboard-refresher (refresh)="doRefresh()" />
      <account-card-list class="accounts-and-cards-page" />
    </ion-content>
  `,
  styleUrl: './accounts-and-cards-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountsAndCardsPageComponent {
  private readonly _refresh = inject(DashboardRefreshService);

  protected doRefresh(): void {
    this._refresh.askBankAgain();
  }
}
