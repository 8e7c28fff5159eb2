import {
  afterRenderEffect,
  Component,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { SvgComponent } from '../icon/svg';
import { ElasticTabsDirective } from './elastic-tabs.directive';
import { Tab, TabListModel } from './tab-list-model';

/** A strip of tabs that belong to child routes or parts of a page: its owner marks the active one. */
@Component({
  selector: 'tv-tabs',
  imports: [ElasticTabsDirective, SvgComponent],
  templateUrl: './tabs.html',
  styleUrl: './tabs.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TabsComponent<T extends Tab = Tab> {
  readonly init = input(true);
  readonly model = input.required<TabListModel<T>>();
  readonly isFullWidth = input(false);
  readonly newDesign = input(false);
  readonly onChangeTab = output<T['action']>();

  private readonly _elastic = viewChild(ElasticTabsDirective);

  constructor() {
    // The owner may mark another tab without a navigation.
    afterRenderEffect(() => {
      if (this.model().getActiveTab()) this._elastic()?.renderer();
    });
  }

  changeTab(item: T, event: Event): void {
    if (item.isLocked) event.stopPropagation();
    else this.onChangeTab.emit(item.action);
  }
}
