/*
 * Puts a header with two tabs above a registration form and marks the one that the page names in
 * `tab`. Each tab's `action` is also the last part of its page's address, so `already` leads to
 * `register/already`.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { Section } from '../../section-navigation';
import { TabbedHeaderComponent } from '../tabbed-header/tabbed-header';

/** What both ways to register have above their form. */
@Component({
  selector: 'self-employed-register-layout',
  imports: [TabbedHeaderComponent],
  template: `
    <self-employed-tabbed-header label="Регистрация" [base]="base" [tabs]="tabs" [active]="tab()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedRegisterLayoutComponent {
  /**
   * These values repeat the actions in `tabs`: another way to register has to be added in both
   * places.
   */
  readonly tab = input.required<'become' | 'already'>();

  protected readonly base = `${Section}/register`;
  protected readonly tabs = [
    { action: 'become', title: 'Стать самозанятым' },
    { action: 'already', title: 'Я уже самозанятый' },
  ];
}
