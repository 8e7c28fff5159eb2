import { Component, ViewEncapsulation } from '@angular/core';
import { CreditDetailsFrameComponent } from '../credit-details-frame';
import { CreditPageBase } from '../credit-page-base';
import { CreditFreePeriodsComponent } from './credit-free-periods';

@Component({
  imports: [CreditDetailsFrameComponent, CreditFreePeriodsComponent],
  template: `
    <credit-details-frame failed="Не удалось загрузить льготные периоды" [of]="load">
      @if (product()?.CreditDetailedInfo; as detail) {
        <credit-free-periods [creditInfo]="detail" />
      }
    </credit-details-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditFreePeriodsPageComponent extends CreditPageBase {}
