/*
 * Keeps one feed of messages for all clients and plays the push provider that knows which device
 * belongs to which phone. The application gets a token from `initAuthData` and shows it to the
 * provider's paths, which record or forget devices. History is read from the feed by client and
 * group, a page at a time. The `push` control adds to that same feed and puts a push into
 * `bank.messages` for each registered device of the client.
 */
import type { PushButton, PushHistoryMessage } from '@bank/communication/push/push-history';
import type { Bank } from '../bank.ts';
import { addDays, dayText } from '../books/dates.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { json, plainResponse } from '../calls/replies.ts';

/**
 * `group` refers to a `groupid` in `groups`. `picture` is a path below `/api/`; `history` puts the
 * origin in front of it.
 */
interface Posted {
  group: number;
  title: string;
  body: string;
  picture?: string;
  buttons?: PushButton[];
}

/**
 * `messid` runs through the whole feed, not per client, so one client's numbers may have gaps.
 */
interface FeedMessage extends Posted {
  login: string;
  messid: number;
  at: Date;
}

const APP_ID = 'lyv-demo';
/**
 * `initAuthData` hands this out and `byProvider` expects it back, so both have to use the same
 * value.
 */
const BEARER = 'demo-push-provider-token';
const PAGE = 10;

const groups = [
  { groupid: 1, title: 'Уведомления', groupicon: 'resources/Icons/notifications.svg' },
  { groupid: 2, title: 'Три Звезды', groupicon: 'resources/Icons/star.svg' },
  { groupid: 3, title: 'Что нового', groupicon: 'resources/Icons/campaign.svg' },
];

const inside = (title: string, path: string): PushButton => ({
  title,
  url: `https://lyv-bank.example/?from=push&adPath=${path}`,
  actionType: 'mobile',
});

/**
 * The position sets the age: `feeds` dates the first one a day back and each next one four days
 * earlier, so these four are 1, 5, 9 and 13 days old.
 */
const announcements: Posted[] = [
  {
    group: 3,
    title: 'Переводы по номеру телефона',
    body: 'Отправляйте деньги в любой банк по номеру телефона: они приходят за несколько секунд, в выходные и ночью.<br>Получателя можно выбрать из контактов, а частый перевод — сохранить как шаблон и повторять в одно касание.<br>Перед отправкой мы покажем имя получателя и комиссию.',
    buttons: [inside('Перевести', '/cabinet/transfer')],
  },
  {
    group: 2,
    title: 'Новые категории кешбэка',
    body: 'В этом месяце — <b>до 5\u00a0%</b> за покупки в аптеках, кафе и на транспорт.',
    buttons: [inside('Выбрать категории', 'loyalty')],
  },
  {
    group: 3,
    title: 'Как распознать мошенника',
    body: 'Сотрудник банка никогда не спросит код из СМС и не предложит «безопасный счет».',
    picture: 'resources/Cards/mir-blue.svg',
    buttons: [{ title: 'Подробнее', url: 'https://lyv-bank.example/security', actionType: 'out' }],
  },
  {
    group: 3,
    title: 'Номер телефона вместо номера карты',
    body: 'Подключите телефон к карте, и Вам смогут переводить по нему через Visa из любого банка.',
    buttons: [inside('Подключить номер', '/cabinet/main/settings/visa')],
  },
];

/** The provider's registrations: the client's phone by the token of a device. */
const registrations = () => new Map<string, string>();

/** Oldest first. The demo client was told of the latest operations; announcements go to everybody. */
function feeds(bank: Bank): FeedMessage[] {
  const sum = new Intl.NumberFormat('ru', { style: 'currency', currency: 'RUB' });
  // Only operations with a card are told of, and after sorting by time the last 24 remain. Amounts
  // are in hundredths: -12345 is announced as a debit of 123,45 roubles.
  const told = bank.books
    .operationsOf('demo')
    .filter(({ card }) => card)
    .map(({ at, title, amount }) => ({
      login: 'demo',
      at: new Date(at),
      group: 1,
      title: `${amount < 0 ? 'Списание' : 'Зачисление'} ${sum.format(Math.abs(amount) / 100)}`,
      body: title,
    }))
    .sort((a, b) => +a.at - +b.at)
    .slice(-24);
  const announced = bank.books.clients.flatMap(({ login }) =>
    announcements.map((one, index) => ({ ...one, login, at: addDays(bank.now(), -1 - 4 * index) })),
  );
  // Numbers are given only after both kinds are sorted together, because `history` relies on a
  // smaller `messid` being an older message.
  return [...told, ...announced]
    .sort((a, b) => +a.at - +b.at)
    .map((message, index) => ({ ...message, messid: index + 1 }));
}

/**
 * Gives the newest messages older than `after`, latest first. If a client's group held numbers 1
 * to 25, `Infinity` would give 25 to 16, then 16 would give 15 to 6, and 6 the last five. The
 * slice has to come before the reversal, or the oldest ones would be taken.
 */
function history(
  { bank, client, incoming }: Call,
  groupid: number,
  after: number,
): PushHistoryMessage[] {
  return bank
    .state(feeds)
    .filter(
      ({ login, group, messid }) => login === client.login && group === groupid && messid < after,
    )
    .slice(-PAGE)
    .reverse()
    .map(({ messid, at, title, body, picture, buttons }) => ({
      ID: `push-${messid}`,
      messid,
      date: dayText(at),
      time: at.toTimeString().slice(0, 8),
      title,
      body,
      picture: picture && `${incoming.origin}/api/${picture}`,
      buttons,
    }));
}

/**
 * The header is checked before `answer` runs, so a call with another token changes no
 * registration.
 */
const byProvider = (answer: (call: Call) => object) => (call: Call) =>
  call.header('Authorization') === `Bearer ${BEARER}`
    ? json(answer(call))
    : json({ errorText: 'Unauthorized' }, 401);

/** Push messages: the bank's feeds, and the provider that knows the phones. */
export const push: Area = {
  actions: {
    'models/lyvFcmService server/initAuthData': () =>
      plainResponse({
        success: 'true',
        responseText: '',
        appIdSD: APP_ID,
        tokenSD: BEARER,
        tbCustomerPan: '480100027',
      }),

    'models/lyvFcmService server/GetPushHistoryGroup': (call) =>
      plainResponse({
        pushHistory: groups
          .filter(({ groupid }) => ['', String(groupid)].includes(call.text('group')))
          .map((group) => ({
            ...group,
            history: history(call, group.groupid, Number(call.text('set')) || Infinity),
          })),
      }),
  },

  paths: {
    'POST /pushes/api/app/token': byProvider((call) => {
      // The `id` is the phone with its leading 7, the form the `push` control compares with.
      // Registering a token again moves the device to the new phone, while one phone may have
      // several tokens.
      const [{ id }] = call.fields['auth'] as [{ id: string }];
      call.bank.state(registrations).set(call.text('token'), id);
      return { verified: true, type: call.text('type') };
    }),
    'POST /pushes/api/app/token/delete': byProvider((call) => {
      call.bank.state(registrations).delete(call.text('token'));
      return { error: 0 };
    }),
    'POST /pushes/api/push/delivered': byProvider(() => ({ error: 0 })),
  },

  controls: {
    /** `{ login, text, title, link, group }`: into the feed, and to the client's phones. Answers how many they are. */
    push: (bank, fields) => {
      const {
        login = 'demo',
        text,
        title = 'Банк',
        link,
        group,
      } = fields as Record<string, string>;
      const messages = bank.state(feeds);
      // Numbers run from 1 without gaps and nothing is removed from the feed, so its length plus
      // one is the next free number. Appending with the present time keeps the oldest first.
      const [messid, at] = [messages.length + 1, bank.now()];
      messages.push({ login, messid, at, group: Number(group ?? 1), title, body: text });
      const to = `7${bank.books.clients.find((client) => client.login === login)?.phone}`;
      const phones = [...bank.state(registrations)].filter(([, phone]) => phone === to);
      // With no registered device the message still stays in the feed, and the answer is 0.
      for (const [token] of phones) {
        const push = { token, id: `push-${messid}`, title, link };
        bank.messages.unshift({ to, kind: 'push', text, at: at.toISOString(), push });
      }
      return phones.length;
    },
  },
};
