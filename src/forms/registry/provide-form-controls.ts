/*
 * Ties the names of control types to functions that import the matching component on demand, and
 * hands these pairs to the form control factory when the application starts. What is handed over
 * is the function, not a component, so nothing here starts an import itself. A type missing from
 * the table is not registered here, so a new control type needs an entry in it.
 */
import { inject, provideAppInitializer, EnvironmentProviders } from '@angular/core';
import { ControlType, ExtraControlType } from '../model/control-type';
import { ControlComponent, FormControlFactoryService } from './form-control-factory.service';

/**
 * One function stands for text, number and phone entries, so these three types resolve to the same
 * class and a change to that class reaches them all.
 */
const text = () => import('../controls/text-control/text-control').then((file) => file.TextControl);
/**
 * Serves both the product and the bank select, which therefore get the same component.
 */
const product = () =>
  import('../pickers/select/product/select-product-control').then(
    (file) => file.SelectProductControl,
  );

/** Each control's code is loaded with the first form that shows one. */
const controls: Record<string, () => Promise<ControlComponent>> = {
  [ControlType.Text]: text,
  [ControlType.Number]: text,
  [ExtraControlType.Phone]: text,
  [ControlType.TextArea]: () =>
    import('../controls/textarea-control/textarea-control').then((file) => file.TextareaControl),
  [ControlType.Amount]: () =>
    import('../controls/amount-control/amount-control').then((file) => file.AmountControl),
  [ExtraControlType.AmountSlider]: () =>
    import('../controls/amount-control/amount-slider-control').then(
      (file) => file.AmountSliderControl,
    ),
  [ControlType.Select]: () =>
    import('../pickers/select/simple/select-control').then((file) => file.SelectControl),
  [ControlType.SelectProduct]: product,
  [ExtraControlType.SelectBank]: product,
  [ControlType.UploadFiles]: () =>
    import('../controls/file-uploader/file-uploader-control').then(
      (file) => file.FileUploaderControl,
    ),
  [ControlType.StringAutocompleteInput]: () =>
    import('../controls/autocomplete/string-autocomplete-input-control').then(
      (file) => file.StringAutocompleteInputControl,
    ),
  [ExtraControlType.DadataAddress]: () =>
    import('../controls/address-control/address-control').then(
      (file) => file.DadataAddressFormControl,
    ),
  [ControlType.Checkbox]: () =>
    import('../controls/checkbox-control/checkbox-control').then((file) => file.CheckboxControl),
  [ControlType.Date]: () =>
    import('../pickers/date/date-picker/date-picker-control').then(
      (file) => file.DatePickerControl,
    ),
  [ControlType.DateRange]: () =>
    import('../pickers/date/date-range/date-range-picker-control').then(
      (file) => file.DateRangePickerControl,
    ),
  [ControlType.Toggle]: () =>
    import('../controls/switch-toggle-control/switch-toggle-control').then(
      (file) => file.SwitchToggleControl,
    ),
  [ControlType.RadioButton]: () =>
    import('../controls/radio-button-control/radio-button-control').then(
      (file) => file.RadioButtonControl,
    ),
  [ExtraControlType.RadioButtonSmall]: () =>
    import('../controls/radio-button-control/radio-button-control-small').then(
      (file) => file.RadioButtonControlSmall,
    ),
};

/** Lets `generic-control` draw every type name of the application. */
export function provideFormControls(): EnvironmentProviders {
  // The call to inject needs an injection context, which Angular provides while the initializer
  // runs synchronously. The callback returns no promise, so start-up does not wait for anything
  // here.
  return provideAppInitializer(() => {
    const factory = inject(FormControlFactoryService);
    // Both enums fill one object, so their values must not collide: of two equal keys only the
    // later entry would reach the factory.
    for (const [type, load] of Object.entries(controls)) factory.registerLazyControl(type, load);
  });
}
