import { Component, input, ViewEncapsulation } from '@angular/core';

/** A download's progress as a ring in the text's colour, around the content put into it. */
@Component({
  selector: 'progress-ring',
  template: `
    <svg class="progress-ring__ring" aria-hidden="true" focusable="false">
      <circle opacity="0.3" cx="50%" cy="50%" [attr.r]="size() / 2 - 1" />
      <circle
        class="progress-ring__done"
        pathLength="100"
        [style.stroke-dashoffset]="100 - percent()"
        cx="50%"
        cy="50%"
        [attr.r]="size() / 2 - 1"
      />
    </svg>
    <ng-content />
  `,
  styleUrl: './progress-ring.scss',
  host: {
    class: 'progress-ring',
    role: 'progressbar',
    'aria-label': 'Загрузка обновления',
    '[attr.aria-valuenow]': 'percent()',
    '[style.width.px]': 'size()',
    '[style.height.px]': 'size()',
  },
  encapsulation: ViewEncapsulation.None,
})
export class ProgressRingComponent {
  readonly percent = input.required<number>();
  /** In px. */
  readonly size = input.required<number>();
}
