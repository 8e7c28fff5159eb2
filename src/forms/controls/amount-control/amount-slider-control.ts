import { Component, computed, signal, ViewEncapsulation } from '@angular/core';
import { CreditCreateSliderControlModel } from '../../model/credit-create-slider-control-model';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';
import { AmountBox } from './amount-box';
import { AmountControlBase } from './amount-control-base';
import { AmountField } from './amount-field.directive';
import { amountSign } from './amount-sign';
import { CurrentMonthValue } from './current-month-value.directive';

/** A sum or a term to type or to drag. The form hears of it when the field is left or the thumb let go. */
@Component({
  selector: 'amount-slider-control',
  imports: [AmountBox, AmountField, ControlField, ControlFrame, CurrentMonthValue],
  templateUrl: './amount-slider-control.html',
  styleUrl: './amount-slider-control.scss',
  encapsulation: ViewEncapsulation.None,
  // On some phones a tap on the form's button takes no focus from the field.
  host: { '(document:pointerdown)': 'commitOnTapElsewhere($event)' },
})
export class AmountSliderControl extends AmountControlBase<CreditCreateSliderControlModel> {
  protected readonly amountSign = amountSign;
  protected readonly hasSlider = computed(() => {
    const model = this.model();
    return !!model?.ShowSlider && !model.isLocked;
  });
  private readonly _dragged = signal<number | null>(null);
  /** What the thumb says. */
  protected readonly position = computed(() => this._dragged() ?? this.model()?.CurrentValue ?? 0);
  /**
   * A browser counts the steps from the track's beginning, so that begins and ends at a round number.
   * The last steps at both ends stand for the bounds themselves.
   */
  protected readonly track = computed(() => {
    const { minValue = 0, maxValue = 0, SliderStep } = this.model() ?? {};
    const step = SliderStep || 1;
    const first = Math.floor(minValue / step) * step;
    const last = Math.ceil(maxValue / step) * step;
    const position = this.position();
    const thumb = position <= minValue ? first : position >= maxValue ? last : position;
    return { step, first, last, thumb, share: (thumb - first) / (last - first) };
  });

  protected written(bound: number | undefined): string {
    return bound?.toLocaleString('ru-RU') ?? '';
  }

  protected inputSliderValue(slider: HTMLInputElement): void {
    const { minValue = 0, maxValue = 0 } = this.model() ?? {};
    const value = Math.min(Math.max(Number(slider.value), minValue), maxValue);
    this._dragged.set(value);
    this.model()?.setInputValue(`${value}`);
  }

  protected changeSliderValue(): void {
    this.model()?.commitDraft();
    this._dragged.set(null);
  }

  protected override onblur(): void {
    const model = this.model();
    if (model && !model.isLocked) {
      // Also a field that was left as it came is brought within its bounds.
      model.setInputValue(model.getInputValue());
      model.commitDraft();
    }
    super.onblur();
  }

  protected commitOnTapElsewhere({ target }: Event): void {
    if (this.Focused() && target !== document.activeElement) this.model()?.commitDraft();
  }
}
