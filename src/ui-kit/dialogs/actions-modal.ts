import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '../icon/svg';
import { SanitizeHtmlPipe } from '../pipes/sanitize-html.pipe';

/** One action of the list. */
export interface ActionItem {
  Title: string;
  /** A name of the icon table. */
  Icon: string;
  /** Changes the icon's disc, such as "blocked". */
  CssClass?: string;
  /** An additional block under the title; may hold markup. */
  InnerHtmlAdditionalBlock?: string | null;
  /** What `submit` delivers. */
  Action?: unknown;
}

/** A list of actions; a tap delivers the chosen one on `submit`. The caller closes the frame. */
@Component({
  selector: 'actions-modal',
  imports: [SanitizeHtmlPipe, SvgComponent],
  template: `
    @if (title()) {
      <h2 class="modal__title">{{ title() }}</h2>
    }
    @for (action of actions(); track $index) {
      <button type="button" class="actions-button-modal" (click)="closeModal(action)">
        <span
          [class]="
            'actions-button-modal__icon actions-button-modal__icon_' + (action.CssClass ?? '')
          "
        >
          <tv-svg
            class="actions-button-modal__icon-svg"
            [iconPath]="'sprite.svg#' + action.Icon"
            without-hover
          />
        </span>
        <span class="actions-button-modal__title-box">
          <span class="actions-button-modal__title">{{ action.Title }}</span>
          @if (action.InnerHtmlAdditionalBlock; as additional) {
            <span
              class="actions-button-modal__additional"
              [innerHTML]="additional | sanitizeHtml"
            ></span>
          }
        </span>
      </button>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ActionsModalComponent extends ModalComponentBase {
  protected readonly actions = signal<readonly ActionItem[]>([]);
  protected readonly title = signal('');

  /** The title is also what a screen reader calls the list; none where the sheet has its own. */
  override initialize(actions: readonly ActionItem[], title = ''): void {
    this.actions.set(actions);
    this.title.set(title);
  }

  closeModal(item: ActionItem): void {
    this.submit.next(item.Action);
  }
}
