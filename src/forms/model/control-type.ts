/** The type names of controls: what `generic-control` draws a model by. */
export enum ControlType {
  Mock = 'Mock',
  Text = 'Text',
  Select = 'Select',
  Checkbox = 'Checkbox',
  Date = 'Date',
  DateMonth = 'DateMonth',
  SelectProduct = 'SelectProduct',
  Amount = 'Amount',
  Number = 'Number',
  UploadFiles = 'UploadFiles',
  StringAutocompleteInput = 'StringAutocompleteInput',
  DateRange = 'DateRange',
  RangeSlider = 'RangeSlider',
  AmountSelectCurrency = 'AmountSelectCurrency',
  RadioButton = 'RadioButton',
  /** Stays in the form and is not drawn. */
  Hidden = 'Hidden',
  Toggle = 'Toggle',
  TextArea = 'TextArea',
  PinCode = 'PinCode',
  UploadFilesIdentity = 'UploadFilesIdentity',
  AlertInfo = 'AlertInfo',
  SelectButton = 'SelectButton',
  PhotoUploader = 'PhotoUploader',
  FileDownloader = 'FileDownloader',
  Multiselect = 'Multiselect',
}

/** Further type names. */
export const ExtraControlType = {
  AmountSlider: 'AmountSlider',
  RadioButtonSmall: 'RadioButtonSmall',
  DadataAddress: 'DadataAddress',
  SelectBank: 'SelectBank',
  Phone: 'Phone',
} as const;

export enum InputType {
  text = 'text',
  tel = 'tel',
  number = 'number',
  password = 'password',
}

/** How a secret field reveals its text. */
export enum PasswordShowMode {
  /** Each press on the eye shows or hides it. */
  OnClick = 1,
  /** Shown only while the eye is held down. */
  OnMouseDown = 2,
}

export enum CalendarView {
  Days = 0,
  Months = 1,
  Years = 2,
}

/** How the server wants a field of a described form shown. */
export enum FieldDisplayType {
  INVISIBLE = 'INVISIBLE',
  READ_ONLY = 'READ_ONLY',
  INPUT = 'INPUT',
  MANDATORY = 'MANDATORY',
}

/** What kind of data a field of a described form holds. */
export enum FieldDataType {
  BOOLEAN = 'BOOLEAN',
  STRING = 'STRING',
  DATETIME = 'DATETIME',
  DATE = 'DATE',
  TIME = 'TIME',
  INTEGER = 'INTEGER',
  LONG = 'LONG',
  DECIMAL = 'DECIMAL',
  MONEY = 'MONEY',
  GIS_GMP = 'gis_gmp',
}
