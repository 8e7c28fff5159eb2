import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { OperationActionMenuItemModel } from '../../model/operation-action-menu-item-model';

/** The buttons that a swiped row uncovers. */
@Component({
  selector: 'history-swipe-menu',
  imports: [SvgComponent],
  template: `
    @for (item of items(); track item) {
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
  readonly items = input<readonly OperationActionMenuItemModel[] | null>();
  /** The `Action` of the chosen item. */
  readonly select = output<string>();

  /** The row underneath hears of no press, also on a locked item. */
  protected press(item: OperationActionMenuItemModel, event: Event): void {
    event.stopPropagation();
    if (item.Active) this.select.emit(item.Action);
  }
}
