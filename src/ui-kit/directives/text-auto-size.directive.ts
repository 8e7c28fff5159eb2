import { Directive, input } from '@angular/core';
import { TextAreaFitting } from './text-area-fitting';

/** A text area that grows with its text. */
@Directive({ selector: '[tvTextAutoSize]' })
export class TvTextAutoSizeDirective extends TextAreaFitting {
  readonly tvTextAutoSize = input<unknown>();
  protected readonly trigger = this.tvTextAutoSize;
}
