import { Component, computed, input, ViewEncapsulation } from '@angular/core';

const usualCount = { rows: 5, facts: 4, fields: 3, cards: 2, text: 2 };

/** `rows` have a round icon, `facts` a name and a value, `text` is a heading with a paragraph. */
export type PlaceholderShape = keyof typeof usualCount;

/** Pale shapes in the place of what is awaited. `--placeholder-height` is the height of a card. */
@Component({
  selector: 'tv-load-placeholder',
  template: `
    @for (place of places(); track $index) {
      <div class="load-placeholder__item"><i></i><i></i><i></i><i></i></div>
    }
  `,
  styleUrl: './load-placeholder.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    role: 'status',
    'aria-label': 'Загрузка',
    '[class]': '"load-placeholder load-placeholder_" + shape()',
  },
})
export class LoadPlaceholderComponent {
  readonly shape = input<PlaceholderShape>('rows');
  readonly count = input<number>();

  protected readonly places = computed(() =>
    Array.from({ length: this.count() ?? usualCount[this.shape()] }),
  );
}
