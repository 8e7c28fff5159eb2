/*
 * Turns a message into markup by giving `withLineBreaks` the text and a callback that cleans
 * markup with the injected `MarkupCleaner`; null and undefined count as empty text.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';
import { withLineBreaks } from '@bank/core/markup/line-breaks';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/** A message as cleaned markup, with its line breaks. */
@Pipe({ name: 'textLineBreakerPipe' })
export class TextLineBreakerPipe implements PipeTransform {
  private readonly _cleaner = inject(MarkupCleaner);

  transform(text: string | null | undefined): string {
    return withLineBreaks(text ?? '', (markup) => this._cleaner.clean(markup));
  }
}
