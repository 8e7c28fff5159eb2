/*
 * Carries a ready check model into the common confirmation view and turns that view's two outputs
 * into the modal's `submit` and `cancel`. The opener builds the model, as the transfer form does
 * with `pricedTransfer`; without one the modal has no content.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { TransferConfirmationModel } from '../../model/transfer-confirmation-model';
import { TransferConfirmationComponent } from './transfer-confirmation';

/** The check before a transfer or a payment order. It sends nothing; the opener closes it on `submit`. */
@Component({
  selector: 'transfer-confirmation-modal',
  imports: [TransferConfirmationComponent],
  template: `
    @if (model(); as model) {
      <transfer-confirmation
        [model]="model"
        [showTariffsOnTop]="showTariffsOnTop()"
        (apply)="apply()"
        (dismiss)="reset()"
      />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TransferConfirmationModalComponent extends ModalComponentBase<void> {
  protected readonly model = signal<TransferConfirmationModel | null | undefined>(null);
  protected readonly showTariffsOnTop = signal(false);

  /**
   * Each call replaces both values: leaving out the model empties the dialog, and leaving out the
   * flag sets it back to false.
   */
  override initialize(model?: TransferConfirmationModel | null, showTariffsOnTop = false): void {
    this.model.set(model);
    this.showTariffsOnTop.set(showTariffsOnTop);
  }

  apply(): void {
    this.submit.next();
  }

  reset(): void {
    this.cancel.next(undefined);
  }
}
