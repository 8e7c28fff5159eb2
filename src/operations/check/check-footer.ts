import { Component, input, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { OperationSums, totalText } from './operation-sums';

/**
 * The foot of every check before money leaves: what it comes to with its fee, a warning when the
 * source holds less, and the buttons, which are its content. It stays in view, however long the
 * check is.
 */
@Component({
  selector: 'check-footer',
  imports: [AlertComponent],
  template: `
    @if (sums(); as sums) {
      <dl class="check-footer__total">
        <dt>{{ sums.TotalName ?? 'Итого' }}</dt>
        <dd>{{ totalText(sums) }}</dd>
      </dl>
    }
    @switch (shortage()) {
      @case ('stops') {
        <tv-alert type="error" withIcon [disabledParts]="bare"
          >Недостаточно средств для совершения платежа.</tv-alert
        >
      }
      @case ('can wait') {
        <tv-alert type="attention" withIcon [disabledParts]="bare">
          Для успешного выполнения платежа в установленный срок необходимо пополнить счет перед
          оплатой
        </tv-alert>
      }
    }
    <ng-content />
  `,
  styleUrl: './check-footer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CheckFooterComponent {
  /** None when it is the vendor who names the sum later. */
  readonly sums = input<OperationSums>();
  /** The source does not cover the total: now, or for a payment that is due later. */
  readonly shortage = input<'stops' | 'can wait'>();

  protected readonly bare = ['Header', 'Aside'];
  protected readonly totalText = totalText;
}
