/*
 * Draws a title with a row of tabs and turns a choice of tab into a change of page. The parent
 * says which tab is active; a choice only asks the section's navigation to replace the address.
 */
import { Component, computed, inject, input, untracked, ViewEncapsulation } from '@angular/core';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { SectionNavigation } from '../../section-navigation';

/** A title over tabs whose pages take each other's place: a step back leaves them all. */
@Component({
  selector: 'self-employed-tabbed-header',
  imports: [NewHeaderComponent, TabsComponent],
  template: `
    <new-header [isNewLineLabel]="isNewLineLabel()" [label]="label()" />
    <tv-tabs
      role="navigation"
      [isFullWidth]="true"
      [model]="model()"
      (onChangeTab)="changeTab($event)"
    />
  `,
  styles: `
    self-employed-tabbed-header {
      display: block;
      background: var(--page);

      > tv-tabs {
        padding: var(--gap-3) var(--gutter) 0;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TabbedHeaderComponent {
  readonly label = input.required<string>();
  readonly isNewLineLabel = input(false);
  /** Each tab's page lies at this address and its action. */
  readonly base = input.required<string>();
  readonly tabs = input.required<readonly { action: string; title: string }[]>();
  readonly active = input.required<string>();

  private readonly _navigation = inject(SectionNavigation);

  /**
   * Both inputs are read before `untracked`, so only they lead to a new model; signals read while
   * `TabListModel` is being built do not become dependencies. With `already` active, the tabs
   * `become` and `already` get `isActive` false and true.
   */
  protected readonly model = computed(() => {
    const [tabs, active] = [this.tabs(), this.active()];
    return untracked(
      () => new TabListModel(tabs.map((tab) => ({ ...tab, isActive: tab.action === active }))),
    );
  });

  protected changeTab(action: string): void {
    // The tab that is already active is ignored, so a page is not replaced by itself.
    if (action !== this.active()) this._navigation.replace(`${this.base()}/${action}`, false);
  }
}
