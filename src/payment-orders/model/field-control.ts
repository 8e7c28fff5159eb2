import { ValidatorFn, Validators } from '@angular/forms';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import {
  StringAutocompleteInputControlModel,
  StringAutocompleteInputControlModelOptions,
} from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { FieldOption, isOn, PaymentOrderFieldAttribute } from './payment-order-fields-model';

const LEAST_AMOUNT = 10;

/** Fields whose list comes with every query; the others search in the list that they have. */
const searched = [
  'Bik',
  'BankName',
  'CorrAccNumber',
  'InnRecipient',
  'Kbk',
  'Oktmo',
  'Comment',
] as const;

/** What a control takes from its form. */
export interface FieldSurroundings {
  sources: SourceProduct[];
  primary?: SourceProduct;
  /** Whether the primary account is chosen from the start. */
  choosesPrimary: boolean;
}

/** The account stands in the field in groups; the bank may mean it either way. */
function ungrouped(regexp: string): ValidatorFn {
  const pattern = Validators.pattern(regexp);
  return (control) => {
    const text = String(control.value ?? '').replace(/\s/g, '');
    return pattern(control) && pattern({ value: text } as typeof control);
  };
}

function recipientInn(regexp: string): ValidatorFn {
  const pattern = Validators.pattern(regexp);
  const message = 'Проверьте правильность введенного ИНН или счета получателя';
  return (control) => pattern(control) && { InnRecipient: { message } };
}

/** Fields whose pattern is checked in another way than as it stands. */
const ownPatterns: Partial<Record<string, (regexp: string) => ValidatorFn[]>> = {
  BeneficiaryAccNumber: (regexp) => [ungrouped(regexp)],
  InnRecipient: (regexp) => [recipientInn(regexp)],
};

const isShown = ({ visible }: PaymentOrderFieldAttribute): boolean =>
  visible === undefined || isOn(visible);

/** Label, hint, pattern and the rest of what the bank says of a field. */
function fieldOptions(
  attribute: PaymentOrderFieldAttribute,
  check: ValidatorFn,
): ControlModelOptions & { regexp?: string } {
  const { id, name = '', filled = '', hint = '', regexp, required } = attribute;
  // The switch of the tax is called so whatever the bank writes.
  const label = id === 'WithNds' ? 'НДС' : name;
  const options = { label, placeholder: filled, hint, visible: isShown(attribute) };
  // The form itself asks for the BIK, in words of its own.
  if (id === 'Bik') return { ...options, regexp, customValidators: [check] };

  const customValidators = [check, ...(regexp ? (ownPatterns[id]?.(regexp) ?? []) : [])];
  return {
    ...options,
    required: isOn(required),
    regexp: customValidators.length > 1 ? undefined : regexp || undefined,
    customValidators,
  };
}

export const textItem = (value = '', description?: string): SelectItemModel<string> =>
  new SelectItemModel(value, value, description);

function fieldItems({ options }: PaymentOrderFieldAttribute): SelectItemModel<string>[] {
  return rowsOf<FieldOption>(options).map((option) => {
    const item = new SelectItemModel(option.Value, option.Name, option.Description);
    item.IsDisabled = isOn(option.IsDisabled);
    item.Visible = option.Visible === undefined || isOn(option.Visible);
    return item;
  });
}

/** The control of a field. `check` is what the form has against a value. */
export function fieldControl(
  attribute: PaymentOrderFieldAttribute,
  check: ValidatorFn,
  surroundings: FieldSurroundings,
): ControlModel {
  const control = controlOfKind(attribute, check, surroundings);
  control.IsRequired = isOn(attribute.required);
  if (!isShown(attribute)) control.setEnableState(false, { emitEvent: false });
  return control;
}

/** The value of a field as the bank is told. */
export function toldValue({ Name, CurrentValue }: ControlModel, value: unknown = CurrentValue) {
  if (Name === 'SrcProduct') return (value as SourceProduct | null | undefined)?.Number;
  if (Name === 'BeneficiaryAccNumber') return String(value ?? '').replace(/\s/g, '');
  return value instanceof Date ? formatDateDots(value) : value;
}

/** The same as a text, empty where there is none. */
export const toldText = (control: ControlModel, value?: unknown): string =>
  String(toldValue(control, value) || '');

/** The same control as a new set describes it, with its value unless the bank has put in another. */
export function renewControl(
  control: ControlModel,
  attribute: PaymentOrderFieldAttribute,
  check: ValidatorFn,
): void {
  control.replaceOptions(fieldOptions(attribute, check));
  const items = fieldItems(attribute);
  if (control instanceof SelectControlModel && items.length) control.setItems(items);
  if (control.Enabled !== isShown(attribute)) control.setEnableState(isShown(attribute));
  const { defaultvalue } = attribute;
  if (defaultvalue && defaultvalue !== toldValue(control)) enterValue(control, defaultvalue);
}

/** As if the client had entered it: a field with suggestions looks for the one that it names. */
export function enterValue(control: ControlModel, value: unknown): void {
  if (control instanceof CheckboxControlModel || control instanceof ToggleControlModel) {
    control.setValue(!!value && value !== '0' && value !== 'false');
    return;
  }
  control.setValue(value);
  if (control instanceof StringAutocompleteInputControlModel) {
    // By then whoever answers has subscribed.
    setTimeout(() => control.onChageQuery.next(control.CurrentValue));
  }
}

function controlOfKind(
  attribute: PaymentOrderFieldAttribute,
  check: ValidatorFn,
  { sources, primary, choosesPrimary }: FieldSurroundings,
): ControlModel {
  const { id, keyboard, depended_fields } = attribute;
  const options = fieldOptions(attribute, check);
  const value = attribute.defaultvalue ?? '';

  switch (keyboard) {
    case 'BOOLEAN':
    case 'switch':
      return new CheckboxControlModel(id, false, options);
    case 'switchToggle': {
      const control = new ToggleControlModel(id, false, { ...options, type: ToggleType.TwoLine });
      control.InnerControlNames = depended_fields ?? [];
      return control;
    }
    case 'select':
      return id === 'SrcProduct'
        ? new SelectProductControlModel(id, choosesPrimary ? primary : null, sources, options)
        : new SelectControlModel(id, value || null, fieldItems(attribute), options);
    case 'amount':
      return new AmountControlModel(id, value, {
        ...options,
        minValue: LEAST_AMOUNT,
        maxValue: primary?.Balance,
        inputMode: 'decimal',
      });
    case 'date':
      return new DateControlModel(id, null, options);
    case 'text':
      return textControl(id, id === 'Currency' ? (primary?.Currency ?? '') : value, options);
    case 'number':
    case 'getKBKList':
    case 'LONG':
    case 'TIME':
      return textControl(id, '', options);
    case 'autocomplete':
    case 'dadata':
      return autocomplete(id, value, options);
    default:
      throw HttpError.create(`Неизвестный тип поля ${keyboard}`);
  }
}

function textControl(id: string, value: string, options: TextControlModelOptions): ControlModel {
  const own: Partial<Record<string, TextControlModelOptions>> = {
    BeneficiaryAccNumber: {
      tvMask: InputMaskOptions.BeneficiaryAccNumberMaskOptions,
      inputMode: 'numeric',
    },
    Inn: { tvMask: InputMaskOptions.InnMaskOptions, inputMode: 'numeric' },
    Uin: { inputMode: 'numeric', regexpReplaceMask: /\D/ },
  };
  const control = new TextControlModel(id, value, { ...options, ...own[id] });
  // Typed behind the zero that stands for "none", a document's number would begin with it.
  control.Focus.subscribe(() => (control.selectOnFocus = control.CurrentValue === '0'));
  return control;
}

function autocomplete(
  id: string,
  value: string,
  options: StringAutocompleteInputControlModelOptions,
): ControlModel {
  const isNumber = ['Bik', 'CorrAccNumber', 'Uin', 'InnRecipient', 'BeneficiaryAccNumber', 'Inn'];
  return new StringAutocompleteInputControlModel(id, value, undefined, {
    ...options,
    textarea: id === 'Comment',
    keepsTyped: id === 'Comment',
    offDefaultSearch: (searched as readonly string[]).includes(id),
    ...(isNumber.includes(id) && { inputMode: 'numeric' }),
    ...(id === 'BeneficiaryAccNumber' && {
      tvMask: InputMaskOptions.BeneficiaryAccNumberMaskOptions,
    }),
  });
}
