import { Route, Routes } from '@angular/router';
import { ChatsListKind, feeds } from './feeds/feed-kinds';

export const chatRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'go' },
  {
    path: 'go',
    loadComponent: () =>
      import('./pages/chat-page/chat-page').then((file) => file.ChatPageComponent),
  },
];

/** A feed's page, for the route of its kind. */
export function feedRoutes(kind: keyof typeof feeds): Routes {
  const loadComponent = () =>
    import('./pages/feed-page/feed-page').then((file) => file.ChatsNotificationComponent);
  return [{ path: '', pathMatch: 'full', data: { feed: feeds[kind] }, loadComponent }];
}

const feed = (kind: keyof typeof feeds): Route => ({ path: kind, children: feedRoutes(kind) });

/** The hub, the chat and the feeds: "/cabinet/chats/…". */
export const chatsRoutes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () =>
      import('./pages/chats-list-page/chats-list-page').then((file) => file.ChatsListPageComponent),
  },
  { path: ChatsListKind.Chat, children: chatRoutes },
  feed('notification'),
  feed('news'),
  feed('tri-star'),
];
