import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { cssUrl } from '@bank/core/utils/css-url';

/** A round picture of a partner, a category or a movement; `--logo` is its size. */
@Component({
  selector: 'loyalty-logo',
  template: '',
  styleUrl: './logos.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'loyalty-logo', '[style.background-image]': 'image()' },
})
export class LoyaltyLogoComponent {
  /** Its address. */
  readonly picture = input<string | null>();
  protected readonly image = computed(() => cssUrl(this.picture()));
}

/** Several of them, each over the edge of the one before. */
@Component({
  selector: 'loyalty-logos',
  imports: [LoyaltyLogoComponent],
  template: `
    @for (picture of pictures(); track $index) {
      <loyalty-logo [picture]="picture" />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoyaltyLogosComponent {
  readonly pictures = input.required<readonly string[]>();
}
