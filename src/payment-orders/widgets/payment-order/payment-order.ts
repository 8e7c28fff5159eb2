import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { bankAddress } from '@bank/core/requests/bank-address';
import { ControlModel } from '@bank/forms/model/control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { PaymentHeaderComponent } from '@bank/payments/engine/widgets/payment-header/payment-header';
import { PaymentPictureComponent } from '@bank/payments/engine/widgets/payment-picture';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoadPlaceholderComponent } from '@bank/ui-kit/load/load-placeholder';
import { PaymentOrderNewFormModel } from '../../model/payment-order-new-form-model';
import { FieldListModalComponent } from '../field-list-modal/field-list-modal';

/** The payment by bank details, with the fields that the bank wants. */
@Component({
  selector: 'payment-order',
  imports: [
    GenericControl,
    LoadPlaceholderComponent,
    PaymentHeaderComponent,
    PaymentPictureComponent,
    UiButtonComponent,
  ],
  templateUrl: './payment-order.html',
  styleUrl: './payment-order.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentOrderComponent {
  readonly model = input<PaymentOrderNewFormModel | null>();
  /** The form shows a saved template: the recipient stands above it and cannot be changed. */
  readonly fromTemplate = input(false);

  private readonly _modals = inject(ModalService);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Fields that come above the one that is typed in push it away, perhaps beneath the keyboard.
    afterRenderEffect(() => {
      const typedIn = this.model()?.Controls.length && element.querySelector(':focus');
      if (typedIn) typedIn.scrollIntoView({ block: 'nearest' });
    });
  }

  /** The bank may have no picture for a BIK. Whatever else stands in its place gets into no address. */
  getBankLogo(): string {
    const bik = this.model()?.bik ?? '';
    return /^\d{9}$/.test(bik) ? bankAddress(`resources/BankBIK/${bik}.png`) : '';
  }

  showInfo(): void {
    openModal(
      this._modals,
      FieldListModalComponent,
      ['Реквизиты получателя', this.model()?.getRecipientFields() ?? []],
      AsSheet,
    );
  }

  protected innerControls(control: ControlModel): ControlModel[] {
    if (!(control instanceof ToggleControlModel)) return [];
    return this.model()?.getInnerControls(control.InnerControlNames) ?? [];
  }
}
