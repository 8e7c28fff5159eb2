import {
  booleanAttribute,
  Component,
  ElementRef,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SetFocusDirective } from '@bank/ui-kit/directives/set-focus.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { TextControlModel } from '../../model/text-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';

/** The search field. Every key reaches the model at once: screens that ask the bank wait by themselves. */
@Component({
  selector: 'search-control',
  imports: [ControlField, ControlFrame, ReactiveFormsModule, SetFocusDirective, SvgComponent],
  templateUrl: './search-control.html',
  styleUrl: './search-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SearchControl extends FormControlComponentBase<TextControlModel> {
  /** A button beside the field; it and the Enter key ask for the search. */
  readonly searchBtn = input(false, { transform: booleanAttribute });
  /** The drawing of the button that empties the field. */
  readonly clearIcon = input('sprite.svg#x-reset-value');
  readonly toSearch = output<void>();
  /** Comes while the model still holds the text. */
  readonly onClearBtn = output<void>();

  protected readonly wantsFocus = signal<boolean | undefined>(undefined);
  private readonly _input = viewChild<ElementRef<HTMLInputElement>>('input');

  /** Gives the field the focus, as soon as it is to be seen, or takes it away. */
  setFocus(focus: boolean): void {
    this.wantsFocus.set(focus || undefined);
    if (!focus) this._input()?.nativeElement.blur();
  }

  clear(): void {
    this.onClearBtn.emit();
    this.choose('');
  }

  search(): void {
    if (!this.searchBtn() || this.model()?.isLocked) return;
    this.toSearch.emit();
    this.setFocus(false);
  }

  protected override onfocus(): void {
    super.onfocus();
    this.wantsFocus.set(undefined);
  }

  /** Screens hear the Enter key as the end of the input; the field keeps the focus. */
  protected endInput(): void {
    const model = this.model();
    model?.OnBlur.next(model.getValue());
  }

  /** The cross goes with the text, so the focus moves on to the field. */
  protected clearAndStay(): void {
    this.clear();
    this._input()?.nativeElement.focus();
  }
}
