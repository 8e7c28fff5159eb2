import { Component, computed, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { whileShown } from '@bank/core/navigation/while-shown';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardSecretInfoModel } from '../../model/card-secret-info-model';
import { CardPageBase } from '../card-page-base';
import { CardSecretInfoComponent } from './card-secret-info';

@Component({
  imports: [CardSecretInfoComponent, IonContent, LoadComponent, NewHeaderComponent],
  template: `
    <new-header label="Реквизиты" headerBGColor="lightgrey" />
    <ion-content>
      <div class="card-form">
        <tv-load page shape="facts" [count]="3" [failed]="failed" [empty]="notFound" [of]="load">
          @if (viewModel(); as model) {
            <card-secret-info [viewModel]="model" />
          }
        </tv-load>
      </div>
    </ion-content>
  `,
  styleUrl: '../card-pages.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardSecretInfoPageComponent extends CardPageBase {
  private readonly _isShown = whileShown();
  /** None for a page that waits behind another tab: it must keep no number. */
  private readonly _shownId = computed(() => (this._isShown() ? this.product()?.Id : undefined));

  protected readonly viewModel = computed(() => {
    const card = this._shownId() && untracked(this.product);
    return card ? untracked(() => new CardSecretInfoModel(card)) : undefined;
  });
}
