import {
  computed,
  createEnvironmentInjector,
  DestroyRef,
  EnvironmentInjector,
  inject,
  Service,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, Subscription } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { AppLife } from '@bank/device/app-life';
import { ChatService } from './chat.service';
import { isMessage } from './chat-items';

/**
 * Begins and ends the talk with the chat page. Only while something that the client has sent is on its
 * way does the talk stay behind, and a page that opens meanwhile goes on with it.
 */
@Service()
export class ChatTalk {
  private readonly _parent = inject(EnvironmentInjector);
  private readonly _life = inject(AppLife);
  private _injector?: EnvironmentInjector;
  /** Open while the application is in front. */
  private _line = new Subscription();
  /** More than one when a page waits beneath another. */
  private _pages = 0;

  constructor() {
    onSessionEnd(() => this._end());
  }

  /** For a page, in its injection context. */
  open(): ChatService {
    this._line.unsubscribe();
    const injector = (this._injector ??= createEnvironmentInjector([ChatService], this._parent));
    const chat = injector.get(ChatService);
    this._line = new Subscription(() => chat.disconnect());
    this._line.add(this._life.pause$.subscribe(() => chat.disconnect()));
    this._line.add(this._life.resume$.subscribe(() => chat.reconnect()));
    chat.init();
    this._pages++;
    inject(DestroyRef).onDestroy(() => {
      if (!--this._pages && !this._line.closed) this._leave(chat, injector);
    });
    return chat;
  }

  private _leave(chat: ChatService, injector: EnvironmentInjector): void {
    const hasAny = (mark: 'isPending' | 'isErorrOccurred') =>
      chat.messages$.value.some((item) => isMessage(item) && item[mark]);
    if (!hasAny('isPending')) return this._end();
    const isSending$ = toObservable(
      computed(() => hasAny('isPending')),
      { injector },
    );
    this._line.add(
      isSending$.pipe(filter((isSending) => !isSending)).subscribe(() => {
        // What has failed meanwhile is still to be shown to the client.
        if (hasAny('isErorrOccurred')) this._line.unsubscribe();
        else this._end();
      }),
    );
  }

  private _end(): void {
    this._line.unsubscribe();
    this._injector?.destroy();
    this._injector = undefined;
  }
}
