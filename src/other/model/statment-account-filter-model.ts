import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductListControlModel } from '@bank/forms/model/select-product-control-model';
import { inquiryPeriodControl } from '@bank/products/model/inquiry-period-control';
import { productControl, requiredField, StatmentProduct } from './statment-product';

/** A product and a period: for statements of what has happened. */
export class StatmentMovementsFilterModel extends FormModel {
  readonly product = productControl();
  readonly period = inquiryPeriodControl(requiredField);

  constructor() {
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.product, this.period];
  }
}

/** Several products at once: for the certificate of what is available now. */
export class StatmentAccountFilterModel extends FormModel {
  readonly products = new SelectProductListControlModel<StatmentProduct>('SrcProduct', null, [], {
    ...requiredField,
    label: 'Счёт',
    placeholder: 'Выберите счет(-а)',
  });

  constructor() {
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.products];
  }
}
