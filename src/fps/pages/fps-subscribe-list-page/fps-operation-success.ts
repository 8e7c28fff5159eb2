/*
 * Tells the client how an order about a shop's binding ended, and offers one way on, to the main
 * page. Whoever opens the window hands the shop and the kind of change to initialize, which builds
 * the title from them; until then the title is empty.
 */
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { FpsOutcomeComponent } from '../../widgets/fps-outcome/fps-outcome';

export type SubscriptionChange = 'change' | 'unsubscribe';

/** A shop's binding has another account now, or is no more. */
@Component({
  selector: 'fps-operation-success',
  imports: [FpsOutcomeComponent, UiButtonComponent],
  template: `
    <fps-outcome [title]="title()">
      <tv-ui-button fps-actions (onClick)="toCabinet()">На главную</tv-ui-button>
    </fps-outcome>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsOperationSuccessComponent extends ModalComponentBase<void> {
  private readonly _router = inject(Router);
  private readonly _modals = inject(ModalService);

  protected readonly title = signal('');

  override initialize(shop: string | undefined, change: SubscriptionChange): void {
    const outcome = change === 'change' ? 'изменена' : 'отключена';
    // A shop without a name leaves empty quotes in the title, not the word "undefined".
    this.title.set(`Привязка счета для ТСП "${shop ?? ''}" ${outcome}`);
  }

  protected toCabinet(): void {
    void this._router.navigateByUrl('/cabinet/main');
    void this._modals.closeAll();
  }
}
