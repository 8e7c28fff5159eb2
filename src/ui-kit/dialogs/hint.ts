import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { stopEvent } from '@bank/core/utils/events';
import { SvgComponent } from '../icon/svg';
import { HintModalComponent } from './hint-modal';

/** A help icon beside a label or value; a tap opens its text. Without a text it takes no space. */
@Component({
  selector: 'tv-hint',
  imports: [SvgComponent],
  template: `
    @if (hint()) {
      <button
        type="button"
        class="hint__button"
        aria-label="Подсказка"
        (click)="toggleShowHint($event)"
      >
        <tv-svg class="hint__icon" iconPath="sprite.svg#help" without-hover />
      </button>
    }
  `,
  styleUrl: './hint.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HintComponent {
  readonly hint = input<string | null>();
  private readonly _modals = inject(ModalService);

  /** The tap stays here, so that a row or label around the icon does not answer to it. */
  toggleShowHint(event: Event): void {
    stopEvent(event);
    const container = this._modals.showModal(HintModalComponent, { isHint: true });
    container?.InnerComponent?.instance.initialize(this.hint());
    void container?.open({ heightModal: 'hint' });
  }
}
