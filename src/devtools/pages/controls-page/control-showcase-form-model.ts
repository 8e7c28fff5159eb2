/*
 * Builds a form that holds the controls of the showcase in their various states. Creating the
 * model is enough to fill it: the constructor runs the inherited initialization, and getControls
 * joins the lists made by one function per family. The names come from a common set of kinds, by
 * which ControlEntity later finds a control and the display table refers to it. The functions keep
 * no state of their own and make new models on every call.
 */
import { DateRange } from '@bank/core/dates/date-range';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { RangeSliderControlModel } from '@bank/forms/model/range-slider-control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { DateRangeControlModel } from '@bank/forms/pickers/date/date-range-control-model';
import { longTitleProducts, sampleProducts } from '../../sample-products';
import { ControlShowcaseKind as Kind } from './control-showcase-kind';

/**
 * These three constants exist for the shorthand in the options below: writing label, required or
 * readonly there sets the usual value, and a sample that needs another label writes it out.
 */
const label = 'Лейбл';
const required = true;
const readonly = true;

/** Every control in each of its states. Nothing is sent from it. */
export class ControlShowcaseFormModel extends FormModel<void> {
  /**
   * Initialization is started here because ControlEntity only creates the model and then reads
   * from it, without any further call.
   */
  constructor() {
    super();
    this.initialize();
  }

  /**
   * Names must not repeat across the families, because a control is looked up by its name alone.
   * The range slider has no function of its own; its starting value 1 is one of the values in its
   * RangeList.
   */
  protected override getControls(): ControlModel[] {
    return [
      ...texts(),
      ...checkboxes(),
      ...radios(),
      ...amounts(),
      ...switches(),
      ...dates(),
      ...files(),
      ...selects(),
      ...productSelects(),
      ...autocompletes(),
      new RangeSliderControlModel(Kind.RangeSlider, 1, { label }, { RangeList: [1, 2, 3] }),
    ];
  }
}

/**
 * The initial texts describe the state being shown. The search field is here as well, since it
 * uses the same model class as the text fields and differs only in its kind and options.
 */
function texts(): ControlModel[] {
  // In the keyboard sample the expression matches a single whitespace character at the very start
  // of the text; spaces further on don't match.
  return [
    new TextControlModel(Kind.Text, 'Необязательное поле', { label }),
    new TextControlModel(Kind.TextRequired, 'Обязательное поле', { required, label }),
    new TextControlModel(Kind.TextReadonly, 'Поле для чтения', { readonly, label }),
    new TextControlModel(Kind.TextTypePassword, 'Поле с паролем', { inputType: 'password', label }),
    new TextControlModel(Kind.TextKeyboard, 'Пароль', {
      regexpReplaceMask: /^\s/,
      required,
      label,
      inputType: 'password',
    }),
    new TextControlModel(Kind.TextEdit, '', { maxLength: 100, label, autofocus: true }),
    new TextControlModel(Kind.Search, '', { maxLength: 30, label, placeholder: 'Поиск' }),
    new TextAreaControlModel(Kind.TextArea, 'Текст в text-area', { label }),
  ];
}

/**
 * The four pairs of checked or unchecked with and without readonly. The samples labelled disabled
 * get that state through the readonly option.
 */
function checkboxes(): ControlModel[] {
  return [
    new CheckboxControlModel(Kind.Checkbox, true, { label: 'Checked' }),
    new CheckboxControlModel(Kind.CheckboxDefault, false, { label: 'Unchecked' }),
    new CheckboxControlModel(Kind.CheckboxCheckedDisabled, true, {
      label: 'Checked and disabled',
      readonly,
    }),
    new CheckboxControlModel(Kind.CheckboxDisabled, false, {
      label: 'Unchecked and disabled',
      readonly,
    }),
  ];
}

/**
 * The four groups differ in their options only and start with the first value.
 */
function radios(): ControlModel[] {
  const values = ['Значение 1', 'Значение 2'];
  // A string is both the title and the value of its item, so values[0] names the first item
  // directly. One array of items serves the four groups.
  const items = values.map((value) => new RadioButtonItemModel(value, value));
  const type = RadioButtonType.Column;
  return [
    new RadioButtonControlModel(Kind.Radio, values[0], items, { required: false }),
    new RadioButtonControlModel(Kind.RadioDisabled, values[0], items, { disabled: true, readonly }),
    new RadioButtonControlModel(Kind.RadioRow, values[0], items, { type }),
    new RadioButtonControlModel(Kind.RadioDisabledRow, values[0], items, {
      type,
      disabled: true,
      readonly,
    }),
  ];
}

/**
 * Three amounts that start at 0, two of them with a common base of options.
 */
function amounts(): ControlModel[] {
  // The minimum of 0.01 lies above the starting 0, so zero is outside the permitted range until an
  // amount is entered. The progress sample doesn't take this base: it permits zero and sets an
  // upper limit of its own.
  const common = { required, minValue: 0.01, showFastButton: true };
  return [
    new AmountControlModel(Kind.Amount, 0, {
      ...common,
      label: 'Контрол ввода суммы',
      currency: 'RUR',
    }),
    new AmountControlModel(Kind.AmountReadonly, 0, {
      ...common,
      label: 'Контрол ввода суммы readonly',
      readonly,
    }),
    new AmountControlModel(Kind.AmountProgress, 0, {
      required,
      label,
      minValue: 0,
      maxValue: 999999999,
      currency: 'RUR',
    }),
  ];
}

/**
 * Three single switches and two with a text on either side; the sample labelled checked is the
 * only one that starts as true.
 */
function switches(): ControlModel[] {
  const type = ToggleType.Once;
  // Spread into the double and the reverse sample, so these two differ only in their type and
  // name.
  const twoTexts = { label: 'Сюда', additionalLabel: 'Туда' };
  return [
    new ToggleControlModel(Kind.SwitchToggle, false, { label: 'Одиночный', type }),
    new ToggleControlModel(Kind.SwitchToggleDisabled, false, {
      label: 'Одиночный disabled',
      type,
      readonly,
    }),
    new ToggleControlModel(Kind.SwitchToggleCheckedDisabled, true, {
      label: 'Одиночный checked disabled',
      type,
      readonly,
    }),
    new ToggleControlModel(Kind.SwitchToggleDouble, false, {
      ...twoTexts,
      type: ToggleType.Double,
    }),
    new ToggleControlModel(Kind.SwitchToggleReverse, false, {
      ...twoTexts,
      type: ToggleType.Reverse,
    }),
  ];
}

/**
 * A range and a single date, the first ending at the moment the second one holds.
 */
function dates(): ControlModel[] {
  // Taken once and reused. With separate calls the end of the period could fall a few milliseconds
  // after maxDate and so lie outside the permitted range.
  const now = new Date();
  // Months count from zero in this constructor, so 2016, 0, 1 is the first of January 2016, in
  // local time.
  const period = new DateRange({ from: new Date(2016, 0, 1), to: now });
  return [
    new DateRangeControlModel(Kind.DateRange, period, {
      required: false,
      maxDate: now,
      label,
      defaultRange: period,
    }),
    new DateControlModel(Kind.Date, now, { label }),
  ];
}

/**
 * Three upload fields with the same limits: a plain one, a required one and a readonly one.
 */
function files(): ControlModel[] {
  // The limit for one file equals the limit for them together, so a single file may use up the
  // whole allowance, and several must share it. The object is spread into the options of each
  // field, so a change here reaches all three.
  const upload = {
    allowedExtensions: ['pdf', 'jpg', 'tiff'],
    maxFilesSize: 10485760,
    maxSingleFileSize: 10485760,
    isMultiple: true,
  };
  const hint = 'Подсказка';
  return [
    new UploadFilesControlModel(Kind.Files, { ...upload, label: 'Приложите файлы' }),
    new UploadFilesControlModel(Kind.FilesRequired, { ...upload, required, label, hint }),
    new UploadFilesControlModel(Kind.FilesReadonly, {
      ...upload,
      required,
      label: 'file-uploader readonly',
      hint,
      readonly,
    }),
  ];
}

/** Each list has items of its own: a search or a choice leaves its marks on them. */
function items(): SelectItemModel<number>[] {
  // Values are the numbers 1 to 5, and the texts are derived from them: 2 gives 'Значение 2' and
  // 'Описание значения 2'. An initial value therefore has to be a number as well.
  return [1, 2, 3, 4, 5].map(
    (value) => new SelectItemModel(value, `Значение ${value}`, `Описание значения ${value}`),
  );
}

/**
 * Single, multiple and button selects. An initial 1 picks the first item of a list and null leaves
 * the choice empty; the readonly state is shown with and without a chosen value.
 */
function selects(): ControlModel[] {
  // Builds a multiple select with its first item chosen. The mark is set on the item before the
  // model is created, and the value 1 passed along is that same item's value, so the two agree.
  // The list is made inside the call because it is changed here; a shared one would carry the mark
  // into other samples. The caller's options are spread last and so win over the ones above them.
  const multiple = (name: Kind, options: { label: string; readonly?: boolean }): ControlModel => {
    const list = items();
    list[0].Selected = true;
    return new SelectControlModel(name, 1, list, {
      required,
      multi: true,
      placeholder: 'Выберите значения',
      ...options,
    });
  };
  // The values here are strings, so the select button below starts with '1' and not with the
  // number 1.
  const payConditions = [
    new SelectItemModel('1', 'Без акцепта'),
    new SelectItemModel('2', 'С акцептом'),
  ];
  return [
    new SelectControlModel(Kind.Select, 1, items(), { required, label: 'Селект' }),
    new SelectControlModel(Kind.SelectEmpty, null, items(), {
      required,
      label: 'Селект без выбранного значения',
    }),
    new SelectControlModel(Kind.SelectWithDescr, 1, items(), {
      required,
      label: 'Селект с отображением описания',
      showDescription: true,
    }),
    new SelectControlModel(Kind.SelectReadonly, 1, items(), {
      required,
      label: 'Селект readonly',
      readonly,
    }),
    new SelectControlModel(Kind.SelectPlaceholderReadonly, null, items(), {
      required,
      label: 'Селект readonly без выбранного значения',
      readonly,
    }),
    multiple(Kind.SelectMulti, { label: 'Мультиселект' }),
    multiple(Kind.SelectMultiReadonly, { label: 'Мультиселект readonly', readonly }),
    new SelectControlModel(Kind.SelectButton, '1', payConditions, { label }),
  ];
}

/**
 * The readonly state appears twice here as well, once with a product chosen and once with only a
 * placeholder.
 */
function productSelects(): ControlModel[] {
  // The lists are held in variables because the chosen product is given as an object: products[0]
  // is an element of the very list handed to the select. A second call of sampleProducts for the
  // value would not be sure to give that same object.
  const [products, longTitled] = [sampleProducts(), longTitleProducts()];
  // Common to the editable and the readonly select that start with a product.
  const filled = { required, label: 'Продуктовый селект' };
  return [
    new SelectProductControlModel(Kind.SelectProductEmpty, null, products, {
      required,
      label: 'Продуктовый селект без выбранного значения',
    }),
    new SelectProductControlModel(Kind.SelectProduct, products[0], products, filled),
    new SelectProductControlModel(Kind.SelectProductSelectedReadonly, products[0], products, {
      ...filled,
      readonly,
    }),
    new SelectProductControlModel(Kind.SelectProductReadonly, null, products, {
      required,
      placeholder: 'Выберите',
      label: 'Продуктовый селект readonly',
      readonly,
    }),
    new SelectProductControlModel(Kind.SelectProductLongTitle, longTitled[0], longTitled, {
      required,
      label: 'Продуктовый селект c длинным названием продукта',
    }),
  ];
}

/**
 * The three fields start with an empty text and a list of their own. They are all required, so
 * with nothing entered the requirement is not yet met. The last one differs from the first by its
 * label and the textarea option.
 */
function autocompletes(): ControlModel[] {
  return [
    new StringAutocompleteInputControlModel(Kind.AutocompleteInput, '', items(), {
      required,
      highlightSearch: true,
      label: 'Автокомплит c input',
    }),
    new StringAutocompleteInputControlModel(Kind.AutocompleteInputReadonly, '', items(), {
      required,
      label: 'Автокомплит c input readonly',
      readonly,
    }),
    new StringAutocompleteInputControlModel(Kind.AutocompleteTextarea, '', items(), {
      required,
      highlightSearch: true,
      label: 'Автокомплит с textarea',
      textarea: true,
    }),
  ];
}
