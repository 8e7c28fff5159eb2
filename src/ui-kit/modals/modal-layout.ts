import {
  afterRenderEffect,
  Component,
  ElementRef,
  input,
  linkedSignal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { CrossComponent } from '../icon/cross';
import { ModalFrame } from './modal-frame';
import { SheetDragDirective } from './sheet-drag.directive';

/**
 * The frame of a modal: the dimmed page, and over it a panel with a cross and the projected content.
 * What is marked `modal-footer` stands below the content and does not scroll.
 */
@Component({
  selector: 'modal-layout',
  imports: [CrossComponent, SheetDragDirective],
  template: `
    @if (phase() !== 'closed') {
      <div
        #frame
        class="modalContainer"
        [class.is-opening]="phase() === 'opening'"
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
          [class]="'modal ' + frameClass()"
          [attr.inert]="phase() === 'closing' ? '' : null"
          role="dialog"
          aria-modal="true"
          tabindex="-1"
        >
          <div
            class="modal__header-container"
            [class.is-scrolled]="isScrolled()"
            [sheetDrag]="panel"
            (dragged)="close(null)"
          >
            <button
              type="button"
              class="modal__close"
              [attr.aria-label]="closeName() ?? 'Закрыть'"
              (click)="close($event)"
            >
              <svg
                tv-cross
                [class]="closeButtonInside() ? 'modal__close-inner-icon' : 'modal__close-icon'"
              ></svg>
            </button>
          </div>
          <div
            #body
            class="modal__container"
            [attr.tabindex]="isText() ? 0 : null"
            (scroll)="isScrolled.set(body.scrollTop > 8)"
          >
            <ng-content />
          </div>
          <ng-content select="[modal-footer]" />
        </section>
      </div>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ModalLayoutComponent extends ModalFrame {
  /** Accepted for its callers' sake: the cross is always there. */
  readonly hideClose = input(false);
  /** The content begins at the frame's very top, under the cross. */
  readonly closeButtonInside = input(false);
  readonly closeName = input<string>();
  /** Further classes of the panel. */
  readonly frameClass = input('');
  /** The content is a text without controls: the keyboard needs a stop in it to scroll. */
  readonly isText = input(false);

  /** The content has run under the header, which then gets a ground of its own. */
  protected readonly isScrolled = linkedSignal({ source: this.frame, computation: () => false });
  private readonly _body = viewChild<ElementRef<HTMLElement>>('body');

  constructor() {
    super();
    // Other content begins at its top, also when the former was read to its end. Only once it is
    // drawn: where nothing moves, a closing frame is not, and the browser keeps its place.
    afterRenderEffect(() => {
      const body = this._body()?.nativeElement;
      if (body && this.phase() === 'opening') body.scrollTop = 0;
    });
  }
}
