import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { bankAddress } from '@bank/core/requests/bank-address';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { HouseBanner } from '../../model/meter-records';

/** Leads from the meters of a home to its bills. */
@Component({
  selector: 'house-banner',
  imports: [EventTrackerDirective, SvgComponent],
  template: `
    <button type="button" class="house-banner" (click)="open.emit()">
      @if (banner().Picture; as picture) {
        <img class="house-banner__picture" alt="" [src]="addressOf(picture)" />
      }
      <span class="house-banner__text">
        {{ banner().Text }}
        <span
          class="house-banner__link"
          eventTracker="click"
          [eventCategory]="category"
          [eventAction]="action()"
          >{{ banner().NameHyperButton }}<tv-svg iconPath="sprite.svg#chevron_right"
        /></span>
      </span>
    </button>
  `,
  styles: `
    .house-banner {
      display: flex;
      align-items: center;
      gap: var(--gap-3);
      width: 100%;
      min-height: 88px;
      padding: var(--gap-3) var(--gap-4);
      border: 0;
      border-radius: var(--radius-card);
      background: var(--success-soft);
      color: var(--title);
      font: var(--type-h3);
      text-align: start;
      cursor: pointer;

      &__picture {
        flex: none;
        width: 64px;
        height: 64px;
        object-fit: contain;
      }

      &__text {
        flex: 1;
        min-width: 0;
      }

      &__link {
        display: flex;
        align-items: center;
        margin-top: var(--gap-1);
        color: var(--success-strong);
        font: var(--type-body-strong);
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class HouseBannerComponent {
  readonly banner = input.required<HouseBanner>();
  /** What a tap on the link counts as in the statistics, if it does. */
  readonly action = input<MyHousePageAction>();
  readonly open = output();

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
  protected readonly addressOf = bankAddress;
}
