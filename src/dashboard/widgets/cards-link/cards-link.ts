import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { AnalyticsEventCategory } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { CardsLinkService } from '../../cards-link.service';
import { CardLinkModel } from '../../model/published-link';

/** The bank's links as a stack of cards. What follows in the page lies over the last one's lower edge. */
@Component({
  selector: 'dashboard-cards-link',
  template: `
    @if (cardLinkLoading()) {
      <div class="cards-link cards-link_placeholder" aria-hidden="true"></div>
    } @else {
      @for (link of cardLinkList(); track $index) {
        <button
          type="button"
          class="cards-link"
          [style.background]="link.Background"
          [style.color]="link.TitleColor"
          (click)="toLink(link)"
        >
          <span class="cards-link__title">{{ link.Title }}</span>
        </button>
      }
    }
  `,
  styleUrl: './cards-link.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.--cards-link-count]': 'cardLinkList()?.length' },
})
export class DashboardCardsLinkComponent {
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _list = inject(CardsLinkService);

  protected readonly cardLinkList = toSignal(this._list.cardLinkList$);
  protected readonly cardLinkLoading = this._list.isAwaited;

  protected toLink({ Action, Url, Title }: CardLinkModel): void {
    if (!Action && !Url) return;
    if (Title) this._tracker.trackEvent(AnalyticsEventCategory.mainPageActions, Title);
    this._links.checkLinkAndOpen(Url);
  }
}
