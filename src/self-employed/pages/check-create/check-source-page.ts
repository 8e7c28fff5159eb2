/*
 * Lists the accounts that can be the source of a receipt and takes the client to the statement of
 * the one tapped. The list is requested through the shared form manager and turned into view
 * models for the rows, each of which fetches its own balance. The chosen account travels to the
 * next page through the manager, not through the address alone.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedCheckCreateLayoutPageComponent } from '../../widgets/check-create-layout/check-create-layout';
import { AccountSourceComponent } from './account-source';

/** The account on which the buyer's payment has come in. */
@Component({
  imports: [
    AccountSourceComponent,
    IonContent,
    LoadComponent,
    SelfEmployedCheckCreateLayoutPageComponent,
    SettingsPageCss,
  ],
  template: `
    <self-employed-check-create-layout tab="statement" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <h2 class="settings-page__title">Выберите источник</h2>
        <tv-load failed="Не удалось загрузить счета" empty="Счетов пока нет" [of]="accounts">
          <div class="settings-page__card">
            @for (account of accounts.items(); track account.Id) {
              <button
                type="button"
                class="self-employed-sources__row"
                (click)="toCheckStatement(account)"
              >
                <self-employed-account-source [account]="account" />
              </button>
            }
          </div>
        </tv-load>
      </div>
    </ion-content>
  `,
  styleUrl: './check-source-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckSourcePageComponent {
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _navigation = inject(SectionNavigation);

  protected readonly accounts = new Load(() =>
    this._manager
      .getProductsForCheckCreate()
      .pipe(map((accounts) => AccountViewModel.prepareData(accounts))),
  );

  /**
   * Starts once per page instance. The loader needs no inputs, so it need not wait for a later
   * hook.
   */
  constructor() {
    this.accounts.load();
  }

  /**
   * Stores the raw Model, not the view model, and does so before navigating: the statement page
   * reads accountForStatement as it is entered, and when it finds none it sends the client back to
   * this list. The Id only completes the address.
   */
  toCheckStatement({ Model, Id }: AccountViewModel): void {
    this._manager.accountForStatement = Model;
    this._navigation.open(`${SectionMain}/check-create/statement/${Id}`);
  }
}
