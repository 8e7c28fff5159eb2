import { Component, computed, inject, input, untracked, ViewEncapsulation } from '@angular/core';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { SectionMain, SectionNavigation } from '../../section-navigation';

/** What both ways to a new receipt have above them. */
@Component({
  selector: 'self-employed-check-create-layout',
  imports: [NewHeaderComponent, TabsComponent],
  template: `
    <new-header label="Новый чек" headerBGColor="lightgrey" />
    <tv-tabs
      class="self-employed-tabs"
      [isFullWidth]="true"
      [newDesign]="true"
      [model]="tabs()"
      (onChangeTab)="changeTab($event)"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckCreateLayoutPageComponent {
  readonly tab = input.required<'manually' | 'statement'>();

  private readonly _navigation = inject(SectionNavigation);

  protected readonly tabs = computed(() => {
    const active = this.tab();
    return untracked(
      () =>
        new TabListModel(
          [
            { action: 'manually', title: 'Вручную' },
            { action: 'statement', title: 'Из выписки' },
          ].map((tab) => ({ ...tab, isActive: tab.action === active })),
        ),
    );
  });

  /** The other tab takes this one's place. */
  changeTab(action: string): void {
    if (action !== this.tab()) {
      this._navigation.replace(`${SectionMain}/check-create/${action}`, false);
    }
  }
}
