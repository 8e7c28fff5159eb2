import { Component, effect, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { CashbackService } from '@bank/loyalty/cashback.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardCashbackInfoModel } from '../../model/card-cashback-info-model';
import { CardPageBase } from '../card-page-base';
import { CardCashbackComponent } from './card-cashback';

/** The client's first cashback programme, whichever card it is opened for. */
@Component({
  imports: [
    CardCashbackComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
  ],
  template: `
    <new-header label="Cashback" [isNewLineLabel]="true" />
    <ion-content [forceOverscroll]="false">
      <tv-page-content data-without-padding-top>
        <tv-load page shape="text" [failed]="failed" [empty]="notFound" [of]="load">
          <tv-load
            page
            shape="text"
            failed="Не удалось загрузить программу"
            empty="Программа не подключена"
            [of]="program"
          >
            @if (program.value(); as info) {
              <card-cashback [info]="info" />
            }
          </tv-load>
        </tv-load>
      </tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardCashbackPageComponent extends CardPageBase {
  private readonly _cashback = inject(CashbackService);

  protected readonly program = new Load(() =>
    this._cashback
      .getCashbackInfo()
      .pipe(
        map((program) =>
          program?.ProgId || program?.Name ? new CardCashbackInfoModel(program) : undefined,
        ),
      ),
  );

  constructor() {
    super();
    effect(() => {
      if (this.product()) this.program.load();
    });
  }
}
