import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
} from '@angular/core';
import { signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { auditTime, finalize, fromEvent } from 'rxjs';
import { checkLink } from '@bank/core/links/check-link';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { DeviceFacts } from '@bank/device/device-facts';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { ChatService } from '../../chat/chat.service';
import { ChatFileService } from '../../chat/chat-file.service';
import { ChatImageViewerService } from '../../chat/chat-image-viewer-manager.service';
import { ChatFileMessageModel, ChatRatingMessageModel } from '../../chat/chat-items';
import { ChatLatestAction, ChatMessageType, KeyboardButton } from '../../chat/chat-records';
import { AdLinkService } from '../../links/ad-link.service';
import { ChatAvatarComponent } from './chat-avatar';
import { ChatMessageComponent } from './chat-message';
import { ReversePipe } from './chat-pipes';

const HISTORY_THRESHOLD = 250;
const BOTTOM_THRESHOLD = 100;
const SCROLL_SAMPLING = 100;

/**
 * The list of the chat. It is built from its lower edge, so history that comes in at the top moves
 * nothing; and it is a view of its own, so typing in the footer does not go through it.
 */
@Component({
  selector: 'chat-messages',
  imports: [
    ChatAvatarComponent,
    ChatMessageComponent,
    IconComponent,
    ReversePipe,
    SpinnerComponent,
  ],
  templateUrl: './chat-messages.html',
  host: { class: 'chat-messages' },
})
export class ChatMessagesComponent {
  protected readonly chat = inject(ChatService);
  protected readonly messageTypes = ChatMessageType;
  protected readonly items = toSignal(this.chat.messages$, { requireSync: true });
  protected readonly buttons = toSignal(this.chat.botButtons$);
  protected readonly isTyping = toSignal(this.chat.isEmployeeTyping$);
  protected readonly keepScrolllAtBottom = signal(true);
  /** The link of a pressed button is being looked up. */
  protected readonly isNavigating = signal(false);

  private readonly _files = inject(ChatFileService);
  private readonly _viewer = inject(ChatImageViewerService);
  private readonly _adLinks = inject(AdLinkService);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  private readonly _injector = inject(Injector);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();
  private readonly _list = viewChild.required<ElementRef<HTMLElement>>('list');

  constructor() {
    this.chat.messages$.pipe(takeUntilDestroyed()).subscribe(() => {
      const action = this.chat.latestAction;
      const follows = action !== ChatLatestAction.history && this.keepScrolllAtBottom();
      if (action === ChatLatestAction.user || follows) this.scrollToBottom();
      // A list too short to scroll could never ask for its history.
      this._afterDrawing(({ scrollHeight, clientHeight }) => {
        if (clientHeight && scrollHeight <= clientHeight) this.chat.sendGetHistoryMessage();
      });
    });
    this.chat.botButtons$.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.keepScrolllAtBottom()) this.scrollToBottom();
    });
    this._afterDrawing((list) =>
      fromEvent(list, 'scroll', { passive: true })
        .pipe(auditTime(SCROLL_SAMPLING), takeUntilDestroyed(this._destroyed))
        .subscribe(() => this._onScroll(list)),
    );
    this._destroyed.onDestroy(() => this._viewer.close());
  }

  protected scrollToBottom(): void {
    this._afterDrawing((list) => {
      list.scrollTop = 0;
      this.keepScrolllAtBottom.set(true);
    });
  }

  protected handleBotButtonClick(button: KeyboardButton): void {
    if (!button.payload || !this.buttons()) return;
    if (!button.url) return this.chat.sendButtonPressedMessage(button);
    this.isNavigating.set(true);
    this._adLinks
      .getConvertedLink(button.url)
      .pipe(
        takeUntilDestroyed(this._destroyed),
        finalize(() => this.isNavigating.set(false)),
      )
      .subscribe((link) => {
        if (link) this.chat.sendButtonPressedMessage(button);
        this._open(link);
      });
  }

  protected handleTextMsgClick(event: Event): void {
    const address = (event.target as Element).closest('a')?.href;
    // The phone itself dials a number and writes a letter.
    if (!address || checkLink(address)?.kind === 'app') return;
    event.preventDefault();
    this._adLinks
      .getConvertedLink(address)
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe((link) => this._open(link));
  }

  protected downloadFile(message: ChatFileMessageModel): void {
    if (!message.url || message.isDownloading) return;
    if (message.isImage && !this._isPhone) return this._viewer.show(message.url);
    message.isDownloading = true;
    this._files
      .openFile(message.name, message.url)
      .pipe(
        this._untilPageLeft(),
        takeUntilDestroyed(this._destroyed),
        finalize(() => (message.isDownloading = false)),
      )
      .subscribe();
  }

  protected rateOperator(item: ChatRatingMessageModel, value: '0' | '1'): void {
    if (!item.isRated) this.chat.sendRateMessage(item, value);
  }

  private _open(link: string): void {
    this._links.checkLinkAndOpen(link, undefined, { asRoot: true });
  }

  private _onScroll({ scrollTop, scrollHeight, clientHeight }: HTMLElement): void {
    const fromNewest = Math.abs(scrollTop);
    this.keepScrolllAtBottom.set(fromNewest <= BOTTOM_THRESHOLD);
    if (scrollHeight - clientHeight - fromNewest < HISTORY_THRESHOLD)
      this.chat.sendGetHistoryMessage();
  }

  private _afterDrawing(work: (list: HTMLElement) => void): void {
    afterNextRender(() => work(this._list().nativeElement), { injector: this._injector });
  }
}
