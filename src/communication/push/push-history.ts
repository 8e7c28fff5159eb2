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
