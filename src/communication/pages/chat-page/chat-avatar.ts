import { Component, inject, input } from '@angular/core';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { ChatService } from '../../chat/chat.service';
import { ChatEmployee } from '../../chat/chat-records';

/** An employee's picture, else the bank's. */
@Component({
  selector: 'chat-avatar',
  imports: [ImageChangerDirective],
  template: `
    @let usual = chat.config?.Avatar_Url;
    @if (employee()?.avatarUrl || usual; as address) {
      <img imageChanger alt="" width="32" height="32" [src]="address" [onErrorSrc]="usual" />
    }
  `,
  host: { class: 'chat-avatar' },
})
export class ChatAvatarComponent {
  readonly employee = input<ChatEmployee>();
  protected readonly chat = inject(ChatService);
}
