import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { AmountControlModel, AmountControlModelOptions } from './amount-control-model';
import { ChangeOptions } from './control-model-options';
import { ExtraControlType } from './control-type';

export interface SliderControlModelOptions extends AmountControlModelOptions {
  showSlider?: boolean;
  /** Taken together with `showSlider`. */
  sliderStep?: number;
}

/**
 * A sum or a term (`currency: 'month'`) between two bounds. What is being typed or dragged is a
 * draft; `setValue` brings it within the bounds and gives it to the form, as a number.
 */
export class CreditCreateSliderControlModel extends AmountControlModel {
  declare ControlOptions: SliderControlModelOptions;
  @tracked accessor ShowSlider = false;
  @tracked accessor SliderStep = 1;
  @tracked private accessor _draft: string | undefined;

  constructor(
    name: string,
    value: number | string | null | undefined,
    options: SliderControlModelOptions,
  ) {
    super(name, value, options);
    this.Type = ExtraControlType.AmountSlider;
    this.FractionSize = 0;
    this.ShowFastButton = false;
    this.start(value as number, options);
  }

  /** Also while the bounds leave nothing to choose. */
  get isReadonly(): boolean {
    return this.Readonly || (this.minValue ?? 0) === (this.maxValue ?? 0);
  }

  override get isLocked(): boolean {
    return super.isLocked || this.isReadonly;
  }

  override setOptions(options?: SliderControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    this.ShowSlider = options?.showSlider ?? this.ShowSlider;
    if (options?.showSlider) this.SliderStep = options.sliderStep ?? this.SliderStep;
  }

  override getInputValue(): string {
    return this._draft ?? this._textOf(this.CurrentValue);
  }

  override setInputValue(text: string): void {
    const isAbove = this.valueToNumber(text) > (this.maxValue ?? Infinity);
    this._draft = this._textOf(isAbove ? this.maxValue : text);
  }

  /** Gives the form what has been typed or dragged since the last value. */
  commitDraft(): void {
    if (isNil(this._draft)) return;
    this.Control.markAsDirty();
    this.setValue(this._draft);
  }

  override setValue(value: number | string | null | undefined, emit = true, touch = true): void {
    this._draft = undefined;
    super.setValue(value as number, emit, touch);
  }

  protected override onChangeValue(value: number): void {
    this._draft = undefined;
    super.onChangeValue(value);
  }

  protected override viewFormat(value: number | string | null | undefined): number | null {
    if (isNil(value)) return null;
    const number = this.valueToNumber(String(super.viewFormat(value)));
    return Math.min(Math.max(number, this.minValue ?? 0), this.maxValue ?? Infinity);
  }

  private _textOf(value: number | string | undefined): string {
    return this.valueSeparate(this.valueToString(String(value ?? '')));
  }
}
