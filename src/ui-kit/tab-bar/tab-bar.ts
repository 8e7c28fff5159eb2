import { Component, input, output, ViewEncapsulation } from '@angular/core';

export interface TabBarItem {
  /** Names the item for `selected`. */
  tab: string;
  label: string;
  icon: 'main' | 'payment' | 'chat' | 'more' | 'login' | 'info';
  /** Draws a dot: something new waits there. */
  hasNews?: boolean;
  testId?: string;
}

/** The bar of an area's tabs, to be put below the area's outlet. It shows and reports; the area navigates. */
@Component({
  selector: 'tv-tab-bar',
  template: `
    @for (item of items(); track item.tab) {
      <button
        type="button"
        class="tab-button"
        [class.tab-selected]="item.tab === selected()"
        [attr.tab]="item.tab"
        [attr.data-testid]="item.testId"
        [attr.aria-current]="item.tab === selected() ? 'page' : null"
        (click)="choose.emit(item)"
      >
        <span class="tab-button__icon-wrapper">
          <span class="tab-button__icon" [class]="'tab-button__icon_' + item.icon"></span>
          @if (item.hasNews) {
            <span class="push-counter" role="img" aria-label="Есть новое"></span>
          }
        </span>
        <span class="tab-button__tab-name">{{ item.label }}</span>
      </button>
    }
  `,
  host: {
    class: 'icon-tab-button',
    role: 'navigation',
    'aria-label': 'Разделы',
    '[class.hide-tab]': 'hideTabs()',
  },
  encapsulation: ViewEncapsulation.None,
})
export class TabBarComponent<Item extends TabBarItem> {
  readonly items = input.required<readonly Item[]>();
  readonly selected = input<string | null>();
  readonly hideTabs = input(false);
  readonly choose = output<Item>();
}
