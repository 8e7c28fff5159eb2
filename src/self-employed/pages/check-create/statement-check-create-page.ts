import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedCheckCreateFormComponent } from '../../widgets/check-create-form/check-create-form';

/** A receipt begun with the payment that was picked in a statement. */
@Component({
  imports: [IonContent, NewHeaderComponent, SelfEmployedCheckCreateFormComponent],
  template: `
    <new-header label="Новый чек" [isNewLineLabel]="true" />
    <ion-content>
      @for (operation of operations(); track operation) {
        <self-employed-check-create-form [operation]="operation" />
      }
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedStatementCheckCreatePageComponent {
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _navigation = inject(SectionNavigation);
  /** One at most. The client may come back to this page with another payment, which gets a form of its own. */
  protected readonly operations = signal(this._take());

  ionViewWillEnter(): void {
    const picked = this._take();
    if (picked.length) this.operations.set(picked);
    // Opened by its address, there is no payment to begin with.
    if (!this.operations().length) {
      this._navigation.replace(`${SectionMain}/check-create/manually`);
    }
  }

  private _take() {
    const { statementForCheck: operation } = this._manager;
    this._manager.statementForCheck = null;
    return operation ? [operation] : [];
  }
}
