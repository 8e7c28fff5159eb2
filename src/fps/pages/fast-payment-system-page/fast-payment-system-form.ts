import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { readPhone } from '@bank/ui-kit/masks/read-phone';
import { FastPaymentSystemFormModel } from '../../model/fast-payment-system-model';
import { FpsLogoComponent } from '../../widgets/fps-logo/fps-logo';

/** A new binding, or the present one: its account, its end, and whether this bank is the default one. */
@Component({
  selector: 'tv-fast-payment-system-form',
  imports: [
    AlertComponent,
    CheckboxControl,
    FpsLogoComponent,
    SelectProductControl,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './fast-payment-system-form.html',
  styleUrl: './fast-payment-system-form.scss',
  host: { class: 'fps-binding' },
  encapsulation: ViewEncapsulation.None,
})
export class FastPaymentSystemFormComponent {
  readonly model = input.required<FastPaymentSystemFormModel>();
  readonly isNew = input(false);
  readonly hidesDefaultBank = input(false);

  readonly sendNewBinding = output();
  readonly cancelNewBinding = output();
  readonly sendEditBinding = output();
  readonly openPopup = output();
  readonly setDefaultBank = output();

  /** Nothing can be bound: the bank knows no Russian number of the client. */
  protected readonly lacksPhone = computed(
    () => this.isNew() && !readPhone(this.model().data.Phone),
  );

  /** The bank is the default one already, or the client does not want it to be. */
  protected get canBecomeDefault(): boolean {
    const form = this.model();
    return (
      form.isDefaultBank && !form.originCheckDefaultBank && !form.isSetDefaultControlReadonly()
    );
  }
}
