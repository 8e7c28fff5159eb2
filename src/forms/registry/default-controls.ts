import { DadataAddressFormControl } from '../controls/address-control/address-control';
import { AmountControl } from '../controls/amount-control/amount-control';
import { AmountSliderControl } from '../controls/amount-control/amount-slider-control';
import { StringAutocompleteInputControl } from '../controls/autocomplete/string-autocomplete-input-control';
import { CheckboxControl } from '../controls/checkbox-control/checkbox-control';
import { FileUploaderControl } from '../controls/file-uploader/file-uploader-control';
import { RadioButtonControl } from '../controls/radio-button-control/radio-button-control';
import { RadioButtonControlSmall } from '../controls/radio-button-control/radio-button-control-small';
import { SwitchToggleControl } from '../controls/switch-toggle-control/switch-toggle-control';
import { TextControl } from '../controls/text-control/text-control';
import { TextareaControl } from '../controls/textarea-control/textarea-control';
import { ControlType, ExtraControlType } from '../model/control-type';
import { DatePickerControl } from '../pickers/date/date-picker/date-picker-control';
import { DateRangePickerControl } from '../pickers/date/date-range/date-range-picker-control';
import { SelectProductControl } from '../pickers/select/product/select-product-control';
import { SelectControl } from '../pickers/select/simple/select-control';

/** The component of every type name. They come with `generic-control`, so a form is drawn whole at once. */
export const defaultControls = {
  [ControlType.Text]: TextControl,
  [ControlType.Number]: TextControl,
  [ExtraControlType.Phone]: TextControl,
  [ControlType.TextArea]: TextareaControl,
  [ControlType.Amount]: AmountControl,
  [ExtraControlType.AmountSlider]: AmountSliderControl,
  [ControlType.Select]: SelectControl,
  [ControlType.SelectProduct]: SelectProductControl,
  [ExtraControlType.SelectBank]: SelectProductControl,
  [ControlType.UploadFiles]: FileUploaderControl,
  [ControlType.StringAutocompleteInput]: StringAutocompleteInputControl,
  [ExtraControlType.DadataAddress]: DadataAddressFormControl,
  [ControlType.Checkbox]: CheckboxControl,
  [ControlType.Date]: DatePickerControl,
  [ControlType.DateRange]: DateRangePickerControl,
  [ControlType.Toggle]: SwitchToggleControl,
  [ControlType.RadioButton]: RadioButtonControl,
  [ExtraControlType.RadioButtonSmall]: RadioButtonControlSmall,
};
