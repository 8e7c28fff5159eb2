import { Component, input, ViewEncapsulation } from '@angular/core';
import { LoyaltyLogoComponent } from '../logos/logos';

/** The picture of a movement: its own, else that of its kind. */
@Component({
  selector: 'bonus-icon',
  imports: [LoyaltyLogoComponent],
  template: `
    @if (picture(); as own) {
      <loyalty-logo [picture]="own" />
    } @else {
      <span class="bonus-icon bonus-icon_{{ kind() }}"></span>
    }
  `,
  styleUrl: './bonus-icon.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BonusIconComponent {
  readonly picture = input<string>();
  /** A `BonusFlow`. */
  readonly kind = input<string>();
}
