import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { AnalyticsEventCategory, BannerAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** The frame that personal offers and the client's banners share. */
@Component({
  selector: 'advertisement-banner-skeleton',
  imports: [EventTrackerDirective, SanitizeHtmlPipe, SvgComponent],
  templateUrl: './advertisement-banner-skeleton.html',
  styleUrl: './advertisement-banner-skeleton.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AdvertisementBannerSkeletonComponent {
  readonly backgroundColor = input<string>();
  /** Both are values for `background-image`. */
  readonly backgroundImage = input<string>();
  readonly logo = input<string | null>();
  /** Both are markup. */
  readonly title = input<string>();
  readonly subtitle = input<string>();
  readonly bannerId = input.required<string | number>();
  readonly displayNavigation = input(false);
  readonly fixedTextWidth = input(true);

  readonly onNavigate = output();
  readonly onClose = output<{ event: Event; bannerId: string | number }>();

  protected readonly category = AnalyticsEventCategory.mainPageActions;
  protected readonly actions = BannerAction;
}
