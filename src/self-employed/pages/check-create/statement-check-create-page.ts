import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SectionMain } from '../../section-navigation';
import { SelfEmployedCheckCreateFormComponent } from '../../widgets/check-create-form/check-create-form';
import { ReceiptFormPageBase } from './receipt-form-page-base';

/** A receipt begun with the payment that was picked in a statement. */
@Component({
  imports: [IonContent, NewHeaderComponent, SelfEmployedCheckCreateFormComponent],
  template: `
    <new-header label="Новый чек" headerBGColor="lightgrey" />
    <ion-content>
      @if (hasOperation) {
        <self-employed-check-create-form (ended)="leave($event)" />
      }
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedStatementCheckCreatePageComponent extends ReceiptFormPageBase {
  protected readonly hasOperation = !!inject(SelfEmployedCheckCreateFormManagerService)
    .statementForCheck;

  /** Opened by its address, there is no payment to begin with. */
  ionViewWillEnter(): void {
    if (!this.hasOperation) this.navigation.replace(`${SectionMain}/check-create/manually`);
  }
}
