import { FormControl, Validators } from '@angular/forms';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { parseByPattern, parseDateMulti } from '@bank/core/dates/read-date';
import { ProductModel } from '@bank/core/products/product-model';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FieldDisplayType } from '@bank/forms/model/control-type';
import { NumberControlModel } from '@bank/forms/model/number-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { patternValidator, TextControlModel } from '@bank/forms/model/text-control-model';
import { trimWhenLeft } from '@bank/forms/model/trim-when-left';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { HeaderField } from './payment-header-model';
import {
  compilePattern,
  SUMSTRS_FIELD,
  VendorFieldModel,
  VendorFieldType as Type,
} from './vendor-field-model';

/** The field in which a vendor asks for one of the client's accounts. */
const ACCOUNT_FIELD = 'ACC_ID';
const PHONE_INTERFACE = '%Number_Phone';
/** The pattern of a field that takes digits alone. */
const DIGITS = /^\^?(?:\\d|\[0-9\])(?:\{[\d,]+\}|\+)?\$?$/;
/** Papers write numbers in groups, and vendors want them in one piece. */
const BLANKS = /\s/;
/** What passes for a number where the vendor says no more. */
const NUMBER = /^[\d.,]+$/;
/** A pattern that takes a blank itself. */
const OWN_BLANK = /\s|\\s/;
/** One that takes a hyphen, by name or as any other sign; between two letters or digits it means a range. */
const OWN_HYPHEN = /\\S|\[\^|-[^\wА-яЁё]|[^\wА-яЁё]-/;
/** One number in groups, with "№" or "л/с" in front of it or words after it, but no second number. */
const ONE_NUMBER = /^\D*(\d[\d\s-]*)(?:[.,;)]?\s\D*)?$/;

/** The control in which the client fills a vendor's field; `isMobile` offers the phone's contacts. */
export function controlOf(
  field: VendorFieldModel,
  products: ProductModel[],
  isMobile: boolean,
): ControlModel | undefined {
  const { Name, DefaultValue: text, DisplayType, InterfaceType } = field;
  if (DisplayType === FieldDisplayType.INVISIBLE) return undefined;
  const options = {
    required: DisplayType === FieldDisplayType.MANDATORY,
    readonly: DisplayType === FieldDisplayType.READ_ONLY,
    label: field.Caption,
    placeholder: field.Placeholder || undefined,
    hint: field.Hint,
    regexp: compilePattern(field.Regexp),
    visible: field.Visible,
  };
  const textOptions = {
    ...options,
    minLength: field.MinLength || undefined,
    maxLength: field.MaxLength || undefined,
    tvMask: field.Mask,
  };
  if (Name === ACCOUNT_FIELD) return new SelectProductControlModel(Name, null, products, options);

  switch (field.Type) {
    case Type.BOOLEAN:
      return new CheckboxControlModel(Name, isTicked(text), options);
    case Type.MONEY:
      return new AmountControlModel(Name, text || 0, options);
    case Type.DATE:
    case Type.DATETIME:
      return new DateControlModel(Name, parseDateMulti(text), options);
    case Type.DATE_RANGE:
      return new DateRangeControlModel(Name, periodIn(text), options);
    case Type.STRING: {
      if (options.readonly && Name !== SUMSTRS_FIELD) {
        return new TextAreaControlModel(Name, text ?? '', textOptions);
      }
      const isPhone = InterfaceType === PHONE_INTERFACE;
      const isOfDigits = DIGITS.test(field.Regexp ?? '');
      const isNumber = isPhone || InterfaceType === '%Integer' || isOfDigits;
      const isCopied = !field.Mask && (isNumber || !!field.Regexp);
      const control = new TextControlModel(Name, text ?? '', {
        ...textOptions,
        tvMask: field.Mask && {
          ...field.Mask,
          isPhone: isPhone || !!field.Mask.mask?.startsWith('+7'),
        },
        showContactsIcon: isMobile && (Name === 'MPHONE' || isPhone),
        inputMode: isNumber ? 'numeric' : undefined,
        // A number that is cut off where the field ends is another one.
        ...(isCopied && {
          maxLength: undefined,
          customValidators: [
            ...(field.MaxLength ? [Validators.maxLength(field.MaxLength)] : []),
            ...(isOfDigits || !field.Regexp ? [patternValidator(NUMBER)] : []),
          ],
        }),
      });
      if (isCopied) takeOneNumber(control, isPhone, groupSigns(field.Regexp));
      if (!field.Mask) trimWhenLeft(control);
      return control;
    }
    case Type.DECIMAL:
    case Type.INTEGER:
      // A zero in a required field would pass for what the client has entered.
      return new NumberControlModel(Name, text || (options.required ? null : 0), {
        ...options,
        regexpReplaceMask: BLANKS,
      });
    case Type.LONG:
      return new TextAreaControlModel(Name, text ?? '', textOptions);
    case Type.TIME:
      return new TextControlModel(Name, text ?? '', options);
    case Type.SELECT: {
      const items = field.SelectListItems.map((item) => new SelectItemModel(item.Value, item.Name));
      return new SelectControlModel(Name, text || null, items, options);
    }
    default:
      return undefined;
  }
}

/**
 * Takes a number out of the text that was copied with it, once the vendor takes that number and not
 * the text. Anything else stays in sight: out of two numbers, or "12ю5", would come a third one, and
 * so it would out of "1234567-8" where the hyphen may be part of the number.
 */
function takeOneNumber(control: TextControlModel, isPhone: boolean, signs: RegExp): void {
  const take = (): void => {
    const text = control.CurrentValue ?? '';
    const [, groups = ''] = ONE_NUMBER.exec(isPhone ? text.replace(/[()]/g, ' ') : text) ?? [];
    const number = new FormControl(groups.replace(signs, ''));
    if (control.errors && number.value && !control.Control.validator?.(number)) {
      control.setValue(number.value);
    }
  };
  take();
  control.ValueChanges.subscribe(take);
}

/** What parts the groups of a copied number and is no part of it, as the vendor's pattern tells. */
function groupSigns(pattern = ''): RegExp {
  const blank = OWN_BLANK.test(pattern) ? '' : '\\s';
  const hyphen = OWN_HYPHEN.test(pattern) ? '' : '-';
  return new RegExp(`[${blank}${hyphen}]`, 'g');
}

/** A control's value as the vendor gets it: "31.03.2026", "2026030120260331", "true"; empty without one. */
export function fieldText({ CurrentValue: value }: ControlModel): string {
  if (value instanceof Date) return formatDate(value);
  if (value instanceof ProductModel) return value.Number;
  return String(value ?? '');
}

/** The way back from `fieldText`. An empty field is left without its message. */
export function setFieldText(control: ControlModel | null | undefined, text: string): void {
  control?.setValue(valueIn(text, control), true, !!text);
}

export function headerFieldOf(control: ControlModel): HeaderField {
  return {
    name: control.Label,
    value: fieldText(control),
    description: wordsFor(control.Control.value),
  };
}

/** The period of a vendor's field. A vendor or a code may also write it as "01.03.2026-31.03.2026". */
export function periodIn(text = ''): DateRange | null {
  const [, first = '', last = ''] = /^(\d{8}|\S{10})\s*-?\s*(\d{8}|\S{10})$/.exec(text) ?? [];
  const [from, to] = [first, last].map(
    (day) => parseByPattern(day, 'YYYYMMDD') ?? parseDateMulti(day),
  );
  return from && to ? new DateRange({ from, to }) : null;
}

/** What the client reads in place of a value that is made for the vendor. */
function wordsFor(shown: unknown): string | undefined {
  if (shown instanceof DateRange) return shown.toTitleString(false);
  return shown instanceof SelectItemModel ? shown.Name : undefined;
}

function valueIn(text: string, control: ControlModel): unknown {
  if (control instanceof CheckboxControlModel) return isTicked(text);
  if (control instanceof DateControlModel) return parseDateMulti(text);
  if (control instanceof DateRangeControlModel) return periodIn(text);
  if (control instanceof SelectControlModel) return text || null;
  return text;
}

function isTicked(text: string | undefined): boolean {
  return /^(true|1)$/i.test(text ?? '');
}
