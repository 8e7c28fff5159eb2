/*
 * Prints a caption as a third-level heading and places the projected content in a block beneath
 * it.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';

/** One sample under its caption. */
@Component({
  selector: 'showcase-sample',
  template: `
    <h3 class="showcase-sample__caption">{{ caption() }}</h3>
    <div class="showcase-sample__body"><ng-content /></div>
  `,
  styleUrl: './sample.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SampleComponent {
  /**
   * Required: a template that leaves it out does not compile.
   */
  readonly caption = input.required<string>();
}
