import { HttpError } from '@bank/core/requests/http-error';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { findObjectWithKey } from '@bank/core/utils/object-utils';

export enum PushButtonActionType {
  /** An address for the link opener. */
  Out = 'out',
  /** A link that carries an ad path. */
  Mobile = 'mobile',
}

export interface PushButton {
  title: string;
  url: string;
  actionType: `${PushButtonActionType}`;
}

/** A message of a feed; its title and body are markup. */
export interface PushHistoryMessage {
  /** What the phone's notification area knows it by. */
  ID: string | number;
  /** The server's own number, by which pages are asked for. */
  messid: string | number;
  /** "2026-12-26" and "18:05:00", in local time. */
  date: string;
  time: string;
  title: string;
  body: string;
  picture?: string;
  buttons?: PushButton[];
}

export interface PushHistoryGroup {
  groupid: number;
  title: string;
  /** Below the root of the bank's server. */
  groupicon?: string;
  /** Newest first. */
  history?: PushHistoryMessage[];
}

export interface PushHistory {
  pushHistory?: PushHistoryGroup[];
}

/** The reply with all its lists as lists. An empty or a refused one must not read as feeds without messages. */
export function readPushHistory(reply: PushHistory | undefined): PushHistory {
  const found = (name: string): unknown => findObjectWithKey(reply, name)?.[name];
  if (!reply || Number(found('ERRORCODE')) || (found('Result') ?? 'Approved') !== 'Approved') {
    throw HttpError.create('Не удалось загрузить сообщения');
  }
  return {
    pushHistory: rowsOf<PushHistoryGroup>(reply.pushHistory).map((group) => ({
      ...group,
      history: rowsOf<PushHistoryMessage>(group.history).map((message) => ({
        ...message,
        buttons: rowsOf<PushButton>(message.buttons),
      })),
    })),
  };
}
