/*
 * Turns a dialog's text into what innerHTML shows. While the cleaner signal is empty, the text
 * goes out as a string without tags; when the fetch fills the signal, the view is checked again
 * and gets the cleaned markup, kept for the last text.
 */
import { inject, Injector, PendingTasks, Pipe, PipeTransform, signal } from '@angular/core';
import { SafeHtml } from '@angular/platform-browser';
import { log } from '@bank/core/diagnostics/log';
import { withLineBreaks } from '@bank/core/markup/line-breaks';
import type { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/**
 * A run of tags with the spaces around it becomes one space, so "a <b>b</b> c" gives "a b c"; "5 <
 * 6" stays whole.
 */
const withoutTags = (markup: string): string => markup.replace(/ *(<[a-z/!][^>]*>? *)+/gi, ' ');

/**
 * `sanitizeHtml` for the dialogs of the first load, whose texts seldom hold a tag. The cleaner is
 * fetched for one that does; until then, and without a connection, its words stand alone.
 */
@Pipe({ name: 'dialogMarkup', pure: false })
export class DialogMarkupPipe implements PipeTransform {
  private readonly _injector = inject(Injector);
  private readonly _tasks = inject(PendingTasks);
  private readonly _cleaner = signal<MarkupCleaner | undefined>(undefined);
  private _isAskedFor = false;
  private _cleaned?: { text: string; markup: SafeHtml };

  transform(given: string | null | undefined, breaks?: 'lines'): SafeHtml | string {
    const text = given ?? '';
    const cleaner = this._cleaner();
    const write = (clean: (markup: string) => string): string =>
      breaks ? withLineBreaks(text, clean) : clean(text);
    if (!cleaner) {
      if (text.includes('<')) this._fetchCleaner();
      return write(withoutTags);
    }
    // An impure pipe runs at every check; a new object each time would count as a changed binding.
    if (this._cleaned?.text !== text) {
      this._cleaned = { text, markup: cleaner.trusted(write((markup) => cleaner.clean(markup))) };
    }
    return this._cleaned.markup;
  }

  private _fetchCleaner(): void {
    if (this._isAskedFor) return;
    this._isAskedFor = true;
    this._tasks.run(() =>
      import('@bank/core/markup/markup-cleaner')
        .then((file) => this._cleaner.set(this._injector.get(file.MarkupCleaner)))
        .catch(log),
    );
  }
}
