import { DateRange } from '@bank/core/dates/date-range';
import { ProductOperationsInquiryFilterModel } from '@bank/core/products/product-operations-inquiry-filter-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { DateRangePresetName, presetOf } from '@bank/forms/pickers/date/date-range-presets';

/** The period of a statement, and whether it lists the operations. */
export class OperationsInquiryFilterFormModel extends FormModel<ProductOperationsInquiryFilterModel> {
  readonly period = periodControl();
  readonly isShort = new CheckboxControlModel('IsStateTypeShort', false, {
    label: 'Без списка операций',
  });

  constructor() {
    super(() => new ProductOperationsInquiryFilterModel());
    this.initialize();
  }

  override fromModel(filter?: ProductOperationsInquiryFilterModel | null): void {
    if (!filter) return;
    this.period.setValue(filter.DateRange);
    this.isShort.setValue(filter.IsStateTypeShort);
  }

  override updateModel(filter: ProductOperationsInquiryFilterModel): void {
    filter.DateRange = this.period.getValue() ?? undefined;
    filter.IsStateTypeShort = !!this.isShort.getValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.period, this.isShort];
  }
}

/** It starts as its first preset does: a month and a day. */
function periodControl(): DateRangeControlModel {
  const { month, quarter, half_year, year } = DateRangePresetName;
  const { start, end } = presetOf(month).value;
  const control = new DateRangeControlModel('DateRange', new DateRange({ from: start, to: end }), {
    label: 'Период',
    format: 'DD.MM.YY',
    maxDate: new Date(),
  });
  control.setRanges([month, quarter, half_year, year]);
  return control;
}
