/*
 * Maps the name of a control family to the list of samples its page shows. An entry pairs a
 * component with the name of a sample and, at times, extra inputs; it holds no model.
 * ControlEntity looks the list up by the name in the address and swaps the sample name for the
 * model of the showcase form. Small helpers build the entries, and a family may join several of
 * their results, so the order in a list is the order on the page.
 */
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { AmountProgressControl } from '@bank/forms/controls/amount-control/amount-progress-control';
import { StringAutocompleteInputControl } from '@bank/forms/controls/autocomplete/string-autocomplete-input-control';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { FileUploaderControl } from '@bank/forms/controls/file-uploader/file-uploader-control';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { SwitchToggleControl } from '@bank/forms/controls/switch-toggle-control/switch-toggle-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { TextareaControl } from '@bank/forms/controls/textarea-control/textarea-control';
import { DatePickerControl } from '@bank/forms/pickers/date/date-picker/date-picker-control';
import { DateRangePickerControl } from '@bank/forms/pickers/date/date-range/date-range-picker-control';
import { SelectProductControl } from '@bank/forms/pickers/select/product/select-product-control';
import { SelectButtonControl } from '@bank/forms/pickers/select/select-button/select-button-control';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { ControlComponent } from '@bank/forms/registry/form-control-factory.service';
import { ControlShowcaseKind as Kind } from './control-showcase-kind';

/** A sample of the showcase's form, drawn by a component. */
interface Display {
  /**
   * The class itself, not an instance: it is created by the outlet in ControlEntity.
   */
  component: ControlComponent;
  /**
   * Must be the name of a control that ControlShowcaseFormModel builds, since the model is found
   * by it.
   */
  sample: Kind;
  /**
   * Added after model and form when the inputs are put together, so a key with one of those names
   * would replace them.
   */
  inputs?: Record<string, unknown>;
}

/**
 * Gives one entry per sample, in the order given. The inputs object is shared by these entries and
 * not copied, so it should be treated as read-only. Left out, it stays undefined, and only the
 * model and the form reach the component.
 */
const show = (
  component: ControlComponent,
  samples: Kind[],
  inputs?: Display['inputs'],
): Display[] => samples.map((sample) => ({ component, sample, inputs }));

/**
 * Repeats a single sample three times, changing only the size input. The text family thus has
 * seven entries: two with a hint, two without, and three sizes. The entries for one sample name
 * lead to the same model, so they are several views of one value.
 */
const inOtherSizes = (component: ControlComponent, sample: Kind): Display[] =>
  ['xl', 'l', 's'].map((size) => ({ component, sample, inputs: { size } }));

/**
 * The hint goes in as an input named options, not through the options of the model, so the same
 * sample can also be shown without it.
 */
const withHint = { options: { hintPosition: 'top', hint: 'Подсказка' } };

/** What the page of each family of samples shows. */
export const controlDisplays: Readonly<Partial<Record<string, Display[]>>> = {
  [Kind.Text]: [
    ...show(TextControl, [Kind.Text, Kind.TextRequired], withHint),
    ...show(TextControl, [Kind.TextReadonly, Kind.TextTypePassword]),
    ...inOtherSizes(TextControl, Kind.Text),
  ],
  [Kind.TextArea]: [
    ...show(TextareaControl, [Kind.TextArea], withHint),
    ...show(TextareaControl, [Kind.TextArea], { showSymbolsCount: true }),
  ],
  [Kind.Amount]: show(AmountControl, [Kind.Amount, Kind.AmountReadonly]),
  [Kind.AmountProgress]: show(AmountProgressControl, [Kind.AmountProgress]),
  [Kind.Checkbox]: show(CheckboxControl, [
    Kind.Checkbox,
    Kind.CheckboxDefault,
    Kind.CheckboxCheckedDisabled,
    Kind.CheckboxDisabled,
  ]),
  [Kind.Date]: show(DatePickerControl, [Kind.Date]),
  [Kind.DateRange]: show(DateRangePickerControl, [Kind.DateRange]),
  [Kind.SwitchToggle]: show(SwitchToggleControl, [
    Kind.SwitchToggle,
    Kind.SwitchToggleDisabled,
    Kind.SwitchToggleCheckedDisabled,
    Kind.SwitchToggleDouble,
    Kind.SwitchToggleReverse,
  ]),
  [Kind.Select]: show(SelectControl, [
    Kind.Select,
    Kind.SelectEmpty,
    Kind.SelectWithDescr,
    Kind.SelectPlaceholderReadonly,
    Kind.SelectReadonly,
  ]),
  [Kind.SelectMulti]: show(SelectControl, [Kind.SelectMulti, Kind.SelectMultiReadonly]),
  [Kind.SelectButton]: show(SelectButtonControl, [Kind.SelectButton]),
  [Kind.SelectProduct]: show(SelectProductControl, [
    Kind.SelectProduct,
    Kind.SelectProductEmpty,
    Kind.SelectProductSelectedReadonly,
    Kind.SelectProductReadonly,
  ]),
  [Kind.AutocompleteInput]: show(StringAutocompleteInputControl, [
    Kind.AutocompleteInput,
    Kind.AutocompleteInputReadonly,
    Kind.AutocompleteTextarea,
  ]),
  [Kind.Files]: show(FileUploaderControl, [Kind.Files, Kind.FilesRequired, Kind.FilesReadonly]),
  [Kind.Radio]: show(RadioButtonControl, [
    Kind.Radio,
    Kind.RadioDisabled,
    Kind.RadioRow,
    Kind.RadioDisabledRow,
  ]),
  [Kind.Search]: [
    ...show(SearchControl, [Kind.Search]),
    ...inOtherSizes(SearchControl, Kind.Search),
  ],
};
