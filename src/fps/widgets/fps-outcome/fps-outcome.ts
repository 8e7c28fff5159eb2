/*
 * Draws the closing screen of an operation: a coloured icon, a title, projected facts, then
 * projected buttons above the logo. The status input picks an entry from a fixed table, and the
 * template reads icon and colour from it through a computed signal. Content marked `fps-actions`
 * lands in the action block, the rest under the title.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationResultStatus } from '@bank/ui-kit/result/operation-result-status';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { FpsLogoComponent } from '../fps-logo/fps-logo';

/**
 * Shared by two statuses, so both look the same on screen.
 */
const done = { icon: 'check-boxing', colour: 'var(--success)' };
/**
 * Being a Record over the enum, it fails to compile when a new status has no mark here.
 */
const marks: Record<OperationResultStatus, { icon: string; colour: string }> = {
  [OperationResultStatus.Success]: done,
  [OperationResultStatus.SubscribeSuggest]: done,
  [OperationResultStatus.InProcessing]: { icon: 'operation-wait', colour: 'var(--accent)' },
  [OperationResultStatus.Error]: { icon: 'x_small', colour: 'var(--error)' },
};

/** How something in the Faster Payments System has ended: facts as its content, buttons marked `fps-actions`. */
@Component({
  selector: 'fps-outcome',
  imports: [FpsLogoComponent, OperationSuccessCss, SvgComponent],
  template: `
    <div class="operation-success" operation-success-shared-css>
      <div class="operation-success__content">
        <div class="operation-success__icon" [style.background-color]="mark().colour">
          <tv-svg
            without-hover
            class="operation-success__svg-icon"
            [iconPath]="'sprite.svg#' + mark().icon"
          />
        </div>
        <h2 class="operation-success__title" tabindex="-1">{{ title() }}</h2>
        <ng-content />
      </div>
      <div class="operation-success__action-block fps-outcome__actions">
        <div class="operation-success__line"></div>
        <ng-content select="[fps-actions]" />
        <fps-logo />
      </div>
    </div>
  `,
  styleUrl: './fps-outcome.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FpsOutcomeComponent {
  readonly title = input.required<string>();
  readonly status = input(OperationResultStatus.Success);
  /**
   * InProcessing, for example, gives the path `sprite.svg#operation-wait` on `var(--accent)`.
   */
  protected readonly mark = computed(() => marks[this.status()]);
}
