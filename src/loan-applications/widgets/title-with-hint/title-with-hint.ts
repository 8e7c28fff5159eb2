/*
 * Splits a title before its last word and keeps that word and the hint in one span that does not
 * wrap.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';

/** A title whose hint never stands alone on a line. */
@Component({
  selector: 'title-with-hint',
  imports: [HintComponent],
  template: `{{ words().first
    }}<span class="title-with-hint__word-last"
      >{{ words().last }}<tv-hint [hint]="hint()"
    /></span>`,
  styles: `
    .title-with-hint__word-last {
      white-space: nowrap;

      tv-hint {
        display: inline-flex;
        margin-left: 6px;
        vertical-align: middle;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TitleWithHintComponent {
  readonly title = input<string | null>('');
  readonly hint = input<string | null>();

  protected readonly words = computed(() => {
    // A null or empty title splits into one empty string, so both parts are empty and the hint
    // still shows.
    const words = (this.title() ?? '').split(' ');
    const last = words.pop();
    // "Полная стоимость кредита" gives "Полная стоимость " and "кредита". The space after each
    // earlier word is where the line may still break.
    return { first: words.map((word) => `${word} `).join(''), last };
  });
}
