import { signal, untracked } from '@angular/core';
import { FormControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { map, Observable, Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { ChangeOptions, ControlModelOptions, HintPosition } from './control-model-options';
import { controlChanged, observed } from './observed-control';

/**
 * One input of a form. Its reactive `Control` holds what the input shows (the view form of the
 * value), `CurrentValue` what the rest of the application uses (the model form); `viewFormat` and
 * `modelFormat` turn one into the other.
 */
// Lists of controls hold values of every kind.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class ControlModel<Value = any> {
  @tracked accessor Placeholder = '';
  @tracked accessor Label = '';
  @tracked accessor ShowLabel = true;
  @tracked accessor ShowMessage = true;
  @tracked accessor ErrorMessage = '';
  @tracked accessor Hint = '';
  /** A plain text under the field, beside the hint. */
  @tracked accessor BottomHint: string | undefined;
  @tracked accessor Detail = '';
  @tracked accessor HintPosition: HintPosition = 'top';
  @tracked accessor HintContentPosition = '';
  @tracked accessor Readonly = false;
  @tracked accessor Disabled = false;
  @tracked accessor Autofocus = false;
  @tracked accessor ShowValidationIcon = true;
  /** Follows `setEnableState`. */
  @tracked accessor Enabled = true;
  @tracked accessor ValidationReadonly = false;
  /** A hidden control stays in the form and keeps validating. */
  @tracked accessor Visible = true;
  @tracked accessor Type: string;
  @tracked accessor RegexpReplaceMask: RegExp | undefined;
  @tracked accessor BemModifier: string | undefined;
  @tracked accessor IsRequired: boolean | undefined;
  @tracked accessor Caption: string | undefined;
  @tracked accessor AutoSetMinMax: boolean | undefined;
  @tracked accessor Currency: string | undefined;
  @tracked accessor CssClass: string | undefined;
  @tracked accessor InputType: string | undefined;
  @tracked accessor HideRequiredStar: boolean | undefined;

  /** All options applied so far; `updateOptions()` applies them again. A subclass declares its own kind. */
  ControlOptions: ControlModelOptions;
  /** The control's input has gained the focus. */
  readonly Focus = new Subject<void>();
  /** The control's input has lost the focus; carries the value. */
  readonly OnBlur = new Subject<Value | undefined>();
  // What an input shows differs from model to model.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  readonly Control = new FormControl<any>(null);
  /** Every announced change, in model form. */
  readonly ValueChanges: Observable<Value>;

  private static _count = 0;
  private readonly _elementId = `field-${++ControlModel._count}`;
  private readonly _value = signal<Value>(null as Value);
  private _validators: ValidatorFn[] = [];
  private _visibleOption: boolean | undefined;

  /**
   * Runs before a subclass has its own fields: one that adds options, validators or formatting
   * ends its constructor with `start(value, options)`.
   */
  constructor(
    readonly Name: string,
    type: string,
    value?: Value | null,
    options?: ControlModelOptions,
  ) {
    this.Type = type;
    this.Control.valueChanges.subscribe(() => {
      this._readControl();
      this.onChangeValue(this.CurrentValue);
    });
    this.ValueChanges = this.Control.valueChanges.pipe(map(() => untracked(this._value)));
    this.ControlOptions = options ?? {};
    this.setOptions(options);
    if (!isNil(value)) this.setValue(value, false, false);
    this.IsRequired = options?.required;
    this.Disabled = !!options?.disabled;
  }

  /** The id of the element that the client types or taps in; label and message refer to it. */
  get elementId(): string {
    return this._elementId;
  }

  get CurrentValue(): Value {
    return this._value();
  }

  get validators(): readonly ValidatorFn[] {
    return this._validators;
  }

  /** The errors of the reactive control, for views. */
  get errors(): ValidationErrors | null {
    return observed(this.Control).errors;
  }

  /** Whether the client has been in the field, for views. */
  get isTouched(): boolean {
    return observed(this.Control).touched;
  }

  /** Whether taps, keys and drops must change nothing. */
  get isLocked(): boolean {
    return this.Readonly || this.Disabled || observed(this.Control).disabled;
  }

  get showErrorMessage(): boolean {
    return this.isTouched && !this.Readonly && !!this.errors;
  }

  getValue(): Value {
    return this.CurrentValue;
  }

  /**
   * Shows a value and keeps its model form. With `emit` false no listener hears of it; the field
   * shows it all the same.
   */
  setValue(value: Value | null | undefined, emit = true, touch = true): void {
    untracked(() => this._write(this.viewFormat(value), emit, touch));
  }

  /** The same for a value that is in view form already. */
  setValueWithoutFormatting(value: unknown, emit = true, touch = true): void {
    untracked(() => this._write(value, emit, touch));
  }

  /** Empties the field, as if the client had never been there. */
  resetValue(): void {
    untracked(() => this.Control.reset());
  }

  /** Replaces the validators and checks the value again, by default without telling anybody. */
  setValidators(
    validators: ValidatorFn | readonly ValidatorFn[],
    change: ChangeOptions = { emitEvent: false },
  ): void {
    this._validators = [validators].flat();
    this.Control.setValidators(this._validators);
    this.Control.updateValueAndValidity(change);
    controlChanged(this.Control);
  }

  /** Adds validators; the value is checked with its next change. */
  addValidators(validators: readonly ValidatorFn[]): void {
    this._validators = [...this._validators, ...validators];
    this.Control.setValidators(this._validators);
  }

  /** Applies an options record; what it doesn't name stays, except `autofocus`. */
  setOptions(options?: ControlModelOptions, change?: ChangeOptions): void {
    if (!options) return;
    this.ControlOptions = options;
    this.HintPosition = options.hintPosition ?? this.HintPosition;
    this.HintContentPosition = options.hintContentPosition ?? this.HintContentPosition;
    this.ShowLabel = options.showLabel ?? this.ShowLabel;
    this.ShowMessage = options.showMessage ?? this.ShowMessage;
    this.Hint = options.hint ?? this.Hint;
    this.Label = options.label ?? this.Label;
    this.Placeholder = options.placeholder ?? this.Placeholder;
    this.Caption = options.caption ?? this.Caption;
    this.AutoSetMinMax = options.autoSetMinMax ?? this.AutoSetMinMax;
    this.HideRequiredStar = options.hideRequiredStar ?? this.HideRequiredStar;
    this.Detail = options.detail ?? this.Detail;
    this.Readonly = options.readonly ?? this.Readonly;
    this.ShowValidationIcon = options.showValidationIcon ?? this.ShowValidationIcon;
    this.IsRequired = options.required ?? this.IsRequired;
    this.ValidationReadonly = options.validationReadonly ?? this.ValidationReadonly;
    this.RegexpReplaceMask = options.regexpReplaceMask || this.RegexpReplaceMask;
    this.BemModifier = options.bemModifier || this.BemModifier;
    this.Currency = options.currency || this.Currency;
    this.CssClass = options.cssClass || this.CssClass;
    this.InputType = options.inputType || this.InputType;
    this.Autofocus = !!options.autofocus;
    // Screens also set `Visible` itself: the same option applied again must not undo that.
    if (options.visible !== undefined && options.visible !== this._visibleOption) {
      this.Visible = this._visibleOption = options.visible;
    }
    if (change && typeof options.disabled === 'boolean') {
      this.setEnableState(!options.disabled, change);
    }
  }

  /** Rebuilds the validators from the options and applies them. */
  updateOptions(options: ControlModelOptions = this.ControlOptions, change?: ChangeOptions): void {
    this.setValidators(this.getValidators(options), change);
    this.setOptions(options, change);
  }

  /** Lays the given keys over the options applied so far. */
  replaceOptions(options: Partial<this['ControlOptions']>, change?: ChangeOptions): void {
    this.updateOptions(Object.assign(this.ControlOptions, options), change);
  }

  setReadonly(readonly: boolean, change?: ChangeOptions): void {
    this.updateOptions(Object.assign(this.ControlOptions, { readonly }), change);
  }

  setEnableState(enabled: boolean, change?: ChangeOptions): void {
    if (enabled) this.Control.enable(change);
    else this.Control.disable(change);
    this.Enabled = enabled;
    if (enabled) this.Disabled = false;
    controlChanged(this.Control);
  }

  /** A text without the characters that the field doesn't take. */
  cleanText(text: string): string {
    const mask = this.RegexpReplaceMask;
    return mask ? text.replace(new RegExp(mask, 'g' + mask.flags.replace('g', '')), '') : text;
  }

  /** Options, validators and first value of a subclass, once it has its fields. */
  protected start(value: Value | null | undefined, options: ControlModelOptions | undefined): void {
    this.setOptions(options);
    this.setValidators(this.getValidators(options));
    if (isNil(value)) this._readControl();
    else this.setValue(value, false, false);
  }

  /** Called with the new value after every announced change. */
  protected onChangeValue(_value: Value): void {}

  /** What the input shows → what the application uses. */
  protected modelFormat(view: unknown): Value {
    return view as Value;
  }

  /** What the application uses → what the input shows. */
  protected viewFormat(value: Value | null | undefined): unknown {
    return value;
  }

  protected getValidators(options?: ControlModelOptions): ValidatorFn[] {
    if (!options) return [];
    return [
      ...(options.required === true ? [Validators.required] : []),
      ...(options.customValidators ?? []),
    ];
  }

  private _write(view: unknown, emit: boolean, touch: boolean): void {
    this.Control.setValue(view, { emitEvent: emit });
    if (!emit) {
      this._readControl();
      controlChanged(this.Control);
    }
    if (touch) this.Control.markAsTouched();
  }

  private _readControl(): void {
    this._value.set(this.modelFormat(this.Control.value));
  }
}

/** The base of models that offer a list to choose from. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export class SelectControlModelBase<Value = any> extends ControlModel<Value> {}
