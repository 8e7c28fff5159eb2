import { Component, computed, inject, input, untracked, ViewEncapsulation } from '@angular/core';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { TabsComponent } from '@bank/ui-kit/header/tabs';
import { Section, SectionNavigation } from '../../section-navigation';

/** What both ways to register have above their form. */
@Component({
  selector: 'self-employed-register-layout',
  imports: [NewHeaderComponent, TabsComponent],
  template: `
    <new-header label="Регистрация" headerBGColor="lightgrey" />
    <tv-tabs
      [isFullWidth]="true"
      [newDesign]="true"
      [model]="tabs()"
      (onChangeTab)="changeTab($event)"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegisterLayoutComponent {
  readonly tab = input.required<'become' | 'already'>();

  private readonly _navigation = inject(SectionNavigation);

  protected readonly tabs = computed(() => {
    const active = this.tab();
    return untracked(
      () =>
        new TabListModel(
          [
            { action: 'become', title: 'Стать самозанятым' },
            { action: 'already', title: 'Я уже самозанятый' },
          ].map((tab) => ({ ...tab, isActive: tab.action === active })),
        ),
    );
  });

  /** The other tab takes this one's place: a step back leaves both. */
  changeTab(action: string): void {
    if (action !== this.tab()) this._navigation.replace(`${Section}/register/${action}`, false);
  }
}
