import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { SafeHtml } from '@angular/platform-browser';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '../icon/svg';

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
  imports: [SvgComponent],
  template: `
    @for (row of rows(); track $index) {
      <button type="button" class="actions-button-modal" (click)="closeModal(row.item)">
        <span
          [class]="
            'actions-button-modal__icon actions-button-modal__icon_' + (row.item.CssClass ?? '')
          "
        >
          <tv-svg
            class="actions-button-modal__icon-svg"
            [iconPath]="'sprite.svg#' + row.item.Icon"
            without-hover
          />
        </span>
        <span class="actions-button-modal__title-box">
          <span class="actions-button-modal__title">{{ row.item.Title }}</span>
          @if (row.additional) {
            <span class="actions-button-modal__additional" [innerHTML]="row.additional"></span>
          }
        </span>
      </button>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ActionsModalComponent extends ModalComponentBase {
  private readonly _actions = signal<readonly ActionItem[]>([]);
  private readonly _cleaner = inject(MarkupCleaner);
  protected readonly rows = computed(() =>
    this._actions().map((item): { item: ActionItem; additional: SafeHtml | null } => ({
      item,
      additional: item.InnerHtmlAdditionalBlock
        ? this._cleaner.trusted(item.InnerHtmlAdditionalBlock)
        : null,
    })),
  );

  override initialize(actions: readonly ActionItem[]): void {
    this._actions.set(actions);
  }

  closeModal(item: ActionItem): void {
    this.submit.next(item.Action);
  }
}
