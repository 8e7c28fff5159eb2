import { Component, input, ViewEncapsulation } from '@angular/core';

/** A bar filled from the left. The figures that it pictures stand beside it as text. */
@Component({
  selector: 'progress-bar',
  template: `
    <div class="progress-bar__background" aria-hidden="true" [style.height.px]="height()">
      <div
        class="progress-bar__fill"
        [style.transform]="'translateX(calc(-100% + ' + percentage() + '%))'"
      ></div>
    </div>
  `,
  styleUrl: './progress-bar.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProgressBarComponent {
  readonly percentage = input(0);
  readonly height = input(16);
}
