/*
 * Draws a state screen from its inputs: the kind picks an icon and the colour behind it, the
 * heading comes next, and the parent's own content follows. The component decides nothing about
 * what happens afterwards; a press on the button is only passed on to the parent.
 */
import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';

/**
 * The keys are the values that `kind` accepts, so an entry added here widens that input by itself.
 * For `error` the icon path becomes `sprite.svg#x_medium` on a background of `var(--error)`.
 */
const pictures = {
  success: { icon: 'check-boxing', colour: 'var(--success)' },
  error: { icon: 'x_medium', colour: 'var(--error)' },
  process: { icon: 'operation-wait', colour: 'var(--accent)' },
};

/** The one thing that a page has to say: a picture, a title, whatever is put into it, and a button below. */
@Component({
  selector: 'self-employed-state',
  imports: [OperationSuccessCss, SvgComponent, UiButtonComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content operation-success__content_centered">
        <div class="operation-success__icon" [style.background-color]="picture().colour">
          <tv-svg
            class="operation-success__svg-icon"
            [iconPath]="'sprite.svg#' + picture().icon"
            without-hover
          />
        </div>
        <h1 class="operation-success__title">{{ heading() }}</h1>
        <ng-content />
      </div>
      @if (button(); as title) {
        <tv-ui-button class="self-employed-state__button" (onClick)="goOn.emit()">{{
          title
        }}</tv-ui-button>
      }
    </div>
  `,
  styleUrl: './state-frame.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedStateComponent {
  readonly kind = input.required<keyof typeof pictures>();
  readonly heading = input.required<string>();
  /** Without a title there is no button. */
  readonly button = input<string>();
  /**
   * Emitted only by the button, so a parent that gives no title, or an empty one, never receives
   * it.
   */
  readonly goOn = output();

  protected readonly picture = computed(() => pictures[this.kind()]);
}
