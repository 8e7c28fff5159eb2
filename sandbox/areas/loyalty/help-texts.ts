import type { PromoNotifyRecord } from '@bank/loyalty/cashback-loyalty.service';
import type { ExtraInfoRecord, FaqRecord } from '@bank/loyalty/model/help-topics';
import type { Call } from '../../calls/call.ts';
import { emblem, noticePicture } from './logos.ts';

const faq: FaqRecord[] = [
  {
    id: 1,
    order_no: 1,
    is_spoiler: true,
    title: 'Как начисляются бонусы',
    data: [
      {
        order_no: 1,
        title: 'За что я получаю бонусы?',
        subtitle:
          'За покупки по карте: один бонус за каждые полные 100&nbsp;₽, в повышенной категории больше. Подробно об этом в <span data-action="loyalty-rules">правилах программы</span>.',
      },
      {
        order_no: 2,
        title: 'Когда они придут?',
        subtitle:
          'Обычные бонусы приходят через день-два после покупки, повышенные 28-го числа следующего месяца. Все начисления есть в <span data-link="/cabinet/main/loyalty/cashback/bonus-history">истории бонусов</span>.',
      },
      {
        order_no: 3,
        title: 'За что бонусы не начисляются?',
        subtitle: 'За переводы, снятие наличных, оплату связи и коммунальных услуг.',
      },
    ],
  },
  {
    id: 2,
    order_no: 2,
    is_spoiler: true,
    title: 'На что потратить бонусы',
    data: [
      {
        order_no: 1,
        title: 'Как перевести бонусы в рубли?',
        subtitle:
          'Нажмите «Перевести» в разделе «Кешбэк». Деньги сразу придут на выбранный рублёвый счёт.',
      },
      {
        order_no: 2,
        title: 'Сколько стоит бонус?',
        subtitle: 'От 1&nbsp;000 бонусов один рубль, меньше&nbsp;— 90 копеек.',
      },
    ],
  },
  {
    id: 3,
    order_no: 3,
    is_spoiler: false,
    title: 'Сколько действуют бонусы',
    data: [
      {
        order_no: 1,
        title: 'Один год',
        subtitle:
          'Бонусы, которые пролежали двенадцать месяцев, списываются первого числа. Первыми тратятся самые старые.',
      },
    ],
  },
];

const extraInfo: ExtraInfoRecord[] = [
  {
    id: 1,
    order_no: 1,
    description: 'Выберите свою категорию',
    short_description: 'До 10\u00a0% за покупки в категории месяца',
    logo_base64: emblem('star', 'blue'),
    color: '#d9f1fc',
    data: [
      {
        order_no: 1,
        title: 'Одна категория на месяц',
        subtitle: 'Выберите её в разделе «Кешбэк»: она начнёт действовать с первого числа.',
      },
      {
        order_no: 2,
        title: 'У каждого счёта своя',
        subtitle: 'Если у вас несколько счетов с картами, категории у них могут быть разными.',
      },
    ],
  },
  {
    id: 2,
    order_no: 2,
    description: 'Покупайте у партнёров',
    short_description: 'Кешбэк, скидки и промокоды больше чем в десяти магазинах',
    logo_base64: emblem('storefront', 'violet'),
    color: '#e5e0fd',
    data: [
      {
        order_no: 1,
        title: 'Переходите в магазин из приложения',
        subtitle: 'Так магазин узнает, что вы наш клиент, и подтвердит кешбэк.',
      },
    ],
  },
  {
    id: 3,
    order_no: 3,
    description: 'Платите одной картой',
    short_description: 'Виртуальная карта приносит бонусы от 20\u00a0000\u00a0₽ в месяц',
    logo_base64: emblem('credit_card', 'green'),
    color: '#d5f3e5',
    data: [
      {
        order_no: 1,
        title: 'Пластиковая карта приносит бонусы с первой покупки',
        subtitle: 'До 3&nbsp;000 бонусов в месяц на каждую карту.',
      },
      {
        order_no: 2,
        title: 'Виртуальная карта',
        subtitle: 'Бонусы начисляются, когда покупки за месяц превысят 20&nbsp;000&nbsp;₽.',
      },
    ],
  },
];

const notices: PromoNotifyRecord[] = [
  {
    title: 'Бонусы превращаются в рубли',
    text_value:
      '<p>Переводите бонусы на любой рублёвый счёт. Деньги приходят сразу.</p><p>Курс указан в <a data-action="loyalty-rules">правилах программы</a>.</p>',
    logo_base64: noticePicture('green', 'star'),
  },
  {
    title: 'Новые категории месяца',
    text_value: '<p>До 10\u00a0% за развлечения, до 5\u00a0% за транспорт, здоровье и одежду.</p>',
    logo_base64: noticePicture('violet', 'celebration'),
  },
];

export const helpAnswers: Record<string, (call: Call) => object> = {
  'cashback_faq get_policy_info': ({ incoming }) => ({
    title: 'Правила программы лояльности',
    url: `${incoming.origin}/api/resources/Documents/LoyaltyRules.pdf`,
    video_instruction_title: 'Видео: кешбэк за две минуты',
    video_url: 'https://video.example/cashback',
  }),
  'cashback_faq get_faq_info': () => ({ faq_info: faq }),
  'cashback_faq get_extra_info': () => ({ extra_info: extraInfo }),
  'notify get_notify': ({ client }) => ({ get_notify: client.login === 'demo' ? notices : [] }),
};
