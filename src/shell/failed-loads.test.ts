/*
 * Walks through the cabinet's pages while a simulated bank fails, answers with nothing or stays
 * silent, and checks that each page admits it and recovers at a retry. A table maps addresses to a
 * text that appears only with real data; words in capitals in the addresses are filled in from the
 * client's books. Further tests look at loaders that must go away in a silence, at transfers that
 * can do without some answers, and at a failure that must not pass for a missing connection to a
 * service. The outage is a switch on the shared cabinet, so the moment at which it is turned
 * matters.
 */
import { TestBed } from '@angular/core/testing';
import { Cabinet } from '@bank/shell/testing/cabinet';

/**
 * The few fields of the bank's books that the tests use to build addresses.
 */
interface Books {
  accounts: { number: string }[];
  deposits: { account: string }[];
  cards: { pan: string; hash: string }[];
  operations: { way?: string; amount: number; orderId?: string }[];
}

/**
 * Spread into a call of next together with a match, it makes the bank break down on that one
 * question while the others are answered.
 */
const breakdown = { answer: 'fail', errorCode: 'PLATFORM_INTERNAL_ERROR' };

/** A transfer is made without them when they fail; one to a phone asks for all of them. */
const cardAids = ['models/lyvSberHubService server/IsOnline'];
const phoneAids = [
  ...cardAids,
  'payments/FpsNspk/Model server/getLocalRecipientsForAlias',
  'payments/FpsNspk/Model server/getDefaultBankForAlias',
];

/** A loader over the page, or the pale shapes of what is to come. */
const WAITING = '[aria-label="Загрузка"]';

/** Its pages stand behind a question to the bank, which is asked at the entrance. */
const SECTION = '/cabinet/self-employed/main';

/** Here a reply without a list means that there is none. */
const [TAXES, DEBTS] = ['/tax-pay/tax-list', '/tax-pay/penalty-debt-list'];
const CARD_KINDS = '/card/create';
/**
 * The tails left out of the 'empty' round, where a reply without content is a valid answer and no
 * retry is offered. They are compared without their root, so a page with the same tail under
 * another root would be left out too.
 */
const mayBeSilent = [TAXES, DEBTS, CARD_KINDS];

/** Each page, and what it shows once the bank has answered. */
const pages: Record<string, Record<string, string>> = {
  '/cabinet/main': {
    '': 'На отпуск',
    '/accounts-and-cards': 'На отпуск',
    '/credits-and-deposits': 'Ипотека на готовое жильё',
    [CARD_KINDS]: 'Дебетовая карта',
    '/card/create/new/choose-card': 'На каждый день',
  },
  '/cabinet/main/card/create/new/MIR_DAILY': {
    '/info': 'Преимущества',
    '/more-about': 'Срок действия',
    '/design': 'Северное сияние',
  },
  '/cabinet/main/account/ACCOUNT': {
    '': 'Доступно',
    '/info': 'Дата открытия',
    '/requisites': 'Корреспондентский счёт',
    '/setting': 'Переименовать',
    '/history': 'Продукты у дома',
  },
  '/cabinet/main/deposit/DEPOSIT': {
    '': 'До закрытия осталось',
    '/info': 'Сумма вклада',
    '/close': 'Счет зачисления',
    '/history': 'Пополнение вклада',
  },
  '/cabinet/main/deposit-create-list': {
    '': 'Подбор вклада',
    '/deposit-selection': 'Пополняемый',
    '/NAKOPI': 'Вклады застрахованы',
    '/NAKOPI/deposit-open': 'Источник списания',
    '/NAKOPI/deposit-open/info': 'Частичное снятие',
  },
  '/cabinet/main/card/CARD': {
    '': 'Блокировать карту',
    '/info': 'Дебетовая карта',
    '/secret-info': 'Держатель карты',
    '/requisites': 'Корр. счет',
    '/change-pin': 'Придумайте ПИН-код',
    '/setting': 'Переименовать',
    '/setting/notifications': 'Все операции по карте',
    '/cashback': 'Кешбэк за каждую покупку',
    '/rename': 'Новое название карты',
    '/reissue': 'Карта повреждена',
    '/history': 'Продукты у дома',
  },
  '/cabinet/main/card/plastic-CARD': {
    '/setting/limits': 'Снятие наличных',
    '/change-limit/101': 'Вам доступно максимальное значение',
  },
  '/cabinet/main/credit/1761190': {
    '': 'До закрытия осталось',
    '/info': 'Кредитный договор',
    '/payment-schedule': 'Осталось выплатить',
    '/early-repayment': 'Вид погашения',
    '/restructuring': 'Оставить заявку',
    '/free-periods': 'Льготных периодов сейчас нет',
    '/history': 'Погашение кредита',
    '/additional-info': '16.4 %',
    '/documents': 'Индивидуальные условия договора',
  },
  '/cabinet/main/credit/my-cases/CASE': {
    '': 'Кредит наличными',
    '/about': 'Продолжить оформление',
    '/debt-load-indicator-signing': 'Шаг 1 из 2',
    '/credit-documents-signing': 'График платежей',
  },
  '/cabinet/main/credit-create-list': {
    '': 'Ипотека',
    '/12/select': 'Новый автомобиль',
    '/1101': 'Информация о потребительском кредите',
    '/1101/create-order': 'Шаг 1 из 5',
  },
  '/cabinet/main/settings': {
    '/client-info': 'maria.sokolova@example.com',
    '/client-info/email': 'Изменить',
    '/client-info/passport': 'Здесь можно обновить',
    '/security/test': 'Вопрос 1 из 3',
    '/security/codeword': 'Если функция включена',
    '/notifications': 'Активно для',
    '/notifications/account/ACCOUNT': 'Уведомления подключены',
    '/visa': 'Добавить номер телефона',
    '/auth-methods/login': 'Любое слово',
    '/auth-methods/login-and-password': 'Любое слово',
    '/fast-payment-system': 'Счет для зачисления средств',
    '/me-to-me': 'Банк «Берег»',
    '/fps-connection': 'Сервис СБПэй не подключен',
    '/fps-subscribe-list': 'Кинотеатр «Экран»',
    '/fps-subscribe-list-item?token=sub-3140': 'Ежемесячная подписка',
  },
  '/cabinet/main/loyalty': {
    '': 'История бонусов',
    '/partners': 'Льняная улица',
    '/partners/search/cashback': 'Азбука чая',
    '/partners/accruals': 'За участие в акциях',
    '/partners/category/1': 'Ярмарка.Онлайн',
    '/partners/detail/101': 'Ярмарка.Онлайн',
    '/cashback/account/ACCOUNT/1': 'Категория в',
    '/cashback/bonus-history': 'Продукты у дома',
    '/additional-info/about': 'Как начисляются бонусы',
    '/additional-info/how-get-more': 'Выберите свою категорию',
  },
  '/cabinet/transfer': {
    '/create/my-account': 'Источник списания',
    '/internal/to-account': 'Счет зачисления',
    '/external/to-card': 'Карта зачисления',
    '/phone/fast-payment-system': 'Телефон получателя',
    '/visa/visa-service': 'Телефон получателя',
    '/kgz-create': 'Номер телефона получателя',
    '/payment-order/create-new': 'Детали платежа',
    '/payment-order/create/self': 'Счёт получателя',
    '/payment-order/create/tax': 'Код бюджетной классификации',
    '/repeat/SENT-card': 'Карта зачисления',
    '/phone/fast-payment-system/SENT-phone?type=SBP_TRANSFER': 'Телефон получателя',
    '/repeat/SENT-own': 'Вклад зачисления',
    '/payment-order/repeat/new/SENT-details': 'Счет получателя',
  },
  '/cabinet/payment': {
    '': 'Мобильная связь',
    '/create/Direct||Mobile': 'Радуга',
    '/create/Direct||Internet/Direct||pautinka': 'Номер договора',
    '/repeat/SENT-vendor': 'Лицевой счёт',
  },
  '/cabinet/template': {
    '/list': 'Мой телефон',
    '/create/payment/Direct||Mobile': 'Радуга',
    '/create/payment/Direct||Internet/Direct||pautinka': 'Номер договора',
    '/create/transfer/external/to-card': 'Карта зачисления',
    '/create/transfer/transaction/ToCard/SENT-card': 'Карта зачисления',
    '/create': 'Мобильная связь',
    '/payment/5001': 'Номер телефона',
    '/transfer/303_': 'Счет зачисления',
    '/payment-order/new/304_': 'Музыкальная школа',
    '/my-house': 'Квартира родителей',
    '/my-house/50771': 'Квартира на Сущёвском',
    '/my-house/50771/edit': 'Название дома',
  },
  '/cabinet/chats': {
    '': 'Три Звезды',
    '/notification': 'Списание',
    '/news': 'Переводы по номеру телефона',
  },
  '/cabinet/other': {
    '/about-app': '8 800 000-19-26',
    '/currency-exchange': 'Курс банка для обмена наличной валюты',
    '/statments/account-statement/account': 'Выберите счет',
    '/statments/requisites': 'Текущий счёт',
    '/statments/percent': 'Выберите договор',
    '/statments/credits': 'Справка о закрытых кредитах.pdf',
    '/statments/movements': 'Текущий счёт',
    '/statments/balance': 'Текущий счёт',
  },
  '/cabinet/self-employed': {
    '/register/become': 'Серия и номер паспорта',
    '/register/already': 'Дата рождения',
  },
  [SECTION]: {
    '/income-information': 'Рассчитанный налог',
    '/personal-data': 'Регион деятельности',
    '/check-create/statement': 'Текущий счёт',
    '/autopay': 'Источник списания',
    [TAXES]: '₽',
    [DEBTS]: '₽',
  },
};

// The limit is this long because one test takes a whole section: every page in it is opened up to
// three times, each with a new sign-in.
describe('when the bank is out of order', { timeout: 120_000 }, () => {
  const cabinet = new Cabinet();
  // Finds the buttons by a word in their text. A page may have several, one for each part that
  // failed to load.
  const retry = () =>
    cabinet.all('button').filter(({ textContent }) => /Повторить|Попробовать/.test(textContent));

  // Makes an application for a loan and moves it through two statuses, one after the other, so
  // that the pages for signing have a case to show. The id returned takes the place of CASE in an
  // address.
  async function approvedCase(): Promise<string> {
    const loan = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
    const { id } = await cabinet.bank.ask<{ id: string }>('credit-application', loan);
    for (const status of ['ПРОВЕРЕН', 'НА ОФОРМЛЕНИИ']) {
      await cabinet.bank.tell('credit-case', { client: 'demo', status });
    }
    return id;
  }

  async function closeDialogs(): Promise<void> {
    // Goes back once per attempt and then lets the expectation fail, so that until tries again.
    // Dialogs lying over one another are closed one by one, and the first attempt that finds none
    // ends the loop.
    await cabinet.until(() => {
      const hasDialog = cabinet.has('[role="dialog"], [role="alertdialog"]');
      if (hasDialog) cabinet.back();
      expect(hasDialog).toBe(false);
    });
  }

  it.each(Object.entries(pages))(
    'the pages under %s say so, and show what they have at a retry',
    async (root, tails) => {
      const { accounts, deposits, cards, operations } =
        await cabinet.bank.look<Books>('books/demo');
      // Picks the first outgoing payment of the given way that has an order id. If there is none,
      // reading orderId from undefined stops the test with an error.
      const sent = (way: string) =>
        operations.filter((one) => one.way === way && one.amount < 0 && one.orderId)[0].orderId;
      // Made only for the section that needs it, and before the client enters the cabinet.
      const id = root.includes('CASE') ? await approvedCase() : '';
      // Fills in the capital words: '/cabinet/main/card/plastic-CARD' becomes 'plastic-' and the
      // card's hash, and the lower-case 'card' stays as it is. In '/repeat/SENT-phone' the word
      // after the dash is the way, so the id of a sent phone transfer goes there.
      const path = (tail: string) =>
        (root + tail)
          .replace('CASE', id)
          .replace('ACCOUNT', accounts[0].number)
          .replace('DEPOSIT', deposits[0].account)
          .replace('CARD', cards.filter(({ pan }) => pan.endsWith('4417'))[0].hash)
          .replace(/SENT-(\w+)/, (_, way: string) => `${sent(way)}`);
      await cabinet.enter('demo', '/cabinet/other');
      for (const [tail, shown] of Object.entries(tails)) {
        for (const outage of ['failed', 'empty', 'silent'] as const) {
          // Skips this round alone; the same pages still have to cope with 'failed' and 'silent'.
          if (outage === 'empty' && mayBeSilent.includes(tail)) continue;
          const page = `${tail || 'the root'}, ${outage}`;
          // A new session, in which nothing is kept.
          await cabinet.open('/cabinet/other');
          await cabinet.bank.signIn('demo');
          // The question at the entrance has to be answered while the bank still works. Otherwise
          // the outage would stop the client there, and the page under test would not be reached.
          if (root === SECTION) await cabinet.open(root);
          // Turned on after the sign-in, which needs a working bank, and before the page asks for
          // its data.
          cabinet.bank.outage = outage;
          await cabinet.open(path(tail));
          // First the offer of a retry, then the end of all loaders. Only then does the absence of
          // the text below mean something, as a page still loading would not show it either.
          await cabinet.until(() => expect(retry(), page).not.toHaveLength(0));
          await cabinet.until(() => expect(cabinet.all(WAITING), page).toHaveLength(0));
          expect(cabinet.text, page).not.toContain(shown);

          // A retry shares the end of what was asked for last, still in the silence.
          if (outage === 'silent') await new Promise((ended) => setTimeout(ended, 350));
          // The bank has to work again before the buttons are clicked, or the retry would fail
          // like the first load.
          cabinet.bank.outage = undefined;
          await closeDialogs();
          // The buttons are looked up anew once the dialogs are gone, so those of a closed dialog
          // are not among them. All are clicked, as the expected text may belong to any of the
          // failed parts.
          for (const button of retry()) button.click();
          await cabinet.until(() => expect(cabinet.text, page).toContain(shown));
        }
      }
    },
  );

  /** The taps on a page after which it reads under a loader; a text follows the name of its field. */
  it.each([
    ['main', 'Мой дом'],
    ['main', 'Бонусы за покупки'],
    ['main/account/ACCOUNT/requisites', 'Отправить реквизиты', 'Сформировать PDF'],
    ['main/account/ACCOUNT/history', 'Скачать'],
    ['main/account/ACCOUNT/operationsInquiry', 'Сформировать'],
    ['main/card/CARD/requisites', 'Отправить реквизиты', 'Сформировать PDF'],
    ['main/card/CARD/reissue', 'Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'],
    ['main/card/VIRTUAL', 'Отключены'],
    ['main/credit/1761190/documents', 'График платежей'],
    ['main/credit/1761190/restructuring', 'Оставить заявку'],
    [
      'main/credit/1761190/early-repayment',
      'Вид погашения',
      'уменьшить платеж',
      'Сумма погашения: 20000',
      'Посмотреть график',
    ],
    ['main/credit-create-list/1101/create-order', 'График платежей'],
    ['main/credit-create-list/1101/create-order', 'Продолжить'],
    [
      'main/credit-create-list/1101/create-order',
      ...['Продолжить', 'Продолжить'],
      ...['Образование', 'Высшее', 'Занятость', 'Свой бизнес'],
      ...['Согласен на обработку', 'Согласен на запрос', 'Продолжить'],
      ...['Подтверждаю, что сведения', 'Продолжить'],
    ],
    ['main/settings/visa', 'Добавить номер телефона'],
    ['transfer/select-target', 'Ольга'],
    ['payment', 'Мой дом'],
    ['payment/create/Direct||Internet/Direct||pautinka', 'Номер договора: 12345678', 'Продолжить'],
    ['template/payment/5001', 'К оплате'],
    ['template/list', 'Водоканал', 'Удалить автоплатеж'],
    ['other/currency-exchange', 'Сумма покупки: 100'],
    ['other/statments', 'Об уплаченных процентах'],
    ['other/statments/balance', 'Сформировать'],
  ])('no loader lies over %s for longer than a read is waited for', async (path, ...steps) => {
    const { accounts, cards } = await cabinet.bank.look<Books>('books/demo');
    // Unlike in the test above, the cards are taken by position: CARD is the first in the books
    // and VIRTUAL the second.
    const page = path
      .replace('ACCOUNT', accounts[0].number)
      .replace('CARD', cards[0].hash)
      .replace('VIRTUAL', cards[1].hash);
    // The main page has the loyalty standing before anybody needs it, unless this question fails.
    if (steps[0].startsWith('Бонусы')) {
      // Has to be arranged before the client enters, because the main page asks this question as
      // it opens.
      await cabinet.bank.next({ match: 'client get_client_info', ...breakdown });
    }
    await cabinet.enter('demo', `/cabinet/${page}`);
    for (const [at, step] of steps.entries()) {
      // 'Сумма погашения: 20000' is split into the field's name and the text to type. A step
      // without a colon and space leaves text undefined and is tapped instead.
      const [name, text] = step.split(': ');
      // Waits for the step's name anywhere in the markup, attributes included, and for the loaders
      // to be gone, so that a tap does not come too early.
      await cabinet.until(() => {
        expect(document.body.innerHTML).toContain(name);
        expect(cabinet.all(WAITING)).toHaveLength(0);
      });
      // The silence starts just before the last step. The steps before it need answers, or the
      // form would not get that far.
      if (at === steps.length - 1) cabinet.bank.outage = 'silent';
      await (text ? cabinet.fill(name, text) : cabinet.tap(name));
      // The page to which it leads may have a button of the same name.
      TestBed.tick();
    }
    // The loader has to be seen first. Without this wait the next one could pass before the loader
    // had appeared, and would prove nothing.
    await cabinet.until(() => expect(cabinet.has('.loader')).toBe(true));
    await cabinet.until(() => expect(cabinet.has('.loader')).toBe(false));
  });

  // Each row has a number to type, the page that must open for it, and the questions that fail on
  // the way. The phone number takes two more of them than the card.
  it.each([
    ['+7 913 555-70-81', '/cabinet/transfer/select-sber-hub', phoneAids],
    ['4111 1111 1111 1111', '/cabinet/transfer/external/to-card', cardAids],
  ])('a transfer to %s goes on without what it can do without', async (number, page, aids) => {
    await cabinet.enter('demo', '/cabinet/transfer/select-target');
    // Waits until the page has its content, so that the failures arranged next are not spent on
    // its own loading.
    await cabinet.sees('Ольга');
    for (const match of aids) {
      await cabinet.bank.next({ match, ...breakdown });
    }
    await cabinet.fill('Номер телефона или карты', number);
    await cabinet.tap('Продолжить');
    // Arriving at the form is the proof: with a failed side question taken for a fatal one, the
    // client would stay where the number was typed.
    await cabinet.until(() => expect(cabinet.url).toContain(page));
  });

  it('a service is not called unconnected because the bank could not tell', async () => {
    await cabinet.enter('demo', '/cabinet/transfer');
    // Breaks the question about the client's connection itself. The page then knows neither yes
    // nor no, and has to report the failure.
    await cabinet.bank.next({ match: 'payments/FpsNspk/Model server/getAliasList', ...breakdown });
    await cabinet.tap('По номеру телефона');
    await cabinet.tap('Пополнить со счета в другом банке');
    await cabinet.sees('Возникли технические проблемы');
    // Checked after the failure is on the screen, when the page has already made up its mind;
    // earlier, the absence of this text would say nothing.
    expect(cabinet.text).not.toContain('Сервис не подключен');
  });
});
