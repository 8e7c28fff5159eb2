import { Pipe, PipeTransform } from '@angular/core';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { markStretch } from './mark-stretch';

/** The text as markup, its first part that a search for the query finds inside a `mark`. */
@Pipe({ name: 'highlight' })
export class HighlightPipe implements PipeTransform {
  transform(text: string | null | undefined, query: string | null | undefined): string {
    if (!text) return '';
    const start = query ? normalizeForSearch(text).indexOf(normalizeForSearch(query)) : -1;
    return markStretch(text, start, start + (query?.length ?? 0));
  }
}
