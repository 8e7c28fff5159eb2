import { Component, ElementRef, inject, input, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { ScrollButtonComponent } from '@bank/ui-kit/widgets/scroll-button';

/**
 * The foot of a check before money leaves: its sums in a `<dl>`, where they don't stand among the
 * rows, a warning when the source holds less, and the buttons. It stays in view, however long the
 * check is, unless that could cover a fee: with the class `is-after-rows` it follows the rows, and
 * a round button leads down to it.
 */
@Component({
  selector: 'check-footer',
  imports: [AlertComponent, ScrollButtonComponent],
  template: `
    <scroll-button [anchor]="element" />
    <ng-content select="dl" />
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
  /** The source does not cover the total: now, or for a payment that is due later. */
  readonly shortage = input<'stops' | 'can wait'>();

  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly bare = ['Header', 'Aside'];
}
