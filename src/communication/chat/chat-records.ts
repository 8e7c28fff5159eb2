/*
 * Defines the records that the chat exchanges with its service, and builds those that go out.
 * Incoming ones are told apart by `type`: an update brings messages, while a result answers one
 * sent record, which it names by correlationId. An outgoing record gets a new identifier unless
 * the caller passes the one it already has.
 */
import { newGuid } from '@bank/core/utils/values';

export interface ChatConfig {
  /**
   * Must not be empty: without it the connection fails before the log-in.
   */
  TouchPoint?: string;
  Default_operator_name?: string;
  Bot_name?: string;
  /** Milliseconds from the socket's opening to its first update. */
  Time_until_timeout_error?: number;
  Is_bot_active?: boolean;
  Avatar_Url?: string;
}

export interface ChatVisitor {
  /** The bearer token of uploads. */
  visitorToken: string;
  /**
   * The log-in fails unless both addresses use an encrypted scheme or point to this machine.
   */
  endpoints: { upload: string; ws: string };
}

export enum ChatCreatorType {
  employee = 'employee',
  visitor = 'visitor',
  bot = 'bot',
  system = 'system',
}

/**
 * Shared by received messages, outgoing records and the items of the list, which use only the
 * first four.
 */
export enum ChatMessageType {
  text = 'text',
  file = 'file',
  info = 'info',
  rating = 'rating',
  buttonPressed = 'buttonPressed',
  attributes = 'attributes',
  typing = 'typing',
  getHistory = 'getHistory',
}

/** What last changed the list. */
export enum ChatLatestAction {
  history = 0,
  user = 1,
  other = 2,
}

export interface ChatEmployee {
  name?: string;
  position?: string;
  avatarUrl?: string;
}

export interface ChatCreator {
  type: ChatCreatorType;
  employee?: ChatEmployee;
}

export interface KeyboardButton {
  label: string;
  payload?: string;
  url?: string;
  isBackButton?: boolean;
}

export interface ReceivedMessage {
  id: string | number;
  correlationId?: string;
  type: ChatMessageType;
  /** Compared as it came. */
  createdAt: string | number;
  creator: ChatCreator;
  content?: string;
  name?: string;
  url?: string;
  keyboard?: { buttons?: KeyboardButton[] };
}

export type ChatStatus = 'unassigned' | 'inQueue' | 'assigned' | 'aiBot';

export interface ResultRecord {
  type: 'result';
  correlationId: string;
  sentMessage?: { id: string | number };
  /** Empty or absent on success. */
  error?: string | unknown[] | null;
}

export type IncomingRecord =
  | { type: 'state'; status: ChatStatus; employee?: ChatEmployee }
  | { type: 'update'; messages?: ReceivedMessage[] }
  | ResultRecord
  | { type: 'attributesRequest' }
  | { type: 'employeeTyping' };

export interface OutgoingRecord {
  type: ChatMessageType;
  correlationId: string;
}

export const CHAT_CLOSE_REASON = 'Session terminated by client';
export const CHAT_SWITCH_TO_BOT_TEXT = '[TECH_MESSAGE_491] Автоматический переход на чат-бота';
/**
 * The list compares the whole content, so a message is hidden only on an exact match.
 */
export const CHAT_HIDDEN_TEXTS = [CHAT_SWITCH_TO_BOT_TEXT];
/**
 * 'unassigned' and 'aiBot' have no entry, so a lookup may give undefined.
 */
export const CHAT_STATE_TEXTS: Partial<Record<ChatStatus, string>> = {
  assigned: 'Здравствуйте! Мы уже занимаемся Вашим вопросом и ответим в ближайшее время.',
  inQueue: 'Идет поиск свободного оператора.',
};

/** A random UUID: the service wants the marks of version 4 in it. */
export function createCorrelationId(): string {
  // In the 36-character form index 14 holds the version and index 19 the variant, which must be 8,
  // 9, a or b. An 'f' there gives 15 % 4 = 3 and 8 + 3 = 11, so 'b'. The other characters stay as
  // they were drawn.
  const id = newGuid();
  const variant = (8 + (parseInt(id[19], 16) % 4)).toString(16);
  return `${id.slice(0, 14)}4${id.slice(15, 19)}${variant}${id.slice(20)}`;
}

export function outgoing(
  type: ChatMessageType,
  members: object,
  correlationId = createCorrelationId(),
): OutgoingRecord {
  // The members are spread last, so a `type` or `correlationId` among them would win over the
  // arguments.
  return { type, correlationId, ...members };
}
