import { Component, input, ViewEncapsulation } from '@angular/core';
import { ModalFrame } from './modal-frame';

/** The frame of a modal: the dimmed page, and over it a panel with a cross and the projected content. */
@Component({
  selector: 'modal-layout',
  template: `
    @if (phase() !== 'closed') {
      <div
        #frame
        class="modalContainer"
        [class.is-closing]="phase() === 'closing'"
        [attr.inert]="isCovered() ? '' : null"
      >
        <button
          type="button"
          class="modalOverlay"
          tabindex="-1"
          aria-hidden="true"
          (mousedown)="$event.preventDefault()"
          (click)="close(null, true)"
        ></button>
        <section
          #panel
          class="modal"
          [class]="frameClass()"
          role="dialog"
          aria-modal="true"
          tabindex="-1"
        >
          <div class="modal__header-container">
            <button type="button" class="modal__close" aria-label="Закрыть" (click)="close($event)">
              ×
            </button>
          </div>
          <div class="modal__container"><ng-content /></div>
          <ng-content select="[modal-footer]" />
        </section>
      </div>
    }
  `,
  styleUrl: './modal-layout.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ModalLayoutComponent extends ModalFrame {
  /** Accepted for its callers' sake: the cross is always there. */
  readonly hideClose = input(false);
  readonly closeButtonInside = input(false);
  /** Further classes of the panel. */
  readonly frameClass = input('');
}
