import { ExtraControlType } from './control-type';
import {
  RadioButtonControlModel,
  RadioButtonControlModelOptions,
  RadioButtonItemModel,
} from './radio-button-control-model';

/** A compact choice of a questionnaire, in a row or a column. It never shows the required star. */
export class CreditCreateSmallRadioControlModel<
  Value = unknown,
> extends RadioButtonControlModel<Value> {
  constructor(
    name: string,
    value?: Value | null,
    items?: RadioButtonItemModel<Value>[] | null,
    options?: RadioButtonControlModelOptions,
  ) {
    super(name, value, items, { ...options, hideRequiredStar: true });
    this.Type = ExtraControlType.RadioButtonSmall;
  }
}
