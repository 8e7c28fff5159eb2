import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { bonusText } from '../../model/bonus-text';
import { PartnerService } from '../../partner.service';
import { LoyaltyLogoComponent } from '../../widgets/logos/logos';

/** The bonuses that purchases at partners have brought. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    LoyaltyLogoComponent,
    NewHeaderComponent,
    RefresherComponent,
  ],
  template: `
    <new-header label="Получено бонусов" />
    <ion-content mode="md" [forceOverscroll]="false">
      <tv-refresher #pull (onRefresh)="refresh(pull)" />
      <tv-load
        page
        class="partner-accruals"
        failed="Не удалось загрузить бонусы"
        [of]="statement"
        (retry)="refresh()"
      >
        @if (statement.value(); as all) {
          <p class="partner-accruals__total">
            <span>За участие в акциях</span>
            <span class="partner-accruals__sum">{{ bonusText(all.balance) }}</span>
          </p>
          <ul class="partner-accruals__list">
            @for (accrual of all.transactions; track $index) {
              <li class="partner-accruals__item">
                <loyalty-logo [picture]="accrual.logoLink" />
                <span class="partner-accruals__name">{{ accrual.name }}</span>
                <span class="partner-accruals__sum">+{{ bonusText(accrual.bonus) }}</span>
              </li>
            }
          </ul>
        }
      </tv-load>
    </ion-content>
  `,
  styleUrl: './partner-accruals-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerAccrualsPage {
  private readonly _partners = inject(PartnerService);

  protected readonly statement = new Load((isRefresh) =>
    this._partners.getBonusBalanceAndAccruals(isRefresh),
  );
  protected readonly bonusText = bonusText;

  constructor() {
    this.statement.load();
  }

  protected refresh(refresher?: RefresherComponent): void {
    this.statement.load(() => refresher?.complete(), true);
  }
}
