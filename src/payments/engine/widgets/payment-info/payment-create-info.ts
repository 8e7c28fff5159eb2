/*
 * Lists a vendor's bank details under the vendor's parent title, leaving out those that are not
 * filled in.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ItemComponent } from '@bank/ui-kit/widgets/item';
import { PaymentFormModel } from '../../model/payment-form-model';

/** The requisites of a form's vendor. */
@Component({
  selector: 'tv-payment-create-info',
  imports: [ItemComponent],
  template: `
    <h2 class="modal__title">{{ model().OperationModel?.ParentTitle }}</h2>
    @for (row of rows(); track row.label) {
      <lyv-item [label]="row.label" [value]="row.value" />
    }
  `,
  styles: 'tv-payment-create-info lyv-item { padding-block: var(--gap-1); }',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentCreateInfoComponent {
  readonly model = input.required<PaymentFormModel>();

  /**
   * Recomputed when another model is set. A missing `OperationModel` makes every value undefined,
   * so no rows are left. The template tracks rows by label, so two rows must not share one.
   */
  protected readonly rows = computed(() => {
    const vendor = this.model().OperationModel;
    return [
      { label: 'Расчетный счет', value: vendor?.VendorAccount },
      { label: 'Корреспондентский счет', value: vendor?.CorrespAccount },
      { label: 'ИНН', value: vendor?.INN },
      { label: 'КПП', value: vendor?.KPP },
      { label: 'БИК', value: vendor?.BIC },
      { label: 'Важная информация', value: vendor?.ExtraInfo },
      { label: 'Телефон', value: vendor?.Phone },
    ].filter(({ value }) => value);
  });
}
