/*
 * Ties two controls, the period and a checkbox, to the filter of a statement request. Values go
 * from a filter into the controls and back into a filter that the form base supplies.
 */
import { ProductOperationsInquiryFilterModel } from '@bank/core/products/product-operations-inquiry-filter-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { inquiryPeriodControl } from './inquiry-period-control';

/** The period of a statement, and whether it lists the operations. */
export class OperationsInquiryFilterFormModel extends FormModel<ProductOperationsInquiryFilterModel> {
  readonly period = inquiryPeriodControl();
  readonly isShort = new CheckboxControlModel('IsStateTypeShort', false, {
    label: 'Без списка операций',
  });

  constructor() {
    super(() => new ProductOperationsInquiryFilterModel());
    // Must be called here, not by the base constructor: the control fields get their values only
    // after super returns.
    this.initialize();
  }

  override fromModel(filter?: ProductOperationsInquiryFilterModel | null): void {
    // Without a filter the controls keep their initial values.
    if (!filter) return;
    this.period.setValue(filter.DateRange);
    this.isShort.setValue(filter.IsStateTypeShort);
  }

  override updateModel(filter: ProductOperationsInquiryFilterModel): void {
    // A cleared period is passed on as undefined, not null.
    filter.DateRange = this.period.getValue() ?? undefined;
    filter.IsStateTypeShort = !!this.isShort.getValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.period, this.isShort];
  }
}
