import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { AnalyticsEventCategory, MyHousePageAction } from '@bank/core/statistics/analytics-events';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** The inside of a sheet: a title, a text of the bank, which may hold markup, and one button. */
@Component({
  selector: 'house-notice',
  imports: [EventTrackerDirective, SanitizeHtmlPipe, UiButtonComponent],
  template: `
    <h2 class="modal__title">{{ heading() }}</h2>
    @if (text(); as text) {
      <div class="house-notice__text" [innerHTML]="text | sanitizeHtml"></div>
    }
    <div class="house-notice__footer">
      <tv-ui-button
        eventTracker="click"
        [eventCategory]="category"
        [eventAction]="action()"
        (onClick)="agree.emit()"
        >{{ button() || 'Продолжить' }}</tv-ui-button
      >
    </div>
  `,
  styles: `
    .house-notice {
      display: block;

      &__text {
        margin-bottom: var(--gap-6);
        color: var(--title);
        font: var(--type-row);
        overflow-wrap: break-word;
      }

      &__footer {
        margin-inline: calc(-1 * var(--gutter));
        padding: var(--gap-4) var(--gutter) 0;
        border-top: 1px solid var(--line);
      }
    }
  `,
  host: { class: 'house-notice' },
  encapsulation: ViewEncapsulation.None,
})
export class HouseNoticeComponent {
  readonly heading = input.required<string>();
  readonly text = input('');
  readonly button = input('');
  /** What a tap counts as in the statistics, if it does. */
  readonly action = input<MyHousePageAction>();
  readonly agree = output();

  protected readonly category = AnalyticsEventCategory.myHousePageActions;
}
