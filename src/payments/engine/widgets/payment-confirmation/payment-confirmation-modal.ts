import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { PaymentConfirmationData } from '../../model/payment-confirmation-data';
import { PaymentConfirmationComponent } from './payment-confirmation';

@Component({
  selector: 'payment-confirmation-modal',
  imports: [PaymentConfirmationComponent],
  template: '<payment-confirmation [model]="model" (apply)="apply()" />',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentConfirmationModalComponent extends ModalComponentBase<void> {
  @tracked accessor model: PaymentConfirmationData | undefined;

  override initialize(model?: PaymentConfirmationData): void {
    this.model = model ?? this.model;
  }

  apply(): void {
    this.submit.next();
  }

  reset(): void {
    this.cancel.next(undefined);
  }
}
