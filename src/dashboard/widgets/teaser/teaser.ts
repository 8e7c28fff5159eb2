/*
 * Shows one advertising insert and chooses it anew at each showing of the page around it. The
 * constructor sets up a stream that asks the service for the messages, then for the teaser to
 * show, and puts the answer in the `teaser` signal. A tap opens the teaser's link, and closing it
 * empties the signal and tells the service.
 */
import {
  Component,
  DestroyRef,
  DOCUMENT,
  ElementRef,
  inject,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, defaultIfEmpty, EMPTY, filter, fromEvent, startWith, switchMap } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';
import { AnalyticsEventCategory, BannerAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { AdvertisedLinkService, inPlaceOfPage } from '../../advertised-link.service';
import { TeaserModel } from '../../model/teaser-model';
import { TeaserService } from '../../teaser.service';

/** The advertising insert whose turn it is. It has no gutters, and takes no room when there is none. */
@Component({
  selector: 'teaser',
  imports: [EventTrackerDirective, LoaderComponent, SanitizeHtmlPipe, SvgComponent],
  templateUrl: './teaser.html',
  styleUrl: './teaser.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TeaserComponent {
  private readonly _teasers = inject(TeaserService);
  private readonly _links = inject(AdvertisedLinkService);
  private readonly _inPlace = inPlaceOfPage();
  private readonly _life = inject(DestroyRef);

  protected readonly teaser = signal<TeaserModel | undefined>(undefined);
  protected readonly isOpening = busy();
  protected readonly category = AnalyticsEventCategory.paymentsPageActions;
  protected readonly action = BannerAction.bannerButtonClick;

  /**
   * The event is heard for every page, so `filter` keeps those whose target contains this element.
   * `startWith` stands after it because its null has no target to read; it begins the first load
   * without an event. `switchMap` drops a load still under way when the next showing comes.
   * `catchError` sits inside, so a failure ends that load alone and later showings ask again; a
   * load that gives nothing becomes undefined and clears the insert.
   */
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Its page lives all session, and is told of each showing by an event that does not bubble.
    fromEvent(inject(DOCUMENT), 'ionViewWillEnter', { capture: true })
      .pipe(
        filter(({ target }) => (target as Node).contains(host)),
        startWith(null),
        switchMap(() =>
          this._teasers.getInsertionMessages().pipe(
            switchMap(() => this._teasers.teaserToShow()),
            catchError(() => EMPTY),
            defaultIfEmpty(undefined),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((teaser) => this.teaser.set(teaser));
  }

  protected open({ Link }: TeaserModel): void {
    // A second tap while the link is still opening does nothing.
    if (this.isOpening()) return;
    this._links
      .open(Link, this._inPlace)
      .pipe(this.isOpening.during(), takeUntilDestroyed(this._life))
      .subscribe();
  }

  protected close({ Id }: TeaserModel): void {
    // Emptied first, so the insert goes at the tap itself.
    this.teaser.set(undefined);
    this._teasers.closeTeaser(Id);
  }
}
