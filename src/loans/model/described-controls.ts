import { Validators } from '@angular/forms';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
} from '@bank/forms/model/radio-button-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { CreditAnketaField } from './credit-anketa';
import { CreditAnketaFieldType as Kind } from './credit-anketa-field-type';

export function commonOptions(field: CreditAnketaField): ControlModelOptions {
  return {
    required: field.mandatory,
    label: field.title,
    readonly: !field.edit,
    hint: field.hint,
    placeholder: field.placeholder,
    detail: field.text,
  };
}

/** The control of a field of an early repayment or a restructuring; none for a kind that they don't draw. */
export function describedControl(
  field: CreditAnketaField,
  own: TextControlModelOptions = {},
): ControlModel | undefined {
  const { name } = field;
  const options = { ...commonOptions(field), ...own };
  const choices = Object.entries(field.valueList ?? {}).filter(([, code]) => (code ?? '') !== '');
  switch (field.type) {
    case Kind.Integer:
      return new TextControlModel(name, null, {
        ...options,
        inputMode: 'decimal',
        regexpReplaceMask: own.tvMask ? undefined : /[^\d\s]/,
      });
    case Kind.String50:
      return new TextControlModel(name, null, { ...options, maxLength: 50 });
    case Kind.String200:
      return new TextControlModel(name, null, { ...options, maxLength: 200 });
    case Kind.RadioButton: {
      const items = choices.map(([label, code]) => new RadioButtonItemModel(label, code));
      return new RadioButtonControlModel(name, null, items, options);
    }
    case Kind.Select: {
      const items = choices.map(([label, code]) => new SelectItemModel(code, label));
      return new SelectControlModel(name, null, items, options);
    }
    case Kind.Checkbox:
      return consent(field, options);
    case Kind.Date:
      return new DateControlModel(name, null, commonOptions(field));
    case Kind.SelectProduct:
      return new SelectProductControlModel(name, null, [], options);
    case Kind.Amount:
      return new AmountControlModel(name, null, { ...options, showFastButton: false });
    default:
      return undefined;
  }
}

/** Every box must be ticked. One with something to read is ticked by reading it. */
function consent(field: CreditAnketaField, options: ControlModelOptions): CheckboxControlModel {
  return new CheckboxControlModel(field.name, false, {
    ...options,
    showLabel: false,
    messageWithoutLabel: true,
    customValidators: [Validators.requiredTrue],
    isCaptionLink: !!field.link,
    captionLink: field.link,
    captionLinkText: field.textLink,
    ...((field.textLink || field.text) && { readonly: true, validationReadonly: true }),
  });
}
