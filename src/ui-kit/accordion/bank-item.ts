import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { cssUrl } from '@bank/core/utils/css-url';

/** A bank in a list: logo, name and a second line. Screens listen to taps on the element. */
@Component({
  selector: 'bank-item',
  template: `
    <div class="bank">
      <div
        class="bank__icon"
        [class.bank__is-not-default]="!isDefault()"
        [style.background-image]="logo()"
      >
        @if (displayFpsIcon()) {
          <span class="bank__fps-icon-small"></span>
        }
      </div>
      <div class="bank__description">
        <div class="bank__title">{{ title() }}</div>
        <div class="bank__phone">{{ phone() }}</div>
        @if (isDefault()) {
          <div class="bank__is-default">Предпочтительный банк</div>
        }
      </div>
    </div>
  `,
  styleUrl: './bank-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BankItemComponent {
  /** The address of the bank's logo. */
  readonly icon = input<string>();
  readonly title = input<string>();
  readonly phone = input<string>();
  readonly isDefault = input(false);
  /** Marks the logo as a transfer through the Faster Payments System. */
  readonly displayFpsIcon = input(false);

  protected readonly logo = computed(() => cssUrl(this.icon()));
}
