import {
  afterRenderEffect,
  Component,
  ElementRef,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { Tab, TabListModel } from './tab-list-model';

/** Between the chosen chip and the strip's edge, so that a piece of its neighbour is seen. */
const MARGIN = 24;

/** Chips that switch a list between views. */
@Component({
  selector: 'new-tabs',
  template: `
    <div #strip class="items" role="tablist">
      @for (item of model().list; track item.action) {
        <button
          type="button"
          class="item"
          role="tab"
          [class.is-active]="item.isActive"
          [class.isLocked_after]="item.isLocked"
          [attr.aria-selected]="!!item.isActive"
          [attr.aria-disabled]="item.isLocked || null"
          (click)="changeTab(item, $event)"
        >
          {{ item.title }}
        </button>
      }
    </div>
  `,
  styleUrl: './new-tabs.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NewTabsComponent<T extends Tab = Tab> {
  readonly model = input.required<TabListModel<T>>();
  readonly onChangeTab = output<T['action']>();
  private readonly _strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  constructor() {
    // A list that is read anew may have chosen another one, out of sight.
    afterRenderEffect(() => {
      const strip = this._strip().nativeElement;
      const chosen = strip.children[this.model().getIsActive()] as HTMLElement | undefined;
      if (!chosen) return;
      const left = chosen.offsetLeft - MARGIN;
      const right = chosen.offsetLeft + chosen.offsetWidth + MARGIN;
      strip.scrollLeft = Math.min(left, Math.max(strip.scrollLeft, right - strip.clientWidth));
    });
  }

  changeTab(item: T, event: Event): void {
    if (item.isLocked) {
      event.stopPropagation();
      return;
    }
    this.model().changeTab(this.model().list.indexOf(item));
    this.onChangeTab.emit(item.action);
  }
}
