import { Component, input, output, ViewEncapsulation } from '@angular/core';

export interface Chip {
  title: string;
  isSelected?: boolean;
}

/** One row of chips to choose one from. The choice is written into the caller's own entries. */
@Component({
  selector: 'tv-chips-selector-carousel',
  template: `
    @if (carousel().length) {
      <div class="chips__carousel amount-fast-button">
        @for (entry of carousel(); track entry) {
          <button
            type="button"
            class="chips__item amount-fast-button__item"
            [class.is-last]="$last"
            [class.selected]="entry.isSelected"
            [attr.aria-pressed]="!!entry.isSelected"
            (click)="select($index, entry)"
          >
            {{ entry.title }}
          </button>
        }
      </div>
    }
  `,
  styleUrl: './chips-selector-carousel.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ChipsSelectorCarousel<Entry extends Chip = Chip> {
  readonly carousel = input.required<readonly Entry[]>();
  /** Also when the chosen chip is tapped again. */
  readonly onChange = output<Entry>();

  protected select(index: number, entry: Entry): void {
    for (const [place, each] of this.carousel().entries()) each.isSelected = place === index;
    this.onChange.emit(entry);
  }
}
