import { Component, computed, input, output, signal } from '@angular/core';
import { formatDate, MonthNamesGenitive } from '@bank/core/dates/date-format-utils';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ChatFileMessageModel, ChatMessage } from '../../chat/chat-items';
import { ChatMessageType } from '../../chat/chat-records';
import { ChatAvatarComponent } from './chat-avatar';
import { FileTypePipe } from './chat-pipes';

/** A text or a file in its bubble. Only the bank's texts are markup. */
@Component({
  selector: 'chat-message',
  imports: [ChatAvatarComponent, FileTypePipe, IconComponent, SanitizeHtmlPipe, SpinnerComponent],
  templateUrl: './chat-message.html',
  host: {
    class: 'chat-message',
    '[class.is-own]': 'message().isOwn',
    '[class.is-last]': 'message().isLastOfKind',
  },
})
export class ChatMessageComponent {
  readonly message = input.required<ChatMessage>();
  readonly textClick = output<Event>();
  readonly fileClick = output<ChatFileMessageModel>();

  protected readonly messageTypes = ChatMessageType;
  protected readonly fileIcons = {
    pdf: { icon: 'file-pdf' },
    doc: { icon: 'file-text' },
    video: { icon: 'file-video' },
    default: { icon: 'file-other' },
  };
  /** Of a picture that could not be loaded: its name stands there instead, as for one not sent. */
  protected readonly failedUrl = signal<string | undefined>(undefined);
  protected readonly isImage = computed(() => {
    const message = this.message();
    if (message.type !== ChatMessageType.file || !message.isImage) return false;
    return message.url ? message.url !== this.failedUrl() : message.isPending;
  });
  protected readonly time = computed(() => formatDate(this.message().createdAt, 'HH:mm'));
  protected readonly day = computed(() => {
    const date = this.message().createdAt;
    return `${date.getDate()} ${MonthNamesGenitive[date.getMonth()].toLowerCase()} ${date.getFullYear()}`;
  });
}
