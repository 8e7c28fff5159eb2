import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { formatPhone } from '@bank/core/money/text-format-utils';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NotificationAbonentFormModel } from '../../model/notification-abonent-form-model';

/** One recipient as the bank holds it. */
@Component({
  selector: 'notification-abonent',
  imports: [UiButtonComponent],
  template: `
    <p class="notification-abonent__words">
      <span class="notification-abonent__kind">{{ model().channelInfo.displayName }}</span>
      <span class="notification-abonent__address">{{ address() }}</span>
    </p>
    <tv-ui-button type="secondary" size="s" [enabled]="enabled()" (onClick)="actions.emit()"
      >Действия</tv-ui-button
    >
  `,
  styles: `
    notification-abonent {
      display: flex;
      align-items: center;
      gap: var(--gap-3);
      padding-block: var(--gap-2);
      border-bottom: 1px solid var(--line);

      > tv-ui-button {
        flex: 0 0 112px;
      }
    }

    .notification-abonent__words {
      flex: 1;
      min-width: 0;
    }

    .notification-abonent__kind {
      display: block;
      color: var(--text-soft);
      font: var(--type-note);
    }

    .notification-abonent__address {
      color: var(--title);
      font: var(--type-row);
      overflow-wrap: anywhere;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NotificationAbonentComponent {
  readonly model = input.required<NotificationAbonentFormModel>();
  readonly enabled = input(true);
  readonly actions = output();
  protected readonly address = computed(() => formatPhone(this.model().dataModel.BankAddress));
}
