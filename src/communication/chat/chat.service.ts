import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, delay, filter, Subscription, take, timer } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { BotKeyboard } from './bot-keyboard';
import { ChatConnection } from './chat-connection';
import { ChatFileService } from './chat-file.service';
import { ChatFileMessageModel, ChatInfoMessageModel, ChatItem, ChatMessage } from './chat-items';
import { ChatRatingMessageModel, ChatTextMessageModel, isFromBank, isMessage } from './chat-items';
import { findDouble, withItems } from './chat-list';
import { CHAT_STATE_TEXTS, CHAT_SWITCH_TO_BOT_TEXT, ChatCreatorType } from './chat-records';
import { ChatEmployee, ChatLatestAction, ChatMessageType, ChatStatus } from './chat-records';
import { IncomingRecord, KeyboardButton, outgoing, OutgoingRecord } from './chat-records';
import { ReceivedMessage, ResultRecord } from './chat-records';

const TYPING_LIFETIME = 3000;
const ANSWER_PAUSE = 800;
const BUTTONS_PAUSE = 500;
const SWITCH_PAUSE = 500;
const HISTORY_PAGE = 10;
const NOT_GIVEN = 'Не заполнено';

/** The talk with the bank: one list out of the service's records, and all that the client sends. */
@Service({ autoProvided: false })
export class ChatService extends ChatConnection {
  private readonly _files = inject(ChatFileService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _keyboard = new BotKeyboard();
  private readonly _openedAt = new Date();

  /** Oldest first. Every addition makes a new list; an item's own marks change in place. */
  readonly messages$ = new BehaviorSubject<readonly ChatItem[]>([]);
  readonly isEmployeeTyping$ = new BehaviorSubject(false);
  readonly botButtons$ = this._keyboard.buttons$.asObservable();
  @tracked accessor currentEmployee: ChatEmployee | undefined;
  @tracked accessor isHistoryReqAllowed = false;
  @tracked accessor isLoadingHistory = false;
  latestAction?: ChatLatestAction;

  private _status?: ChatStatus;
  private _earliest?: ReceivedMessage;
  private _history?: { correlationId: string; isAccepted: boolean };
  private _typing?: Subscription;
  private readonly _heldBack: ChatItem[] = [];
  /** Not sent yet: they wait for the next first update. */
  private readonly _unsent: OutgoingRecord[] = [];
  /** The correlation identifiers of what has left over the present connection. */
  private readonly _sent = new Set<string>();

  sendTextMessage(content: string): void {
    const item = new ChatTextMessageModel(content);
    this._add([item]);
    this._askForOperator();
    this._send(outgoing(ChatMessageType.text, { content }, item.correlationId));
  }

  sendFileMessage(file: File): void {
    const item = new ChatFileMessageModel(file.name);
    this._add([item]);
    if (!this.visitor) return item.settle(true);
    this._askForOperator();
    this._files
      .uploadFile(file, this.visitor.endpoints.upload, this.visitor.visitorToken)
      .pipe(takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: ({ name, url }) => {
          item.url = url;
          this._send(outgoing(ChatMessageType.file, { name, url }, item.correlationId));
        },
        error: () => item.settle(true),
      });
  }

  sendButtonPressedMessage({ payload }: KeyboardButton): void {
    this._keyboard.clear();
    this._keyboard.isPaused = true;
    this._after(ANSWER_PAUSE, () => {
      this._keyboard.isPaused = false;
      this._add(this._heldBack.splice(0));
      this._after(BUTTONS_PAUSE, () =>
        this._status === 'aiBot' ? this._keyboard.showWaiting() : this._keyboard.clear(),
      );
    });
    this._send(outgoing(ChatMessageType.buttonPressed, { payload }));
  }

  sendTypingMessage(content: string): void {
    if (this._status === 'assigned') this.transmit(outgoing(ChatMessageType.typing, { content }));
  }

  sendGetHistoryMessage(): void {
    if (!this.isReady || !this.isHistoryReqAllowed || this._history) return;
    const messageId = this._earliest?.id;
    const record = outgoing(ChatMessageType.getHistory, { offset: HISTORY_PAGE, messageId });
    if (!this.transmit(record)) return;
    this._history = { correlationId: record.correlationId, isAccepted: false };
    this.isLoadingHistory = true;
  }

  /** "1" is good, "0" bad. */
  sendRateMessage(item: ChatRatingMessageModel, value: '0' | '1'): void {
    item.close('Спасибо за оценку работы оператора.');
    this._send(outgoing(ChatMessageType.rating, { value }));
  }

  protected receive(record: IncomingRecord): void {
    switch (record.type) {
      case 'state':
        return this._onState(record.status, record.employee);
      case 'update':
        return this.isReady
          ? this._onUpdate(record.messages ?? [])
          : this._onFirstUpdate(record.messages ?? []);
      case 'result':
        return this._onResult(record);
      case 'attributesRequest':
        return this._sendAttributes();
      case 'employeeTyping':
        this._setTyping(true);
        this._typing = this._after(TYPING_LIFETIME, () => this._setTyping(false));
    }
  }

  private get _list(): readonly ChatItem[] {
    return this.messages$.value;
  }

  private _onState(status: ChatStatus, employee?: ChatEmployee): void {
    if (status === 'unassigned') {
      if (this._list.length) this._askForRating();
      if (this.config?.Is_bot_active) this._switchToBot();
    } else if (status !== 'aiBot' && status !== this._status) {
      const text = CHAT_STATE_TEXTS[status];
      if (text && this._list.length) this._add([new ChatInfoMessageModel(text)]);
      this._keyboard.clear();
    }
    this.currentEmployee = status === 'assigned' ? employee : undefined;
    this._status = status;
    this._setTyping(false);
  }

  /** Settles what the last connection has left open, and sends what has waited. */
  private _onFirstUpdate(messages: ReceivedMessage[]): void {
    this._endHistory();
    const isJoined = messages.some((message) => findDouble(this._list, message));
    if (messages.length && !isJoined) {
      // More has been said than the update holds: what was listed would lie beyond a hole.
      this._earliest = undefined;
      this.messages$.next(this._list.filter((item) => !isMessage(item) || item.id === undefined));
    }
    if (messages.length) this.isHistoryReqAllowed = true;
    this._take(messages);
    for (const correlationId of this._sent) {
      const item = findDouble(this._list, { correlationId });
      if (item?.isPending) item.settle(true);
    }
    this._sent.clear();
    this.becomeReady();
    for (const record of this._unsent.splice(0)) this._send(record);
  }

  private _onUpdate(messages: ReceivedMessage[]): void {
    if (this._history?.isAccepted) {
      this._endHistory();
      if (!messages.length) this.isHistoryReqAllowed = false;
    }
    this._take(messages);
  }

  private _take(messages: ReceivedMessage[]): void {
    const [first] = messages;
    if (!first) return;
    if (!this._earliest || first.createdAt < this._earliest.createdAt) this._earliest = first;
    const isBot = this._status === 'aiBot';
    const items: ChatItem[] = [];
    for (const message of messages) {
      if (message.creator.type === ChatCreatorType.system) continue;
      // A repeated message does not bring back buttons that have been pressed.
      if (isBot && message.keyboard?.buttons && !findDouble(this._list, { id: message.id })) {
        this._keyboard.apply(message);
      }
      const item = this._itemOf(message);
      if (!item) continue;
      const isHeld = isBot && this._keyboard.isPaused && item.createdAt > this._openedAt;
      (isHeld && !item.isOwn ? this._heldBack : items).push(item);
    }
    this._add(items);
  }

  private _itemOf(message: ReceivedMessage): ChatMessage | undefined {
    const names = {
      bot: this.config?.Bot_name || 'Чат-бот ЛЮВ',
      operator: this.config?.Default_operator_name || 'Оператор',
    };
    if (message.type === ChatMessageType.text)
      return ChatTextMessageModel.fromReceived(message, names);
    return message.type === ChatMessageType.file
      ? ChatFileMessageModel.fromReceived(message, names)
      : undefined;
  }

  private _onResult({ correlationId, sentMessage, error }: ResultRecord): void {
    const hasFailed = !!error?.length;
    this._sent.delete(correlationId);
    findDouble(this._list, { correlationId })?.settle(hasFailed, sentMessage?.id);
    if (this._history?.correlationId !== correlationId) return;
    if (hasFailed) this._endHistory();
    else this._history.isAccepted = true;
  }

  private _endHistory(): void {
    this._history = undefined;
    this.isLoadingHistory = false;
  }

  private _add(batch: readonly ChatItem[]): void {
    const list = withItems(this._list, batch);
    if (list === this._list) return;
    const last = batch[batch.length - 1];
    const isAnswered = list.at(-1) !== this._list.at(-1) && isFromBank(list.at(-1));
    const isOwn = batch.length === 1 && isMessage(last) && last.isVisitorNewMessage;
    const received =
      last.createdAt < this._openedAt ? ChatLatestAction.history : ChatLatestAction.other;
    this.latestAction = isOwn ? ChatLatestAction.user : received;
    this.messages$.next(list);
    if (isAnswered) this._setTyping(false);
  }

  private _setTyping(isTyping: boolean): void {
    this._typing?.unsubscribe();
    this.isEmployeeTyping$.next(isTyping);
    // The avatar moves on to the typing bubble.
    const last = this._list.at(-1);
    if (isFromBank(last)) last.isLastOfKind = !isTyping;
  }

  private _askForRating(): void {
    for (const item of this._list) {
      if (item.type === ChatMessageType.rating && !item.isRated) item.close('Чат завершен.');
    }
    this._add([new ChatRatingMessageModel()]);
  }

  /** Not kept for another connection, which tells the state anew. */
  private _switchToBot(): void {
    this.isLoaded$
      .pipe(filter(Boolean), take(1), delay(SWITCH_PAUSE), takeUntilDestroyed(this._destroyed))
      .subscribe(() =>
        this.transmit(outgoing(ChatMessageType.text, { content: CHAT_SWITCH_TO_BOT_TEXT })),
      );
  }

  /** Whoever writes to the bot wants a person. */
  private _askForOperator(): void {
    const payload = this._keyboard.operatorPayload;
    if (this._status !== 'aiBot' || !payload) return;
    this._send(outgoing(ChatMessageType.buttonPressed, { payload }));
    this._keyboard.clear();
  }

  private _sendAttributes(): void {
    if (!this.identity) return;
    const { name, customerId } = this.identity;
    this.transmit(
      outgoing(ChatMessageType.attributes, {
        phone: NOT_GIVEN,
        email: NOT_GIVEN,
        name: `${name} (${customerId})`,
        attributes: { 'client id': customerId },
      }),
    );
  }

  /** Sends once: now, or after the next first update. */
  private _send(record: OutgoingRecord): void {
    if (this.isReady && this.transmit(record)) this._sent.add(record.correlationId);
    else this._unsent.push(record);
  }

  private _after(time: number, work: () => void): Subscription {
    return timer(time).pipe(takeUntilDestroyed(this._destroyed)).subscribe(work);
  }
}
