/*
 * Shows one feed, which the route's data name, as a single list in `messages` that two more loads
 * work on. `nextPage` appends older messages when the end of the list comes into view, and `_news`
 * replaces the list when another message heads it. Whoever replaces the list drops the older page
 * under way first.
 */
import {
  Component,
  effect,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, tap } from 'rxjs';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { Feed } from '../../feeds/feed-kinds';
import { PushHistoryMessage } from '../../push/push-history';
import { PushNotificationService } from '../../push/push-notification.service';
import { ChatsItemComponent } from './chats-item';

/**
 * A page of this length is taken to have a successor. A feed of 20 thus costs a third request,
 * whose empty page ends it.
 */
const FULL_PAGE = 10;

/** The messages of one feed, page by page. What has been shown leaves the phone's notification area. */
@Component({
  selector: 'app-chats-notification',
  imports: [
    ChatsItemComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    LoadFailureComponent,
    NewHeaderComponent,
    RefresherComponent,
    SpinnerComponent,
  ],
  templateUrl: './feed-page.html',
  styleUrl: './feed-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ChatsNotificationComponent {
  private readonly _push = inject(PushNotificationService);
  /**
   * Undefined as long as the template does not render the element.
   */
  private readonly _end = viewChild<ElementRef<HTMLElement>>('end');

  protected readonly feed = inject(ActivatedRoute).snapshot.data['feed'] as Feed;
  /**
   * The first page does not change it: even after a first page of 3 messages it stays true until
   * `_append` has seen the next one.
   */
  protected readonly hasMore = signal(true);
  /** A message's link is being opened. */
  protected readonly subload = signal(false);
  protected readonly messages = new Load(() => this._readFirstPage());
  /**
   * The last message is the oldest, so its `messid` tells the server where to go on. It is read at
   * the time of the request, after all earlier pages have been added.
   */
  protected readonly nextPage = new Load(() =>
    this._push
      .getChatsItemHistory(String(this.messages.items().at(-1)?.messid), String(this.feed.groupid))
      .pipe(map(({ pushHistory }) => this._append(pushHistory?.[0]?.history ?? []))),
  );
  /** Keeps the pages that are loaded, and the client's place in them, unless there is news. */
  private readonly _news = new Load(() =>
    this._readFirstPage().pipe(
      tap((page) => {
        // Compares the first messages alone. Two empty lists count as equal too, and nothing is
        // redrawn.
        if (page[0]?.messid === this.messages.items()[0]?.messid) return;
        this._dropNextPage();
        this.messages.set(page);
      }),
    ),
  );
  private _wasShown = false;

  constructor() {
    // Watched anew after every page: the end may still be in view.
    effect((onCleanup) => {
      // Read ahead of the early return, so that the effect runs again once the end is rendered or
      // a load changes its state.
      const end = this._end()?.nativeElement;
      const isAtRest = this.messages.state() === 'ready' && this.nextPage.state() === 'ready';
      if (!end || !isAtRest || typeof IntersectionObserver === 'undefined') return;
      // A new observer reports at once, without any scrolling, so an end that is still in view
      // loads the next page.
      const watch = new IntersectionObserver((entries) => {
        if (entries.some(({ isIntersecting }) => isIntersecting)) this.nextPage.load();
      });
      watch.observe(end);
      onCleanup(() => watch.disconnect());
    });
    this.refresh();
  }

  /**
   * The constructor has already asked for the first page, so the first entry merely sets the flag.
   */
  ionViewWillEnter(): void {
    if (this._wasShown) this._news.load();
    this._wasShown = true;
  }

  protected refresh(refresher?: RefresherComponent): void {
    this._dropNextPage();
    this.messages.load(() => refresher?.complete());
  }

  /**
   * The reply holds several feeds; `Number` also matches a `groupid` that comes as text. A feed
   * that is not among them reads as empty.
   */
  private _readFirstPage(): Observable<PushHistoryMessage[]> {
    return this._push.getChatsListHistory().pipe(
      map(
        ({ pushHistory }) =>
          pushHistory?.find(({ groupid }) => Number(groupid) === this.feed.groupid)?.history ?? [],
      ),
      tap((page) => this._push.deleteNotification(page)),
    );
  }

  /** One that is on its way would follow the wrong message. */
  private _dropNextPage(): void {
    this.nextPage.set(undefined);
    this.hasMore.set(true);
  }

  /**
   * The rows go to `messages`; `nextPage` itself carries no value, just its state.
   */
  private _append(page: PushHistoryMessage[]): void {
    this.hasMore.set(page.length === FULL_PAGE);
    this.messages.set([...this.messages.items(), ...page]);
    this._push.deleteNotification(page);
  }
}
