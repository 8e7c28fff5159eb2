import { Component, input, ViewEncapsulation } from '@angular/core';
import { SectionMain } from '../../section-navigation';
import { TabbedHeaderComponent } from '../tabbed-header/tabbed-header';

/** What both ways to a new receipt have above them. */
@Component({
  selector: 'self-employed-check-create-layout',
  imports: [TabbedHeaderComponent],
  template: `
    <self-employed-tabbed-header
      label="Новый чек"
      [isNewLineLabel]="true"
      [base]="base"
      [tabs]="tabs"
      [active]="tab()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckCreateLayoutPageComponent {
  readonly tab = input.required<'manually' | 'statement'>();

  protected readonly base = `${SectionMain}/check-create`;
  protected readonly tabs = [
    { action: 'manually', title: 'Вручную' },
    { action: 'statement', title: 'Из выписки' },
  ];
}
