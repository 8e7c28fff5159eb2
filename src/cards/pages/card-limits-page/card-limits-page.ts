import { Component, effect, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, skip } from 'rxjs';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardLimitViewModel } from '../../model/card-limit-form-model';
import { CardLimitListBase } from '../card-limit-list-base';
import { CardLimitComponent } from './card-limit';

@Component({
  imports: [
    CardLimitComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
  ],
  template: `
    <new-header label="Лимиты" />
    <ion-content>
      <tv-page-content data-without-padding-top>
        <tv-load
          page
          shape="cards"
          failed="Не удалось загрузить лимиты"
          empty="У этой карты нет лимитов"
          [of]="models"
        >
          @for (limit of models.items(); track limit.Id) {
            <tv-card-limit [model]="limit" (toggleEditMode)="eventEditMode($event)" />
          }
        </tv-load>
      </tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardLimitsPageComponent extends CardLimitListBase {
  private readonly _router = inject(Router);

  protected readonly models = new Load(() => this.getListLimit());

  constructor() {
    super();
    effect(() => {
      this.card();
      this.models.loadAnew();
    });
    // The saving has dropped the kept list. The old amounts must not stand there meanwhile.
    this.manager.reinitilizeCardLimits
      .pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.models.loadAnew());
  }

  /** Money may have moved meanwhile. */
  ionViewWillEnter(): void {
    if (this.models.hasEnded) this.models.load();
  }

  protected eventEditMode({ Id }: CardLimitViewModel): void {
    const { tokenId, tokenType } = this.card();
    const kind = tokenType === 'plastic_card' ? 'plastic' : 'virtual';
    void this._router.navigate(['/cabinet/main/card', `${kind}-${tokenId}`, 'change-limit', Id]);
  }
}
