import { Directive, input } from '@angular/core';
import { TextAreaFitting } from './text-area-fitting';

/** A text area that grows with its text from `minRows` to `maxRows`; a longer text scrolls. */
@Directive({ selector: '[tvTextAutoSizeDynamic]' })
export class TvTextAutoSizeDynamicDirective extends TextAreaFitting {
  /** The text, or anything else that changes with it. */
  readonly tvTextAutoSizeDynamic = input<unknown>();
  readonly minRows = input<number | null>();
  readonly maxRows = input<number | null>();
  protected readonly trigger = this.tvTextAutoSizeDynamic;

  protected override rows(): { least: number; most?: number } {
    return { least: Math.max(1, this.minRows() ?? 1), most: this.maxRows() ?? undefined };
  }
}
