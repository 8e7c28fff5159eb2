import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { FilterBarItemModel } from '@bank/history/model/filter-bar-item-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { FilterOptionsCss } from '@bank/ui-kit/shared-css/shared-css';

/** What a list is narrowed by; a tap drops it. */
@Component({
  selector: 'self-employed-filter-chips',
  imports: [FilterOptionsCss, SvgComponent],
  template: `
    @if (shown().length) {
      <div class="filter-options" filter-options-shared-css>
        @for (chip of shown(); track chip) {
          <button
            type="button"
            class="filter-options__item"
            animate.enter="fade-enter"
            animate.leave="fade-leave"
            [attr.aria-label]="'Убрать фильтр: ' + chip.title"
            (click)="chip.dropFilter()"
          >
            <span class="filter-options__text">{{ chip.title }}</span>
            <tv-svg
              class="filter-options__remove-svg"
              iconPath="sprite.svg#x_small"
              without-hover
            />
          </button>
        }
      </div>
    }
  `,
  styles: `
    self-employed-filter-chips {
      display: block;

      .filter-options {
        padding: var(--gap-1) var(--gutter) var(--gap-2);
      }

      .filter-options__item {
        max-width: 100%;
      }

      .filter-options__text {
        overflow: hidden;
        text-overflow: ellipsis;
        white-space: nowrap;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FilterChipsComponent {
  readonly items = input.required<readonly FilterBarItemModel[]>();
  protected readonly shown = computed(() => this.items().filter((item) => item.showBar));
}
