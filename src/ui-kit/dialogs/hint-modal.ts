/*
 * Draws one help text as markup with line breaks; its opener hands the text to initialize, and a
 * signal carries it into the template.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { DialogMarkupPipe } from './dialog-markup.pipe';

/** A short help text, shown in the hint container. */
@Component({
  selector: 'hint-modal',
  imports: [DialogMarkupPipe],
  template: `
    <div class="hint-modal modal__text-beside-close">
      <span class="helpTooltipText" [innerHTML]="hint() | dialogMarkup: 'lines'"></span>
    </div>
  `,
  styleUrl: './hint-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HintModalComponent extends ModalComponentBase<void> {
  protected readonly hint = signal('');

  override initialize(hint: string | null | undefined): void {
    // A missing text is shown as an empty one, since the signal holds strings only.
    this.hint.set(hint ?? '');
  }
}
