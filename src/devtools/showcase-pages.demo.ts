/*
 * Builds a list of showcase pages from the shared basic ones, which come first, and the further
 * ones written out below. Each entry joins a menu title and a path to a loader. The loader is a
 * dynamic import, so this list by itself pulls in none of the pages it names: their code is
 * requested when `load` is called. What the promise gives is the component class, picked out of
 * its module by `then`. The export bears the same name as the one in `showcase-pages.ts`, so code
 * that imports it can work with either list.
 */
import { basicPages, ShowcasePage } from './basic-pages';

/**
 * The showcase's menu. To add a page, write a component around `showcase-page` and name it here.
 */
export const showcasePages: readonly ShowcasePage[] = [
  ...basicPages,
  {
    title: 'Кнопки и значки',
    path: 'buttons',
    // The path stays a literal inside `import()`, because the bundler has to read it at build time
    // to give the page a chunk of its own. A path put together at run time could not be resolved
    // that way.
    load: () =>
      import('./pages/buttons-showcase-page/buttons-showcase-page').then(
        (file) => file.ButtonsShowcasePage,
      ),
  },
  {
    title: 'Поля',
    path: 'fields',
    // A page that is a single file is imported straight from `pages`; one with a folder of its own
    // repeats the folder's name, as the buttons page above does.
    load: () => import('./pages/fields-showcase-page').then((file) => file.FieldsShowcasePage),
  },
  {
    title: 'Ввод сумм и счета',
    path: 'payment',
    load: () => import('./pages/payment-showcase-page').then((file) => file.PaymentShowcasePage),
  },
  {
    title: 'Платёжные поручения',
    path: 'payment-orders',
    load: () =>
      import('./pages/payment-orders-showcase-page').then((file) => file.PaymentOrdersShowcasePage),
  },
  {
    title: 'Выбор и согласия',
    path: 'choices',
    load: () => import('./pages/choices-showcase-page').then((file) => file.ChoicesShowcasePage),
  },
  {
    title: 'Форма целиком',
    path: 'form',
    load: () =>
      import('./pages/form-showcase-page/form-showcase-page').then((file) => file.FormShowcasePage),
  },
  {
    title: 'Выбор и поиск',
    path: 'choosers',
    load: () =>
      import('./pages/choosers-showcase-page/choosers-showcase-page').then(
        (file) => file.ChoosersShowcasePage,
      ),
  },
  {
    title: 'Шапки и вкладки',
    path: 'headers',
    load: () =>
      import('./pages/headers-showcase-page/headers-showcase-page').then(
        (file) => file.HeadersShowcasePage,
      ),
  },
  {
    title: 'Даты и периоды',
    path: 'dates',
    load: () => import('./pages/dates-showcase-page').then((file) => file.DatesShowcasePage),
  },
  {
    title: 'Списки и строки',
    path: 'rows',
    load: () =>
      import('./pages/rows-showcase-page/rows-showcase-page').then((file) => file.RowsShowcasePage),
  },
  {
    title: 'Выписка и продукт',
    path: 'statement',
    load: () =>
      import('./pages/statement-showcase-page/statement-showcase-page').then(
        (file) => file.StatementShowcasePage,
      ),
  },
  {
    title: 'Суммы и отсчёт',
    path: 'amounts',
    load: () => import('./pages/amounts-showcase-page').then((file) => file.AmountsShowcasePage),
  },
  {
    title: 'Каркас и ожидание',
    path: 'layout',
    load: () =>
      import('./pages/layout-showcase-page/layout-showcase-page').then(
        (file) => file.LayoutShowcasePage,
      ),
  },
  {
    title: 'Загрузка, сбой, пусто',
    path: 'load',
    load: () => import('./pages/load-showcase-page').then((file) => file.LoadShowcasePage),
  },
  {
    title: 'Окна и сообщения',
    path: 'modals',
    // `then` must name the class exactly as its module exports it. This page and the trial
    // operation below go without the `Showcase` part that the other class names in this list have.
    load: () => import('./pages/modals-page/modals-page').then((file) => file.ModalsPage),
  },
  {
    title: 'Пробная операция',
    path: 'operation',
    load: () =>
      import('./pages/trial-operation-page/trial-operation-page').then(
        (file) => file.TrialOperationPage,
      ),
  },
  {
    title: 'Продукты',
    path: 'plates',
    // The path need not follow the title: this one is `plates` under a title that speaks of
    // products. Rewording a title therefore leaves the address alone, while changing a path breaks
    // links to the old one.
    load: () =>
      import('./pages/plates-showcase-page/plates-showcase-page').then(
        (file) => file.PlatesShowcasePage,
      ),
  },
  {
    title: 'Документы',
    path: 'documents',
    load: () =>
      import('./pages/documents-showcase-page').then((file) => file.DocumentsShowcasePage),
  },
  {
    title: 'Действия с картой',
    path: 'card-actions',
    load: () =>
      import('./pages/card-actions-showcase-page').then((file) => file.CardActionsShowcasePage),
  },
  {
    title: 'Кредиты',
    path: 'loans',
    load: () => import('./pages/loans-showcase-page').then((file) => file.LoansShowcasePage),
  },
  {
    title: 'Сообщения банка',
    path: 'notices',
    load: () => import('./pages/notices-showcase-page').then((file) => file.NoticesShowcasePage),
  },
  {
    title: 'Устройство',
    path: 'device',
    load: () => import('./pages/device-showcase-page').then((file) => file.DeviceShowcasePage),
  },
  {
    title: 'Текст и цвет',
    path: 'styles',
    load: () =>
      import('./pages/styles-showcase-page/styles-showcase-page').then(
        (file) => file.StylesShowcasePage,
      ),
  },
];
