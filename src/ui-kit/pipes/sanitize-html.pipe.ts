import { inject, Pipe, PipeTransform } from '@angular/core';
import { SafeHtml } from '@angular/platform-browser';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/** Markup of the bank for `[innerHTML]`, cleaned, with its classes, styles and marks for taps. */
@Pipe({ name: 'sanitizeHtml' })
export class SanitizeHtmlPipe implements PipeTransform {
  private readonly _cleaner = inject(MarkupCleaner);

  transform(markup: string | null | undefined): SafeHtml {
    return this._cleaner.trusted(markup);
  }
}
