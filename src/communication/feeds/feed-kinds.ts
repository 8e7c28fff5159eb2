export enum ChatsListKind {
  Chat = 'chat',
  Notification = 'notification',
  News = 'news',
  TriStar = 'tri-star',
}

export interface Feed {
  kind: ChatsListKind;
  label: string;
  groupid: number;
}

/** By their routes. The hub knows a feed by its label, the feed's own page by its `groupid`. */
export const feeds = {
  notification: { kind: ChatsListKind.Notification, label: 'Уведомления', groupid: 1 },
  'tri-star': { kind: ChatsListKind.TriStar, label: 'Три Звезды', groupid: 2 },
  news: { kind: ChatsListKind.News, label: 'Что нового', groupid: 3 },
} satisfies Record<string, Feed>;
