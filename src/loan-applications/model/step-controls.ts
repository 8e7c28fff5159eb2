/*
 * Builds the form control that fits a described field of an application. The field's common
 * options are joined with those of its mask, and its type then picks the control class and adds
 * what that class needs. Choices come from the field's value list. The sums get no bounds from
 * this code; ProgramStepBounds sets them later through replaceOptions.
 */
import { Validators } from '@angular/forms';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import { CreditCreateSliderControlModel } from '@bank/forms/model/credit-create-slider-control-model';
import { CreditCreateSmallRadioControlModel } from '@bank/forms/model/credit-create-small-radio-control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
} from '@bank/forms/model/radio-button-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';
import { trimWhenLeft } from '@bank/forms/model/trim-when-left';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { CreditAnketaField } from '@bank/loans/model/credit-anketa';
import { CreditAnketaFieldType as Kind } from '@bank/loans/model/credit-anketa-field-type';
import { commonOptions } from '@bank/loans/model/described-controls';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';

type MaskedOptions = ControlModelOptions & {
  tvMask?: MaskOptions;
  inputMode?: string;
  autocapitalize?: string;
};

/** What a field with such a mask takes, and the phone's keyboard for it. */
const masks: Partial<Record<string, MaskedOptions>> = {
  tel: {
    inputMode: 'tel',
    tvMask: { mask: '+7 (999) 999-99-99', unMask: true, emitOnComplete: true, printMask: '+7' },
  },
  snils: { inputMode: 'numeric', tvMask: { mask: '999-999-999 99', unMask: true } },
  passport: { inputMode: 'numeric', tvMask: { mask: '99 99 999999', unMask: true } },
  passportorgcode: { inputMode: 'numeric', tvMask: { mask: '999-999', unMask: true } },
  mail: {
    inputMode: 'email',
    autocapitalize: 'off',
    regexpReplaceMask: /^\s+|\s+$/,
    customValidators: [FormValidators.emailValidator],
  },
};

/** The control of a field of an application; none for a kind that it doesn't draw. */
export function stepControl(field: CreditAnketaField): ControlModel | undefined {
  const { name } = field;
  // Mask options win over common ones of the same name; a field without a mask, or with one not
  // listed, adds nothing.
  const options = { ...commonOptions(field), ...masks[field.mask ?? ''] };
  // Keys are the labels and values the codes. A missing or blank code drops the choice, but a code
  // of 0 stays, which a plain truth test would lose.
  const choices = Object.entries(field.valueList ?? {}).filter(([, code]) => (code ?? '') !== '');
  // The label comes first here, while SelectItemModel below takes the code first.
  const items = () => choices.map(([label, code]) => new RadioButtonItemModel(label, code));
  const amount = { ...options, showFastButton: false, autoFractionZero: false };
  switch (field.type) {
    case Kind.Slider:
      return new CreditCreateSliderControlModel(name, null, {
        ...amount,
        showSlider: true,
        fractionSize: 0,
      });
    case Kind.Integer:
      return new AmountControlModel(name, null, { ...amount, fractionSize: 0 });
    case Kind.Info:
      // Two decimals, since a computed payment such as 9,876.54 has kopecks; the sliders and
      // integers are whole.
      return new AmountControlModel(name, null, { ...amount, fractionSize: 2 });
    case Kind.Switch:
      return new ToggleControlModel(name, false, { ...options, type: ToggleType.Double });
    case Kind.RadioButton:
      return new RadioButtonControlModel(name, null, items(), options);
    case Kind.RadioButtonSmall:
      return new CreditCreateSmallRadioControlModel(name, null, items(), options);
    case Kind.Checkbox:
      // An unticked box holds false, which Validators.required would accept as a value;
      // requiredTrue insists on true. These validators replace any that the options brought along.
      return new CheckboxControlModel(name, false, {
        ...options,
        customValidators: field.mandatory ? [Validators.requiredTrue] : [],
        showLabel: false,
        notShowLabel: true,
        hintPosition: 'right',
        messageWithoutLabel: true,
        isCaptionLink: !!field.link,
        captionLink: field.link,
        captionLinkText: field.textLink,
      });
    case Kind.String50:
      return textControl(name, { ...options, maxLength: 50 });
    case Kind.String200:
      return textControl(name, { ...options, maxLength: 200 });
    case Kind.Date:
      // Takes the common options alone, without those of a mask.
      return new DateControlModel(name, null, commonOptions(field));
    case Kind.Select: {
      const list = choices.map(([label, code]) => new SelectItemModel(code, label));
      // Only REPAYMDELAY starts with its first choice; the others start empty. With no choices
      // at(0) gives undefined, and ?. keeps that from failing.
      const first = name === 'REPAYMDELAY' ? list.at(0)?.Value : null;
      return new SelectControlModel(name, first, list, options);
    }
    case Kind.DaData:
      return new StringAutocompleteInputControlModel(name, null, [], {
        ...options,
        textarea: true,
        allowInput: true,
        autofocus: true,
        // The suggestions are the service's: none is to be sorted out for another wording.
        offDefaultSearch: true,
      });
    default:
      // Callers must be ready for a field without a control; a new kind needs a case above.
      return undefined;
  }
}

function textControl(name: string, options: TextControlModelOptions): TextControlModel {
  const control = new TextControlModel(name, null, options);
  // Both text kinds are built here, so neither can miss the trimming.
  trimWhenLeft(control);
  return control;
}
