import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { breakLines } from '@bank/core/markup/line-breaks';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';

/** A short help text, shown in the hint container. */
@Component({
  selector: 'hint-modal',
  template: `
    <div class="hint-modal modal__text-beside-close">
      <span class="helpTooltipText" [innerHTML]="markup()"></span>
    </div>
  `,
  styleUrl: './hint-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HintModalComponent extends ModalComponentBase<void> {
  private readonly _hint = signal('');
  private readonly _cleaner = inject(MarkupCleaner);
  protected readonly markup = computed(() => this._cleaner.trusted(breakLines(this._hint())));

  override initialize(hint: string | null | undefined): void {
    this._hint.set(hint ?? '');
  }
}
