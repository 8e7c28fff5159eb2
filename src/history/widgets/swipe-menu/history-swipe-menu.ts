import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

export interface SwipeMenuItem {
  Title: string;
  /** Its key, which also names its icon. */
  Action: string;
  CssClass: string;
  /** An item that is not active shows a padlock. */
  Active: boolean | string;
}

/** The buttons that a swiped row uncovers. */
@Component({
  selector: 'history-swipe-menu, product-swipe-menu',
  imports: [SvgComponent],
  template: `
    @for (item of items(); track item.Action) {
      <button
        type="button"
        class="swipe-menu__item swipe-menu__item_{{ item.CssClass }}"
        [class.isLocked_after]="!item.Active"
        [attr.aria-disabled]="!item.Active"
        (click)="press(item, $event)"
      >
        <tv-svg iconPath="sprite.svg#{{ item.Action }}" without-hover />
        {{ item.Title }}
      </button>
    }
  `,
  styleUrl: './history-swipe-menu.scss',
  host: { class: 'swipe-menu' },
  encapsulation: ViewEncapsulation.None,
})
export class HistorySwipeMenuComponent {
  readonly items = input<readonly SwipeMenuItem[] | null>();
  /** The `Action` of the chosen item. */
  readonly select = output<string>();

  /** The row underneath hears of no press, also on a locked item. */
  protected press(item: SwipeMenuItem, event: Event): void {
    event.stopPropagation();
    if (item.Active) this.select.emit(item.Action);
  }
}
