import { inject, Pipe, PipeTransform } from '@angular/core';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/** Line breaks, real ones and those written as \n and \r; a pair counts as one. */
const breaks = /\\r\\n|\\n\\r|\\r|\\n|\r\n|\n\r|\r|\n/g;

/** A message as markup: its line breaks as elements, a written \t as four blanks. */
@Pipe({ name: 'textLineBreakerPipe' })
export class TextLineBreakerPipe implements PipeTransform {
  private readonly _cleaner = inject(MarkupCleaner);

  transform(text: string | null | undefined): string {
    const plain = (text ?? '').replaceAll('\\t', '    ').replace(breaks, '\n');
    return this._cleaner.clean(plain).replaceAll('\n', '<br/>');
  }
}
