/** The page where a road begins, and what is tapped there: names, or how they begin. */
export type Road = readonly [from: string, ...taps: string[]];

/**
 * The shortest road to each kind of page, found by the walk through everything (`npm run walk`).
 * A road without taps is an address where a session may begin.
 */
export const roads: Record<string, Road> = {
  '/cabinet/main': ['/cabinet/main'],
  '/cabinet/main/accounts-and-cards': ['/cabinet/main', 'Все'],
  '/cabinet/main/credits-and-deposits': ['/cabinet/main', 'Мои кредиты и вклады'],
  '/cabinet/main/account/:id': ['/cabinet/main', 'Текущий счёт'],
  '/cabinet/main/account/:id/info': ['/cabinet/main/account/:id', 'Дополнительная информация'],
  '/cabinet/main/account/:id/requisites': ['/cabinet/main/account/:id', 'Реквизиты'],
  '/cabinet/main/account/:id/history': ['/cabinet/main/account/:id', 'История операций'],

  '/cabinet/main/card/:id': ['/cabinet/main/accounts-and-cards', 'Дебетовая карта'],
  '/cabinet/main/card/:id/secret-info': ['/cabinet/main/card/:id', 'Реквизиты'],
  '/cabinet/main/card/:id/change-pin': ['/cabinet/main/card/:id', 'Сменить ПИН-код'],
  '/cabinet/main/card/:id/setting/limits': ['/cabinet/main/card/:id', 'Настроить лимиты'],
  '/cabinet/main/card/:id/change-limit/:limitId': [
    '/cabinet/main/card/:id/setting/limits',
    'Изменить: Покупки',
  ],
  '/cabinet/main/card/:id/cashback': ['/cabinet/main/card/:id', 'Программа лояльности'],
  '/cabinet/main/card/:id/rename': ['/cabinet/main/card/:id', 'Переименовать карту'],
  '/cabinet/main/card/:id/reissue': ['/cabinet/main/card/:id', 'Перевыпустить карту'],
  '/cabinet/main/card/:id/history': ['/cabinet/main/card/:id', 'История операций'],

  '/cabinet/main/card/create': ['/cabinet/main/card/create'],
  '/cabinet/main/card/create/new/choose-card/:cardType': [
    '/cabinet/main/card/create',
    'Виртуальная карта',
  ],
  '/cabinet/main/card/create/new/:id/info': [
    '/cabinet/main/card/create/new/choose-card/:cardType',
    'ВиртуальнаяДля покупок',
  ],
  '/cabinet/main/card/create/new/:id/more-about': [
    '/cabinet/main/card/create/new/:id/info',
    'Подробнее о карте',
  ],
  '/cabinet/main/card/create/new/:id/account': [
    '/cabinet/main/card/create/new/:id/info',
    'Продолжить',
  ],

  '/cabinet/main/deposit/:id': ['/cabinet/main/credits-and-deposits', 'Вклад'],
  '/cabinet/main/deposit/:id/info': ['/cabinet/main/deposit/:id', 'Подробнее о вкладе'],
  '/cabinet/main/deposit/:id/close': ['/cabinet/main/deposit/:id', 'Закрыть вклад'],
  '/cabinet/main/deposit/:id/history': ['/cabinet/main/deposit/:id', 'История операций'],
  '/cabinet/main/deposit-create-list': ['/cabinet/main/credits-and-deposits', 'Открыть вклад'],
  '/cabinet/main/deposit-create-list/deposit-selection': [
    '/cabinet/main/deposit-create-list',
    'Подбор вклада по параметрам',
  ],
  '/cabinet/main/deposit-create-list/deposit-selection/:id/deposit-open': [
    '/cabinet/main/deposit-create-list/deposit-selection',
    'Пополняемый',
  ],
  '/cabinet/main/deposit-create-list/:id/deposit-open': [
    '/cabinet/main/deposit-create-list',
    'Лесенка',
  ],
  '/cabinet/main/deposit-create-list/:id/deposit-open/info': [
    '/cabinet/main/deposit-create-list/:id/deposit-open',
    'Подробнее о вкладе',
  ],

  '/cabinet/main/credit/:id': ['/cabinet/main/credits-and-deposits', 'Кредит на ремонт'],
  '/cabinet/main/credit/:id/payment-schedule': ['/cabinet/main/credit/:id', 'График платежей'],
  '/cabinet/main/credit/:id/early-repayment': ['/cabinet/main/credit/:id', 'Погасить досрочно'],
  '/cabinet/main/credit/:id/restructuring': ['/cabinet/main/credit/:id', 'Реструктуризация'],
  '/cabinet/main/credit/:id/history': ['/cabinet/main/credit/:id', 'История операций'],
  '/cabinet/main/credit/:id/additional-info': [
    '/cabinet/main/credit/:id',
    'Дополнительная информация',
  ],
  '/cabinet/main/credit/:id/documents': ['/cabinet/main/credit/:id', 'Документы'],
  '/cabinet/main/credit-create-list': ['/cabinet/main/credits-and-deposits', 'Оформить кредит'],
  '/cabinet/main/credit-create-list/:id': [
    '/cabinet/main/credit-create-list',
    'Ипотека',
    'Готовое жильё',
  ],
  '/cabinet/main/credit-create-list/:id/create-order': [
    '/cabinet/main/credit-create-list/:id',
    'Перейти к оформлению',
  ],

  '/cabinet/main/settings': ['/cabinet/main/settings'],
  '/cabinet/main/settings/client-info': ['/cabinet/main/settings', 'Мои данные'],
  '/cabinet/main/settings/client-info/email': [
    '/cabinet/main/settings/client-info',
    'maria.sokolova@example.com',
  ],
  '/cabinet/main/settings/client-info/passport': ['/cabinet/main/settings/client-info', 'Паспорт'],
  '/cabinet/main/settings/security': ['/cabinet/main/settings', 'Безопасность'],
  '/cabinet/main/settings/security/test': [
    '/cabinet/main/settings/security',
    'Тест по безопасности',
  ],
  '/cabinet/main/settings/security/codeword': ['/cabinet/main/settings/security', 'Кодовое слово'],
  '/cabinet/main/settings/auth-methods/login': [
    '/cabinet/main/settings/security',
    'Изменить логин',
  ],
  '/cabinet/main/settings/auth-methods/password': [
    '/cabinet/main/settings/security',
    'Изменить пароль',
  ],
  '/cabinet/main/settings/notifications': ['/cabinet/main/settings', 'Уведомления'],
  '/cabinet/main/settings/notifications/account/:number': [
    '/cabinet/main/settings/notifications',
    'Текущий счёт',
  ],
  '/cabinet/main/settings/fast-payment-system-list': [
    '/cabinet/main/settings',
    'Система быстрых платежей',
  ],
  '/cabinet/main/settings/fast-payment-system': [
    '/cabinet/main/settings/fast-payment-system-list',
    'Настройка переводов через СБП',
  ],
  '/cabinet/main/settings/me-to-me': [
    '/cabinet/main/settings/fast-payment-system-list',
    'Запросы на переводы из других банков',
  ],
  '/cabinet/main/settings/fps-connection': [
    '/cabinet/main/settings/fast-payment-system-list',
    'Подключение счета СБПэй',
  ],
  '/cabinet/main/settings/fps-subscribe-list': [
    '/cabinet/main/settings/fast-payment-system-list',
    'Настройки привязки счета',
  ],

  '/cabinet/main/loyalty': ['/cabinet/main/loyalty'],
  '/cabinet/main/loyalty/partners': [
    '/cabinet/main/loyalty',
    'Кешбэк и скидки в любимых магазинах',
  ],
  '/cabinet/main/loyalty/partners/detail/:partnerId': [
    '/cabinet/main/loyalty/partners',
    'Скидка дня',
  ],
  '/cabinet/main/loyalty/partners/search/:payoutType': ['/cabinet/main/loyalty/partners', 'Поиск'],
  '/cabinet/main/loyalty/partners/category/:categoryId': [
    '/cabinet/main/loyalty/partners',
    'Маркетплейсы',
  ],
  '/cabinet/main/loyalty/partners/accruals': ['/cabinet/main/loyalty/partners', 'Получено бонусов'],
  '/cabinet/main/loyalty/cashback/account/:account/:segment': [
    '/cabinet/main/loyalty',
    'Текущий счёт',
  ],
  '/cabinet/main/loyalty/cashback/account/:account/:segment/select-category': [
    '/cabinet/main/loyalty/cashback/account/:account/:segment',
    'Выберите',
  ],
  '/cabinet/main/loyalty/cashback/transfer': ['/cabinet/main/loyalty', 'Перевести'],
  '/cabinet/main/loyalty/cashback/bonus-history': ['/cabinet/main/loyalty', 'История бонусов'],
  '/cabinet/main/loyalty/additional-info/about': ['/cabinet/main/loyalty', 'Подробнее о кешбэке'],
  '/cabinet/main/loyalty/additional-info/about/detail-info': [
    '/cabinet/main/loyalty/additional-info/about',
    'Как начисляются бонусы',
  ],
  '/cabinet/main/loyalty/additional-info/how-get-more': [
    '/cabinet/main/loyalty',
    'Как получать больше бонусов?',
  ],
  '/cabinet/main/loyalty/additional-info/how-get-more/detail-info': [
    '/cabinet/main/loyalty/additional-info/how-get-more',
    'Выберите свою категорию',
  ],

  '/cabinet/payment': ['/cabinet/payment'],
  '/cabinet/smart-search/find': ['/cabinet/payment', 'Поиск'],
  '/cabinet/payment/create/:groupId': ['/cabinet/payment', 'Мобильная связь'],
  '/cabinet/payment/create/:groupId/:targetId': ['/cabinet/payment/create/:groupId', 'Радуга'],
  '/cabinet/qr-scanner-ng': ['/cabinet/payment', 'Сканировать QR-код'],
  '/cabinet/template/my-house': ['/cabinet/payment', 'Мой дом'],
  '/cabinet/template/add-new-house': ['/cabinet/template/my-house', 'Добавить дом'],
  '/cabinet/template/my-house/:id': ['/cabinet/template/my-house', 'Квартира'],
  '/cabinet/template/my-house/:id/edit': ['/cabinet/template/my-house/:id', 'Переименовать дом'],
  '/cabinet/template/meter-readings/:id': [
    '/cabinet/template/my-house/:id',
    'Холодная и горячая вода',
  ],

  '/cabinet/transfer': ['/cabinet/main', 'Переводы'],
  '/cabinet/transfer/:transferDirection/:transferType': ['/cabinet/transfer', 'Между своими'],
  '/cabinet/transfer/kgz-create/:transferType': ['/cabinet/transfer', 'За рубеж'],
  '/cabinet/transfer/select-target': ['/cabinet/main', 'По телефону'],
  '/cabinet/transfer/payment-order/create-new': [
    '/cabinet/transfer',
    'Перевод по реквизитам',
    'По реквизитам',
  ],

  '/cabinet/template/list': ['/cabinet/template/list'],
  '/cabinet/template/create': ['/cabinet/template/list', 'Создать шаблон'],
  '/cabinet/template/create/transfer/:transferDirection/:transferType': [
    '/cabinet/template/create',
    'Между своими счетами',
  ],
  '/cabinet/template/create/payment/:groupId': ['/cabinet/template/create', 'Мобильная связь'],
  '/cabinet/template/create/payment/:groupId/:targetId': [
    '/cabinet/template/create/payment/:groupId',
    'Радуга',
  ],
  '/cabinet/template/create/payment-order/new': [
    '/cabinet/template/create',
    'Перевод по реквизитам',
  ],
  '/cabinet/template/payment/:templateId': ['/cabinet/template/list', 'Мой телефон'],
  '/cabinet/template/transfer/:templateId': ['/cabinet/template/list', 'Коплю на отпуск'],
  '/cabinet/template/payment-order/new/:templateId': [
    '/cabinet/template/list',
    'Музыкальная школа',
  ],
  '/cabinet/template/non-accept': ['/cabinet/template/list', 'Водоканал'],

  '/cabinet/other': ['/cabinet/other'],
  '/cabinet/other/currency-exchange': ['/cabinet/other', 'Курсы валют'],
  '/cabinet/other/payslip': ['/cabinet/other', 'Расчетный листок'],
  '/cabinet/other/about-app': ['/cabinet/other', 'О приложении'],
  '/cabinet/other/statments': ['/cabinet/other', 'Выписки и справки'],
  '/cabinet/other/statments/account-statement/:stateType': [
    '/cabinet/other/statments',
    'Выписка по счету',
  ],
  '/cabinet/other/statments/requisites': ['/cabinet/other/statments', 'Реквизиты счета'],
  '/cabinet/other/statments/percent': ['/cabinet/other/statments', 'Об уплаченных процентах'],
  '/cabinet/other/statments/income': ['/cabinet/other/statments', 'Для госслужащих'],
  '/cabinet/other/statments/movements': ['/cabinet/other/statments', 'Об остатке и движениях'],
  '/cabinet/other/statments/balance': ['/cabinet/other/statments', 'Об остатках в течение'],
  '/cabinet/other/statments/arrests': ['/cabinet/other/statments', 'Об арестах'],

  '/cabinet/self-employed/main': ['/cabinet/other', 'Самозанятые'],
  '/cabinet/self-employed/main/personal-data': [
    '/cabinet/self-employed/main',
    'Профиль и сервис',
    'Мой профиль',
  ],
  '/cabinet/self-employed/main/check-create/manually': ['/cabinet/self-employed/main', 'Новый чек'],
  '/cabinet/self-employed/main/check-create/statement': [
    '/cabinet/self-employed/main/check-create/manually',
    'Из выписки',
  ],
  '/cabinet/self-employed/main/tax-pay/tax-list': ['/cabinet/self-employed/main', 'Оплатить налог'],
  '/cabinet/self-employed/main/tax-pay/pay': ['/cabinet/self-employed/main/tax-pay/tax-list', '#'],

  '/cabinet/chats': ['/cabinet/chats'],
  '/cabinet/chats/chat/go': ['/cabinet/chats', 'Чат с банком'],
  '/cabinet/chats/notification': ['/cabinet/chats', 'Уведомления'],
  '/cabinet/chats/news': ['/cabinet/chats', 'Что нового'],
  '/cabinet/chats/tri-star': ['/cabinet/chats', 'Три Звезды'],
  '/cabinet/main/settings/visa': ['/cabinet/chats/news', 'Подключить номер'],
  '/cabinet/main/settings/fps-subscribe-list-item': [
    '/cabinet/main/settings/fps-subscribe-list',
    'Кинотеатр «Экран»',
  ],
  '/cabinet/transfer/select-sber-hub': ['/cabinet/payment', 'ОК Ольга'],
  '/cabinet/main/loyalty/cashback/account/:account/:segment/:hashPan': [
    '/cabinet/main/loyalty',
    'Счет',
  ],
  '/cabinet/main/loyalty/cashback/account/:account/:segment/:hashPan/select-category': [
    '/cabinet/main/loyalty/cashback/account/:account/:segment/:hashPan',
    'Выберите',
  ],
  '/cabinet/main/deposit-create-list/deposit-selection/:id/deposit-open/info': [
    '/cabinet/main/deposit-create-list/deposit-selection/:id/deposit-open',
    'Подробнее о вкладе',
  ],
  '/cabinet/self-employed/main/check-detail': ['/cabinet/self-employed/main', 'Занятие английским'],
  '/cabinet/self-employed/main/cancel-receipt': [
    '/cabinet/self-employed/main/check-detail',
    'Аннулировать чек',
  ],
  '/cabinet/self-employed/main/check-create/statement/:accountId': [
    '/cabinet/self-employed/main/check-create/statement',
    'Текущий счёт',
  ],
  '/cabinet/self-employed/main/reference': [
    '/cabinet/self-employed/main',
    'Профиль и сервис',
    'Запросить справку',
  ],
  '/cabinet/self-employed/main/disable': [
    '/cabinet/self-employed/main',
    'Профиль и сервис',
    'Отключить сервис',
  ],
};

/** Whether an address is one of the route. Some pages are the same without the tab bar, under "mainpage". */
export function isAt(address: string, route: string): boolean {
  const { pathname } = new URL(address);
  return new RegExp(`^${route.replace(/:\w+/g, '[^/]+')}$`).test(
    pathname.replace('/mainpage', '/main'),
  );
}

/** Pages that no tap alone leads `demo` to in a browser. */
export const withoutRoad: readonly string[] = [
  // They follow a filled form, an order, or an operation that is repeated.
  '/cabinet/main/card/create/new/:id/design',
  '/cabinet/main/card/create/new/:id/branch',
  '/cabinet/main/card/create/new/:id/confirmation',
  '/cabinet/main/card/create/school-card/select-child',
  '/cabinet/main/card/create/school-card/add-child',
  '/cabinet/main/card/create/school-card/choose-design-card',
  '/cabinet/main/card/create/school-card/choose-bank-branch',
  '/cabinet/main/deposit-create-list/:id/deposit-open/success',
  '/cabinet/main/credit/my-cases/:id',
  '/cabinet/main/credit/my-cases/:id/about',
  '/cabinet/main/credit/my-cases/:id/debt-load-indicator-signing',
  '/cabinet/main/credit/my-cases/:id/credit-documents-signing',
  '/cabinet/main/credit-create-list/:directionId/select',
  '/cabinet/main/credit-create-list/:id/create-order/choose-rate-info',
  '/cabinet/transfer/payment-order/repeat/new/:transactionId',
  '/cabinet/transfer/payment-order/repeat/tax/:transactionId',
  '/cabinet/transfer/payment-order/repeat/self/:transactionId',
  '/cabinet/transfer/payment-order/create/tax',
  '/cabinet/transfer/payment-order/create/self',
  '/cabinet/transfer/select-bank',
  '/cabinet/transfer/repeat/:transactionId',
  '/cabinet/transfer/:transferDirection/:transferType/:transactionId',
  '/cabinet/payment/repeat/:transactionId',
  '/cabinet/payment/create/:groupId/:targetId/select-recipient',
  '/cabinet/payment/repeat/:transactionId/select-recipient',
  '/cabinet/payment/create/:groupId/:targetId/receipt',
  '/cabinet/payment/pay-qr',
  '/cabinet/payment/qr-targets',
  '/cabinet/template/create/payment-order/new/:transactionId',
  '/cabinet/template/create/payment-order/tax',
  '/cabinet/template/create/payment-order/tax/:transactionId',
  '/cabinet/template/payment-order/tax/:templateId',
  '/cabinet/template/create/payment-order/self',
  '/cabinet/template/create/payment-order/self/:transactionId',
  '/cabinet/template/payment-order/self/:templateId',
  '/cabinet/template/create/transfer/:transferDirection/:transferType/:transactionId',
  '/cabinet/template/create/payment/transaction/:multiPayment/:transactionId',
  '/cabinet/template/create/payment/:groupId/:targetId/select-recipient',
  '/cabinet/template/create/payment/transaction/:multiPayment/:transactionId/select-recipient',
  '/cabinet/template/save-house',
  '/cabinet/template/select-recipient',
  '/cabinet/template/check-service-ls',
  '/cabinet/self-employed/main/check-send-sms',
  '/cabinet/self-employed/main/disable-success',
  '/cabinet/self-employed/main/check-create/statement/create',
  '/cabinet/self-employed/main/autopay',
  '/cabinet/self-employed/main/income-reference',
  '/cabinet/self-employed/main/registration-reference',
  '/cabinet/self-employed/main/tax-pay/penalty-debt-list',
  // Clients who are not registered as self-employed yet.
  '/cabinet/self-employed/enter',
  '/cabinet/self-employed/register/become',
  '/cabinet/self-employed/register/already',
  '/cabinet/self-employed/success',
  '/cabinet/self-employed/error/:errorCode',
  '/cabinet/self-employed/info',
  // Only on a phone.
  '/cabinet/main/settings/push-notifications',
  '/cabinet/main/settings/auth-methods',
  '/cabinet/main/settings/auth-methods/change-pin-code',
  '/cabinet/main/settings/auth-methods/login-and-password',
  '/cabinet/main/update-suggestion',
  '/cabinet/main/update-failed',
  '/cabinet/payment/qr-scanner',
  '/cabinet/qr-scanner',
  // None of the pages that `demo` sees leads there: they wait for links, banners, or other data.
  '/cabinet/main/credit/:id/info',
  '/cabinet/main/credit/:id/free-periods',
  '/cabinet/self-employed/main/income-information',
  '/cabinet/main/card/history/search',
  '/cabinet/main/card/create/new/choose-card',
  '/cabinet/main/card/create/new/:id/:step',
  '/cabinet/main/card/create-success',
  '/cabinet/main/card/:id/info',
  '/cabinet/main/card/:id/requisites',
  '/cabinet/main/card/:id/setting',
  '/cabinet/main/card/:id/setting/notifications',
  '/cabinet/main/account/history/search',
  '/cabinet/main/account/:id/setting',
  '/cabinet/main/account/:id/operationsInquiry',
  '/cabinet/main/deposit/:id/operationsInquiry',
  '/cabinet/main/deposit-create-list/deposit-selection/:id',
  '/cabinet/main/deposit-create-list/:id',
  '/cabinet/main/notifications',
  '/cabinet/main/chat/go',
  '/cabinet/main/notification',
  '/cabinet/main/news',
  '/cabinet/main/tri-star',
  '/cabinet/payment/qr-scanner-ng',
  '/cabinet/other/statments/credits',
];
