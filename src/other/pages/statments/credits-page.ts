import { Component, inject, ViewEncapsulation } from '@angular/core';
import { reasonOf } from '@bank/core/requests/reason-of';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NOT_MADE } from '../../model/statment-file-model';
import { StatmentService } from '../../statment.service';
import { ServiceCardComponent } from '../../widgets/service-row/service-card';
import { ServiceRowComponent } from '../../widgets/service-row/service-row';
import { StatmentFormComponent } from '../../widgets/statment-form/statment-form';
import { StatmentPageBase } from './statment-page-base';

const LABEL = 'О закрытых кредитах';

/** The certificate of repaid loans, made as soon as the page opens. */
@Component({
  imports: [
    AlertComponent,
    LoadComponent,
    ServiceCardComponent,
    ServiceRowComponent,
    StatmentFormComponent,
  ],
  template: `
    <statment-form [label]="label" [hasButton]="false">
      <tv-alert type="default" withIcon withMarginBottom [disabledParts]="['Header', 'Aside']">
        Справка о закрытых кредитах формируется на текущую дату
      </tv-alert>
      <tv-load
        [count]="1"
        [failed]="reasonOf(load.error()) || failure"
        [empty]="failure"
        [of]="load"
      >
        @if (load.value(); as file) {
          <div serviceCard>
            <button
              type="button"
              serviceRow
              icon="sprite.svg#file-pdf"
              (click)="pdf.showPdfBase64(file.base64, file.filename, label)"
            >
              {{ file.filename }}
            </button>
          </div>
        }
      </tv-load>
    </statment-form>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StatmentCreditsPageComponent extends StatmentPageBase {
  private readonly _statments = inject(StatmentService);
  protected readonly label = LABEL;
  protected readonly failure = NOT_MADE;
  protected readonly reasonOf = reasonOf;
  protected readonly load = new Load(() => this._statments.getStatmentCredits());

  constructor() {
    super();
    this.load.load();
  }
}
