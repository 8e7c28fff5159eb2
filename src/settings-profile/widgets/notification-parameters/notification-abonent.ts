/*
 * Draws a recipient's address from its form model beside a button for actions, and leaves the
 * choice and carrying out of an action to the parent.
 */
import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NotificationAbonentFormModel } from '../../model/notification-abonent-form-model';

/** One recipient as the bank holds it. */
@Component({
  selector: 'notification-abonent',
  imports: [TextControl, UiButtonComponent],
  template: `
    <text-control [model]="model().getControl('address')" [form]="model().Form" />
    <tv-ui-button type="secondary" [enabled]="enabled()" (onClick)="actions.emit()"
      >Действия</tv-ui-button
    >
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NotificationAbonentComponent {
  readonly model = input.required<NotificationAbonentFormModel>();
  readonly enabled = input(true);
  /**
   * Carries no value: the parent has to know from its own template which recipient the press
   * belongs to.
   */
  readonly actions = output();
}
