import { Cabinet } from '@bank/shell/testing/cabinet';

interface Books {
  accounts: { number: string }[];
  deposits: { account: string }[];
  cards: { pan: string; hash: string }[];
}

/** Each page, and what it shows once the bank has answered. */
const pages: Record<string, Record<string, string>> = {
  '/cabinet/main/account/ACCOUNT': {
    '': 'Доступно',
    '/info': 'Дата открытия',
    '/requisites': 'Корреспондентский счёт',
    '/setting': 'Переименовать',
    '/history': 'Книжный на Лесной',
  },
  '/cabinet/main/deposit/DEPOSIT': {
    '': 'До закрытия осталось',
    '/info': 'Сумма вклада',
    '/close': 'Счет зачисления',
    '/history': 'Пополнение вклада',
  },
  '/cabinet/main/deposit-create-list': {
    '': 'Подбор вклада',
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
    '/history': 'Книжный на Лесной',
  },
  '/cabinet/main/credit/Cr5061190': {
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
  '/cabinet/main/credit-create-list': {
    '': 'Ипотека',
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
  },
  '/cabinet/main/loyalty': {
    '': 'История бонусов',
    '/partners': 'Льняная улица',
    '/partners/search/cashback': 'Азбука чая',
    '/partners/accruals': 'За участие в акциях',
    '/cashback/account/ACCOUNT/1': 'Категория в',
    '/cashback/bonus-history': 'Льняная улица',
    '/additional-info/about': 'Как начисляются бонусы',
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
  },
  '/cabinet/payment/create': {
    '/Direct||Mobile': 'Радуга',
    '/Direct||Internet/Direct||pautinka': 'Номер договора',
  },
  '/cabinet/template': {
    '/list': 'Мой телефон',
    '/create/payment/Direct||Mobile': 'Радуга',
    '/create/payment/Direct||Internet/Direct||pautinka': 'Номер договора',
    '/create/transfer/external/to-card': 'Карта зачисления',
    '/payment/5001': 'Номер телефона',
    '/transfer/303_': 'Счет зачисления',
    '/payment-order/new/304_': 'Музыкальная школа',
  },
};

describe('when the bank is out of order', { timeout: 120_000 }, () => {
  const cabinet = new Cabinet();
  const retry = () =>
    cabinet.all('button').filter(({ textContent }) => /Повторить|Попробовать/.test(textContent));

  async function closeDialogs(): Promise<void> {
    await cabinet.until(() => {
      const hasDialog = cabinet.has('[role="dialog"], [role="alertdialog"]');
      if (hasDialog) cabinet.back();
      expect(hasDialog).toBe(false);
    });
  }

  it.each(Object.entries(pages))(
    'the pages under %s say so, and show what they have at a retry',
    async (root, tails) => {
      const { accounts, deposits, cards } = await cabinet.bank.look<Books>('books/demo');
      const path = (tail: string) =>
        (root + tail)
          .replace('ACCOUNT', accounts[0].number)
          .replace('DEPOSIT', deposits[0].account)
          .replace('CARD', cards.filter(({ pan }) => pan.endsWith('4417'))[0].hash);
      await cabinet.enter('demo', '/cabinet/other');
      for (const [tail, shown] of Object.entries(tails)) {
        for (const outage of ['failed', 'empty'] as const) {
          const page = `${tail || 'the root'}, ${outage}`;
          // A new session, in which nothing is kept.
          await cabinet.open('/cabinet/other');
          await cabinet.bank.signIn('demo');
          cabinet.bank.outage = outage;
          await cabinet.open(path(tail));
          await cabinet.until(() => expect(retry(), page).not.toHaveLength(0));
          expect(cabinet.text, page).not.toContain(shown);

          cabinet.bank.outage = undefined;
          await closeDialogs();
          for (const button of retry()) button.click();
          await cabinet.until(() => expect(cabinet.text, page).toContain(shown));
        }
      }
    },
  );
});
