import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditPageBase } from '../credit-page-base';
import { CreditEarlyPayComponent } from './credit-early-pay';

@Component({
  imports: [CreditEarlyPayComponent, IonContent, LoadComponent, NewHeaderComponent],
  template: `
    <new-header label="Досрочное гашение кредита" [isNewLineLabel]="true" />
    <ion-content>
      <tv-load
        class="credit-form"
        page
        shape="fields"
        failed="Не удалось загрузить кредит"
        empty="Кредит не найден"
        [of]="load"
      >
        @if (product(); as credit) {
          <credit-early-pay
            class="credit-form"
            [credit]="credit"
            (earlyPayDone)="returnToCredit()"
          />
        }
      </tv-load>
    </ion-content>
  `,
  styleUrl: '../credit-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditEarlyRepaymentPageComponent extends CreditPageBase {
  private readonly _navigation = inject(NavController);

  /** The filled form leaves the stack: it must not pay a second time. */
  protected returnToCredit(): void {
    void this._navigation.navigateRoot('/cabinet/main', { replaceUrl: true });
  }
}
