import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { DepositResultComponent } from '../deposit-success/deposit-result';

@Component({
  imports: [DepositResultComponent],
  template: '<deposit-result heading="Вклад успешно закрыт" />',
  encapsulation: ViewEncapsulation.None,
})
export class DepositCloseSuccessComponent extends ModalComponentBase<void> {}
