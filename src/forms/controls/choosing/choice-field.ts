import { Component, computed, inject, input, output, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ControlSize } from '../../registry/control-component-base';
import { ControlFrame } from '../control-frame/control-frame';

/**
 * The closed face of a field whose list opens in a sheet. It takes its name and its error from the
 * frame around it.
 */
@Component({
  selector: 'choice-field',
  imports: [SvgComponent],
  template: `
    <ng-content />
    @if (arrow(); as icon) {
      <tv-svg
        class="choice-field__arrow text-control-paint__arrow"
        [iconPath]="'sprite.svg#' + icon"
        without-hover
      />
    }
  `,
  styleUrl: './choice-field.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'choice-field text-control-paint',
    role: 'combobox',
    'aria-haspopup': 'dialog',
    '[class]': '"text-control-paint_size-" + size()',
    '[class.readonly]': 'locked()',
    '[attr.readonly]': 'locked() ? "" : null',
    '[attr.tabindex]': 'locked() ? null : 0',
    '[attr.id]': 'model()?.elementId',
    '[attr.aria-label]': 'model()?.Label || placeholder() || null',
    '[attr.aria-expanded]': 'expanded()',
    '[attr.aria-disabled]': 'locked() || null',
    '[attr.aria-invalid]': 'model()?.showErrorMessage || null',
    '[attr.aria-required]': 'model()?.IsRequired || null',
    '[attr.aria-describedby]': 'model() ? model()?.elementId + "-message" : null',
    '(click)': 'locked() || activate.emit()',
    '(keydown)': 'keyboardInput($event)',
  },
})
export class ChoiceField {
  readonly size = input<ControlSize>('m');
  readonly locked = input(false);
  readonly expanded = input(false);
  /** Names a field without a label. */
  readonly placeholder = input('');
  /** The icon at the right end; none when empty. */
  readonly arrow = input('arrow_down');
  /** The client asks for the list. */
  readonly activate = output();

  private readonly _frame = inject(ControlFrame, { optional: true });
  protected readonly model = computed(() => this._frame?.model());

  protected keyboardInput(event: KeyboardEvent): void {
    const isOwn = event.target === event.currentTarget;
    if (!isOwn || this.locked() || !['ArrowDown', ' ', 'Enter'].includes(event.key)) return;
    event.preventDefault();
    if (!event.repeat) this.activate.emit();
  }
}
