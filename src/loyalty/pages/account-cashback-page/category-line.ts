import { Component, input, ViewEncapsulation } from '@angular/core';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { getTextOptionRate } from '../../model/bonus-text';

/** "до 5% • Рестораны". The title is the bank's markup, the rest is not. */
@Component({
  selector: 'category-line',
  imports: [SanitizeHtmlPipe],
  template: `
    @if (rate()) {
      <b>{{ getTextOptionRate(rate()) }}</b>
      <span aria-hidden="true">&nbsp;•&nbsp;</span>
    }
    <span [innerHTML]="title() | sanitizeHtml"></span>
  `,
  styles: `
    category-line {
      display: block;
      overflow: hidden;
      color: var(--title);
      font: var(--type-row);
      text-overflow: ellipsis;
      white-space: nowrap;

      [aria-hidden] {
        color: var(--text-faint);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CategoryLineComponent {
  readonly rate = input<number>();
  readonly title = input<string>();
  protected readonly getTextOptionRate = getTextOptionRate;
}
