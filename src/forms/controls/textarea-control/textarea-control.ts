import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TvTextAutoSizeDynamicDirective } from '@bank/ui-kit/directives/text-auto-size-dynamic.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { TvMaskNew } from '@bank/ui-kit/masks/tv-mask-new.directive';
import { TextAreaControlModel } from '../../model/text-area-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';

/** A text of several lines. The field grows with it; a text that is too long is told of, never cut. */
@Component({
  selector: 'textarea-control',
  imports: [
    ControlField,
    ControlFrame,
    ReactiveFormsModule,
    SvgComponent,
    TvMaskNew,
    TvTextAutoSizeDynamicDirective,
  ],
  templateUrl: './textarea-control.html',
  styleUrl: './textarea-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TextareaControl extends FormControlComponentBase<TextAreaControlModel> {
  readonly showSymbolsCount = input(true, { transform: booleanAttribute });
  readonly showClearIcon = input(false, { transform: booleanAttribute });

  /** The model may do without the count as well. */
  protected readonly hasCount = computed(
    () => this.showSymbolsCount() && this.model()?.ShowSymbolsCount !== false,
  );
  protected readonly symbolsCount = computed(() => this.model()?.CurrentValue?.length ?? 0);
  protected readonly cleanText = (text: string): string => this.model()?.cleanText(text) ?? text;

  protected override onSetModel(model: TextAreaControlModel): void {
    // The client hears of a limit while typing, not afterwards.
    this.listen(model.ValueChanges, (text) => {
      if (text && (model.MaxLength || model.RegexpReplaceMask)) model.Control.markAsTouched();
    });
  }

  /** Where there are no lines, the Enter key must not put a blank into the middle of a word. */
  protected refuseLineBreak(event: InputEvent): void {
    if (event.inputType === 'insertLineBreak' && this.model()?.isOneLine) event.preventDefault();
  }

  clear(): void {
    const model = this.model();
    if (!model?.isLocked) model?.resetValue();
  }
}
