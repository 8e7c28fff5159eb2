/** Defaults that every money amount starts with, unless its own options say otherwise. */
export interface AmountControlSettings {
  placeholder?: string;
  showAmountOverlimit?: boolean;
  showIconOverlimit?: boolean;
  maxValueWithLimit?: boolean;
  showFastButton?: boolean;
  autoFractionZero?: boolean;
}

/** The settings file's `formControls`. */
export interface FormControlSettings {
  forbiddenExtensions?: string[];
  /** In megabytes. */
  maxFileSize?: number;
  passwordShowControlOptionsDefault?: number;
  defaultAmountPlaceholder?: string;
  selectProductPlaceholder?: string;
  amountOptions?: AmountControlSettings;
}

export class AmountControlOptions {
  private _settings: AmountControlSettings = {};

  get DefaultAmountPlaceholder(): string {
    return this._settings.placeholder ?? '0,00';
  }
  get showAmountOverlimit(): boolean {
    return this._settings.showAmountOverlimit ?? true;
  }
  get showIconOverlimit(): boolean {
    return this._settings.showIconOverlimit ?? false;
  }
  get maxValueWithLimit(): boolean {
    return this._settings.maxValueWithLimit ?? false;
  }
  get showFastButton(): boolean {
    return this._settings.showFastButton ?? false;
  }
  get autoFractionZero(): boolean {
    return this._settings.autoFractionZero ?? true;
  }

  setOptions(settings: AmountControlSettings | undefined): void {
    this._settings = { ...this._settings, ...settings };
  }
}

/** What form controls do unless a form says otherwise; the settings file may change it at start-up. */
export class FormControlOptions {
  static readonly Instance = new FormControlOptions();

  readonly amountOptions = new AmountControlOptions();
  private _settings: Omit<FormControlSettings, 'amountOptions'> = {};

  static setOptions(settings: FormControlSettings | undefined): void {
    const { amountOptions, ...own } = settings ?? {};
    this.Instance._settings = { ...this.Instance._settings, ...own };
    this.Instance.amountOptions.setOptions(amountOptions);
  }

  get ForbiddenExtensions(): string[] | undefined {
    return this._settings.forbiddenExtensions;
  }
  /** In bytes. */
  get MaxFileSize(): number | undefined {
    const { maxFileSize } = this._settings;
    return maxFileSize === undefined ? undefined : maxFileSize * 1024 * 1024;
  }
  /** How secret fields reveal their text: 1 by a tap, 2 while the button is held. */
  get PasswordShowControlOptionsDefault(): number {
    return this._settings.passwordShowControlOptionsDefault ?? 1;
  }
  get DefaultAmountPlaceholder(): string {
    return this._settings.defaultAmountPlaceholder ?? '0,00';
  }
  get SelectProductPlaceholder(): string {
    return this._settings.selectProductPlaceholder || 'Выберите продукт';
  }
}

/** Start-up switches the quick amounts on here, before any form exists. */
export const AmountControlDefaults = {
  ShowAmountOverlimit: true,
  ShowIconOverlimit: false,
  maxValueWithLimit: false,
  ShowFastButton: false,
};
