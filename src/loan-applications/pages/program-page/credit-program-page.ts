import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';
import { CreditProgramDetailsComponent } from '../../widgets/program-details/credit-program-details';
import { CreditDetailsCss } from '../../widgets/shared-css/credit-css';

/** One loan on offer, and the way to apply for it. */
@Component({
  imports: [
    CreditDetailsCss,
    CreditProgramDetailsComponent,
    ImageChangerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    UiButtonComponent,
  ],
  template: `
    <new-header [label]="load.value()?.programTitleWithDirection" />
    <ion-content>
      <tv-load
        class="credit-program-page"
        page
        shape="text"
        failed="Не удалось загрузить условия кредита"
        empty="Этот кредит больше не оформляют"
        [of]="load"
      >
        @if (load.value(); as program) {
          <div class="credit-details" credit-details-shared-css>
            @if (program.record.logo || program.record.URL_DEFAULT; as picture) {
              <div class="credit-details__img-container">
                <img
                  alt=""
                  imageChanger
                  [src]="picture"
                  [onErrorSrc]="program.record.URL_DEFAULT"
                />
              </div>
            }
            <h2 class="credit-details__title">{{ program.programTitleWithDirection }}</h2>
            <credit-program-details [creditProgram]="program" />
            <div class="credit-details__action">
              <tv-ui-button (onClick)="toCreateOrder()">Перейти к оформлению</tv-ui-button>
            </div>
          </div>
        }
      </tv-load>
    </ion-content>
  `,
  styles: `
    .credit-program-page {
      display: flex;
      flex-direction: column;
      min-height: 100%;

      > tv-load-placeholder {
        padding: var(--gap-1) var(--gutter);
      }

      .credit-details__img-container {
        // Safari reckons the height from the width before the margins, unless it is said.
        width: calc(100% - 2 * var(--gutter));
        margin: var(--gap-1) var(--gutter) var(--gap-4);
      }

      .credit-details__title {
        margin: 0 var(--gutter) var(--gap-4);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditProgramPageComponent {
  private readonly _programs = inject(CreditProgramService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);

  protected readonly load = new Load(() =>
    this._programs.getCreditProgramList().pipe(
      map((records) => {
        const id = this._route.snapshot.paramMap.get('id');
        const record = records.find(({ programId }) => String(programId) === id);
        return record && new CreditProgramViewModel(record);
      }),
    ),
  );

  constructor() {
    this.load.load();
  }

  toCreateOrder(): void {
    const id = this.load.value()?.programId;
    if (id) void this._router.navigate(['/cabinet/main/credit-create-list', id, 'create-order']);
  }
}
