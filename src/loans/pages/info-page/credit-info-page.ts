import { Component, ViewEncapsulation } from '@angular/core';
import { CreditDetailsFrameComponent } from '../credit-details-frame';
import { CreditPageBase } from '../credit-page-base';
import { CreditInfoComponent } from './credit-info';

@Component({
  imports: [CreditDetailsFrameComponent, CreditInfoComponent],
  template: `
    <credit-details-frame [of]="load">
      @if (product(); as credit) {
        <credit-info [credit]="credit" />
      }
    </credit-details-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditInfoPageComponent extends CreditPageBase {}
