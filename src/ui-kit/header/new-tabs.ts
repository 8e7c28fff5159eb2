import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { Tab, TabListModel } from './tab-list-model';

/** Chips that switch a list between views. */
@Component({
  selector: 'new-tabs',
  template: `
    <div class="items" role="tablist">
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

  changeTab(item: T, event: Event): void {
    if (item.isLocked) {
      event.stopPropagation();
      return;
    }
    this.model().changeTab(this.model().list.indexOf(item));
    this.onChangeTab.emit(item.action);
  }
}
