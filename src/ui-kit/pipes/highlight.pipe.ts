import { Pipe, PipeTransform } from '@angular/core';
import { markStretch } from './mark-stretch';

/** The text as markup, its first part that matches the query (in any case) inside a `mark`. */
@Pipe({ name: 'highlight' })
export class HighlightPipe implements PipeTransform {
  transform(text: string | null | undefined, query: string | null | undefined): string {
    if (!text) return '';
    const start = query ? text.toLowerCase().indexOf(query.toLowerCase()) : -1;
    return markStretch(text, start, start + (query?.length ?? 0));
  }
}
