import { computed, Directive } from '@angular/core';
import { AmountControlModel } from '../../model/amount-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';

/** A control of an amount: it is marked while the amount is more than the chosen product holds. */
@Directive({ host: { '[class.is-overlimit]': 'overlimitClass()' } })
export abstract class AmountControlBase<
  Model extends AmountControlModel = AmountControlModel,
> extends FormControlComponentBase<Model> {
  protected readonly overlimitClass = computed(() => {
    const model = this.model();
    return !!model?.ShowAmountOverlimit && model.IsAmountOverlimit;
  });
}
