/*
 * Opens feeds in the whole application through `Cabinet`, and checks what the client reads and
 * where the buttons lead. The bank's answer is set before the address is entered, because the page
 * asks for its messages as soon as it is built.
 */
import { getDebugNode } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { ChatsNotificationComponent } from './feed-page';

const match = 'models/lyvFcmService server/GetPushHistoryGroup';

describe('a feed', () => {
  const cabinet = new Cabinet();

  // All three answers must end in the failure text with its retry button, not in a feed without
  // messages.
  it.each(['empty', 'declined', 'code-one'])('tells the reply "%s" from "none"', async (answer) => {
    await cabinet.bank.next({ match, answer });
    await cabinet.enter('demo', '/cabinet/chats/news');
    await cabinet.sees('Не удалось загрузить сообщения');
    await cabinet.tap('Повторить');
    await cabinet.sees('Как распознать мошенника');
  });

  it('shows a lone message that comes without its lists', async () => {
    // `buttons` and `history` are single objects here, where the types have arrays;
    // `readPushHistory` makes lists of them before the page sees them.
    const buttons = { title: 'Перевести', url: '/cabinet/transfer', actionType: 'out' };
    const history = { ID: 1, messid: 1, date: '2026-03-01', title: 'Одно', body: '', buttons };
    const body = { data: { response: { pushHistory: { groupid: 3, history } } } };
    await cabinet.bank.next({ match, answer: 'body', body });
    await cabinet.enter('demo', '/cabinet/chats/news');
    await cabinet.sees('Одно');
    expect(cabinet.button('Перевести')).toBeDefined();
  });

  it('shows what has come while the client was elsewhere', async () => {
    await cabinet.enter('demo', '/cabinet/chats/news');
    await cabinet.sees('Как распознать мошенника');
    await cabinet.bank.tell('push', { text: 'Новый вклад', group: 3 });
    const page = getDebugNode(cabinet.all('app-chats-notification')[0]);
    // Called by hand in place of a return to the page. The hook reads the news from its second
    // call on.
    (page?.componentInstance as ChatsNotificationComponent).ionViewWillEnter();
    await cabinet.sees('Новый вклад');
  });

  it.each([
    ['Перевести', 'news', '/cabinet/transfer', '/cabinet/chats/news'],
    ['Выбрать категории', 'tri-star', '/cabinet/main/loyalty', '/cabinet/chats'],
  ])('follows the button "%s"', async (button, feed, address, behind) => {
    await cabinet.enter('demo', '/cabinet/payment');
    const visited = TestBed.inject(RoutingState);
    visited.loadRouting();
    await cabinet.open('/cabinet/chats');
    await cabinet.open(`/cabinet/chats/${feed}`);
    await cabinet.tap(button);
    await cabinet.until(() => {
      expect(cabinet.url).toContain(address);
      // The rows differ in what lies behind: the feed itself after the transfer, the hub after the
      // categories, though a feed was open in both.
      expect(visited.getPreviousUrl()).toBe(behind);
    });
  });
});
