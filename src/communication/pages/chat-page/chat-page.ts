import { Component, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { ChatService } from '../../chat/chat.service';
import { ChatTalk } from '../../chat/chat-talk';
import { ChatFooterComponent } from './chat-footer';
import { ChatMessagesComponent } from './chat-messages';
import { ChatUnavailableComponent } from './chat-unavailable';

/** The chat with the bank. */
@Component({
  imports: [
    ChatFooterComponent,
    ChatMessagesComponent,
    ChatUnavailableComponent,
    NewHeaderComponent,
    SpinnerComponent,
  ],
  providers: [{ provide: ChatService, useFactory: () => inject(ChatTalk).open() }],
  template: `
    <new-header label="Чат с банком">
      @if (isLoaded() && !isUnavailable()) {
        <span afterLabel class="chat-page__online" role="img" aria-label="На связи"></span>
      }
    </new-header>
    @if (isUnavailable()) {
      <chat-unavailable role="main" [isTrying]="!isLoaded()" (retry)="chat.reconnect()" />
    }
    <!-- Only hidden, so that what the client has typed is there when the chat is back. -->
    <div class="chat-page__talk" role="main" [hidden]="isUnavailable()">
      <chat-messages />
      <chat-footer [disabled]="!isLoaded()" />
      @if (!isLoaded()) {
        <div class="chat-page__loader"><tv-spinner /></div>
      }
    </div>
  `,
  styleUrl: './chat-page.scss',
  host: { class: 'chat-page' },
  encapsulation: ViewEncapsulation.None,
})
export class ChatPageComponent {
  protected readonly chat = inject(ChatService);
  protected readonly isLoaded = toSignal(this.chat.isLoaded$);
  protected readonly isUnavailable = toSignal(this.chat.isUnableToConnect$);
}
