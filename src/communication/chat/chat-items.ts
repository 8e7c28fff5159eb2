/*
 * Models what the chat's list holds: texts, files, notes and the request for a rating. A message
 * begins in one of two ways: the constructor alone makes the client's own, pending until it is
 * settled, while fromReceived builds the same object and then overwrites it with the service's
 * data. The correlation identifier made here is what lets the list recognise the service's echo of
 * a sent message.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { CHAT_IMAGE_EXTENSIONS, splitFileName } from './chat-file-rules';
import { ChatCreator, ChatCreatorType, ChatMessageType } from './chat-records';
import { createCorrelationId, ReceivedMessage } from './chat-records';

/** For authors without a name of their own. */
export interface DefaultNames {
  bot: string;
  operator: string;
}

export abstract class ChatItemModel {
  abstract readonly type: ChatMessageType;
  /**
   * Taken from the device's clock until the service's time replaces it. The list orders messages
   * by it.
   */
  createdAt = new Date();
}

/** A text or a file. One that is made on the phone is the client's, and pending. */
export abstract class ChatMessageModel extends ChatItemModel {
  correlationId: string | undefined = createCorrelationId();
  id?: string | number;
  displayedName?: string;
  creator: ChatCreator = { type: ChatCreatorType.visitor };
  /**
   * Marks a message made here and not received. Settling leaves it on, so findDouble can still
   * match the message by its correlationId afterwards.
   */
  isVisitorNewMessage = true;
  @tracked accessor isPending = true;
  @tracked accessor isErorrOccurred = false;
  /**
   * The list works out these three anew whenever its length changes, so a value set elsewhere does
   * not last.
   */
  @tracked accessor isFirstOfTheDay = false;
  @tracked accessor isFirstOfKind = false;
  @tracked accessor isLastOfKind = false;

  /** A file from an employee of whom nothing is known is the bot's. */
  static getCorrectCreator({ type, creator }: ReceivedMessage): ChatCreator {
    const { name, position, avatarUrl } = creator.employee ?? {};
    // One known detail is enough for the author to remain an employee.
    const isNobody = creator.type === ChatCreatorType.employee && !name && !position && !avatarUrl;
    return type === ChatMessageType.file && isNobody ? { type: ChatCreatorType.bot } : creator;
  }

  static getOperatorName({ creator }: ReceivedMessage, names: DefaultNames): string | undefined {
    // `||` makes an empty name fall back to the default as well. A visitor or the system gets no
    // name, and the list then groups by the creator's type.
    if (creator.type === ChatCreatorType.employee) return creator.employee?.name || names.operator;
    return creator.type === ChatCreatorType.bot ? names.bot : undefined;
  }

  get isOwn(): boolean {
    return this.creator.type === ChatCreatorType.visitor;
  }

  /** Ends the wait for the service's answer. */
  settle(hasFailed: boolean, id = this.id): void {
    // Without a second argument the message keeps the identifier it has.
    this.id = id;
    this.isPending = false;
    this.isErorrOccurred = hasFailed;
  }

  /**
   * Turns a freshly made message into a received one. The constructor has left it pending, with
   * the visitor as its creator and a new correlation identifier, so all of these must be
   * overwritten here. Returning `this` lets fromReceived keep the subclass's type.
   */
  protected received(message: ReceivedMessage, names: DefaultNames): this {
    this.settle(false, message.id);
    this.isVisitorNewMessage = false;
    this.correlationId = message.correlationId;
    this.createdAt = new Date(message.createdAt);
    this.creator = ChatMessageModel.getCorrectCreator(message);
    this.displayedName = ChatMessageModel.getOperatorName(message, names);
    return this;
  }
}

export class ChatTextMessageModel extends ChatMessageModel {
  readonly type = ChatMessageType.text;

  constructor(readonly content: string) {
    super();
  }

  static fromReceived(message: ReceivedMessage, names: DefaultNames): ChatTextMessageModel {
    return new ChatTextMessageModel(message.content ?? '').received(message, names);
  }
}

export class ChatFileMessageModel extends ChatMessageModel {
  readonly type = ChatMessageType.file;
  readonly fileName: string;
  readonly fileExtension: string;
  readonly isImage: boolean;
  @tracked accessor url: string | undefined;
  @tracked accessor isDownloading = false;

  constructor(
    readonly name: string,
    url?: string,
  ) {
    super();
    this.url = url;
    // 'photo.JPG' gives 'photo' and 'jpg'. The extension comes in lower case, as the list of image
    // extensions needs it.
    [this.fileName, this.fileExtension] = splitFileName(name);
    this.isImage = CHAT_IMAGE_EXTENSIONS.includes(this.fileExtension);
  }

  static fromReceived(message: ReceivedMessage, names: DefaultNames): ChatFileMessageModel {
    return new ChatFileMessageModel(message.name ?? '', message.url).received(message, names);
  }
}

export class ChatInfoMessageModel extends ChatItemModel {
  readonly type = ChatMessageType.info;

  constructor(readonly content: string) {
    super();
  }
}

export class ChatRatingMessageModel extends ChatItemModel {
  readonly type = ChatMessageType.rating;
  @tracked accessor content = 'Чат завершен.\nПожалуйста, оцените работу оператора';
  @tracked accessor isRated = false;

  close(content: string): void {
    this.isRated = true;
    this.content = content;
  }
}

export type ChatMessage = ChatTextMessageModel | ChatFileMessageModel;
export type ChatItem = ChatMessage | ChatInfoMessageModel | ChatRatingMessageModel;

/**
 * Accepts undefined, so a neighbour beyond either end of the list can be passed in unchecked.
 */
export function isMessage(item: ChatItem | undefined): item is ChatMessage {
  return item instanceof ChatMessageModel;
}

/**
 * True for the bot, an employee and the system alike: whatever the visitor did not write.
 */
export function isFromBank(item: ChatItem | undefined): item is ChatMessage {
  return isMessage(item) && !item.isOwn;
}
