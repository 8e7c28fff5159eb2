import {
  booleanAttribute,
  Component,
  computed,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { formatDayMonth } from '@bank/core/dates/month-names';
import { PartnerOfferModel } from '../../model/partner-models';
import { printLiteralTypeReward } from '../../model/partner-payout';
import { LoyaltyLogoComponent } from '../logos/logos';
import { PartnerPayoutValueComponent } from '../partner-payout-value/partner-payout-value';

/** An offer in a list: partner, end and reward. */
@Component({
  selector: 'partner-offer',
  imports: [LoyaltyLogoComponent, PartnerPayoutValueComponent],
  template: `
    @let shown = offer();
    <button type="button" class="partner-offer" (click)="choose.emit()">
      <loyalty-logo [picture]="shown.icon" />
      <span class="partner-offer__texts">
        <span class="partner-offer__name">{{ shown.label }}</span>
        @if (end(); as end) {
          <span class="partner-offer__soft">до {{ end }}</span>
        }
      </span>
      <span class="partner-offer__reward">
        <partner-payout-value
          [value]="shown.rewardValue ?? ''"
          [specialSymbol]="shown.rewardType"
          [withConst]="shown.isConst"
        />
        @if (withKind()) {
          <span class="partner-offer__soft">{{ kind() }}</span>
        }
      </span>
    </button>
  `,
  styleUrl: './partner-offer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerOfferComponent {
  readonly offer = input.required<PartnerOfferModel>();
  /** Names the kind of the reward. */
  readonly withKind = input(false, { transform: booleanAttribute });

  readonly choose = output();

  protected readonly end = computed(() => formatDayMonth(this.offer().expiresDate));
  protected readonly kind = computed(() => printLiteralTypeReward(this.offer().rewardType));
}
