import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, EMPTY, filter, switchMap } from 'rxjs';
import { onDisplay } from '@bank/core/navigation/on-display';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { cssUrl } from '@bank/core/utils/css-url';
import { AppLife } from '@bank/device/app-life';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { rowDate } from '../../feeds/feed-dates';
import { ChatsListKind, feeds } from '../../feeds/feed-kinds';
import { LiveTexChatService } from '../../help/live-tex-chat.service';
import { PushNotificationService } from '../../push/push-notification.service';
import { AdjustAlignDirective } from './adjust-align.directive';

/** The hub: the chat with the bank, and the feeds with their newest message. */
@Component({
  imports: [
    AdjustAlignDirective,
    IconComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    RefresherComponent,
    SanitizeHtmlPipe,
  ],
  templateUrl: './chats-list-page.html',
  styleUrl: './chats-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ChatsListPageComponent {
  private readonly _push = inject(PushNotificationService);
  private readonly _help = inject(LiveTexChatService);
  private readonly _navigation = inject(NavController);
  private readonly _unread = toSignal(this._push.getActiveNotifications());

  protected readonly history = new Load(() => this._push.getChatsListHistory());
  protected readonly rows = computed(() =>
    (this.history.value()?.pushHistory ?? []).map(({ groupid, title, groupicon, history }) => ({
      groupid,
      title,
      picture: groupicon ? cssUrl(EndpointConfig.BasePathWithoutJson + groupicon) : null,
      preview: history?.[0]?.body ?? '',
      date: history?.[0] ? rowDate(history[0]) : '',
      isUnread: !!history?.some(({ ID }) => this._unread()?.includes(String(ID))),
    })),
  );

  constructor() {
    this._push
      .getChatsNotifications()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((history) => this.history.set(history));
    const isOnDisplay = onDisplay();
    // What arrives in the background is told to nobody. A phone that is not connected yet is no
    // reason to interrupt its owner.
    inject(AppLife)
      .resume$.pipe(
        filter(() => isOnDisplay()),
        switchMap(() =>
          this._push.getChatsListHistory({ isOptional: true }).pipe(catchError(() => EMPTY)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  ionViewWillEnter(): void {
    this.history.load();
    this._push.updateActiveNotificationsSoon();
  }

  protected refresh(refresher: RefresherComponent): void {
    this._push.updateActiveNotifications();
    this.history.load(() => refresher.complete());
  }

  protected open(title?: string): void {
    if (title === 'chatMobile') return void this._help.showChat();
    const feed = Object.values(feeds).find(({ label }) => label === title);
    void this._navigation.navigateForward(`/cabinet/chats/${feed?.kind ?? ChatsListKind.Chat}`);
  }
}
