import type {
  PartnerBalanceRecord,
  PartnerBannerRecord,
  PartnerCategoryRecord,
  PartnerOfferDetailRecord,
  PartnerOfferRecord,
} from '@bank/loyalty/model/partner-models';
import { addDays, dayText } from '../../books/dates.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import { choices, earnedOn } from './bonuses.ts';
import { logo, type LogoColour } from './logos.ts';

const categories = [
  { id: 1, name: 'Маркетплейсы', symbol: 'shopping_bag', colour: 'violet' },
  { id: 2, name: 'Одежда и обувь', symbol: 'apparel', colour: 'rose' },
  { id: 3, name: 'Здоровье и красота', symbol: 'spa', colour: 'green' },
  { id: 4, name: 'Путешествия', symbol: 'luggage', colour: 'blue' },
  { id: 5, name: 'Дом и ремонт', symbol: 'chair', colour: 'orange' },
  { id: 6, name: 'Еда и кофе', symbol: 'restaurant', colour: 'rose' },
  { id: 7, name: 'Развлечения', symbol: 'theaters', colour: 'violet' },
  { id: 8, name: 'Детям', symbol: 'toys', colour: 'orange' },
] as const satisfies readonly { id: number; name: string; symbol: string; colour: LogoColour }[];

interface Partner {
  id: number;
  name: string;
  /** Of `categories`. */
  category: number;
  symbol: string;
  colour: LogoColour;
  site: string;
  short: string;
  about: string;
  payoutType: string;
  payoutValue: number;
  isConst?: boolean;
  /** How many days it still runs. */
  days: number;
  isFavorite?: boolean;
  dailyTitle?: string;
  promoCode?: string;
  /** Under this title the client's purchases stand in the statement. */
  shop?: string;
}

const partners: readonly Partner[] = [
  {
    id: 101,
    name: 'Ярмарка.Онлайн',
    category: 1,
    symbol: 'storefront',
    colour: 'violet',
    site: 'https://yarmarka.example/',
    short: 'Всё для дома и себя с доставкой',
    about: '<p>Два миллиона товаров от российских продавцов и пункты выдачи в каждом районе.</p>',
    payoutType: 'cashback-percent',
    payoutValue: 7,
    isConst: true,
    days: 64,
    isFavorite: true,
    shop: 'Ярмарка.Онлайн',
  },
  {
    id: 102,
    name: 'Льняная улица',
    category: 2,
    symbol: 'apparel',
    colour: 'rose',
    site: 'https://len.example/',
    short: 'Одежда из натуральных тканей',
    about: '<p>Шьём в Иванове из льна и хлопка. Примерка перед покупкой бесплатная.</p>',
    payoutType: 'cashback-percent',
    payoutValue: 10,
    days: 35,
    isFavorite: true,
    shop: 'Одежда «Льняная улица»',
  },
  {
    id: 103,
    name: 'Крыло',
    category: 4,
    symbol: 'flight',
    colour: 'blue',
    site: 'https://krylo.example/',
    short: 'Авиабилеты по России и за рубеж',
    about: '<p>Сравниваем цены всех авиакомпаний и помогаем с обменом и возвратом.</p>',
    payoutType: 'cashback-rubles',
    payoutValue: 1500,
    isConst: true,
    days: 90,
    isFavorite: true,
    shop: 'Авиабилеты «Крыло»',
  },
  {
    id: 104,
    name: 'Ромашка',
    category: 3,
    symbol: 'medication',
    colour: 'green',
    site: 'https://romashka.example/',
    short: 'Аптека с доставкой за час',
    about: '<p>Лекарства, витамины и товары для ухода. Фармацевт ответит в чате.</p>',
    payoutType: 'discount-percent',
    payoutValue: 12,
    days: 21,
    isFavorite: true,
    shop: 'Аптека «Ромашка»',
  },
  {
    id: 105,
    name: 'Заря',
    category: 7,
    symbol: 'theaters',
    colour: 'violet',
    site: 'https://zarya.example/',
    short: 'Кинотеатр у вашего дома',
    about: '<p>Премьеры, старое кино на большом экране и утренние сеансы для детей.</p>',
    payoutType: 'promo-percent',
    payoutValue: 20,
    days: 9,
    isFavorite: true,
    promoCode: 'ZARYA20',
    shop: 'Кинотеатр «Заря»',
  },
  {
    id: 106,
    name: 'Книжный на Лесной',
    category: 7,
    symbol: 'menu_book',
    colour: 'orange',
    site: 'https://lesnaya.example/',
    short: 'Книги, открытки и хороший совет',
    about: '<p>Независимый книжный магазин. Соберём заказ и отправим почтой.</p>',
    payoutType: 'promo-rubles',
    payoutValue: 300,
    days: 47,
    isFavorite: true,
    promoCode: 'CHITAYU300',
    shop: 'Книжный на Лесной',
  },
  {
    id: 107,
    name: 'Полдень',
    category: 6,
    symbol: 'coffee',
    colour: 'orange',
    site: 'https://polden.example/',
    short: 'Кофейни и зерно своей обжарки',
    about: '<p>Свежая обжарка каждую среду. Доставим зерно домой или в офис.</p>',
    payoutType: 'discount-rubles',
    payoutValue: 150,
    days: 28,
    isFavorite: true,
    dailyTitle: 'Скидка дня: кофе в зёрнах дешевле на 150\u00a0₽',
  },
  {
    id: 108,
    name: 'Осина',
    category: 5,
    symbol: 'chair',
    colour: 'graphite',
    site: 'https://osina.example/',
    short: 'Мебель из массива на заказ',
    about: '<p>Измерим комнату, нарисуем проект и соберём за один день.</p>',
    payoutType: 'cashback-rubles',
    payoutValue: 12000,
    isConst: true,
    days: 120,
  },
  {
    id: 109,
    name: 'Азбука чая',
    category: 6,
    symbol: 'local_florist',
    colour: 'green',
    site: 'https://chay.example/',
    short: 'Чай, травы и мёд с Алтая',
    about: '<p>Возим напрямую от хозяйств и рассказываем, как заваривать.</p>',
    payoutType: 'cashback-percent',
    payoutValue: 7.5,
    days: 54,
  },
  {
    id: 110,
    name: 'Велодром',
    category: 7,
    symbol: 'pedal_bike',
    colour: 'blue',
    site: 'https://velodrom.example/',
    short: 'Велосипеды и ремонт',
    about: '<p>Подберём по росту, научим и починим. Зимой храним бесплатно.</p>',
    payoutType: 'discount-percent',
    payoutValue: 15,
    days: 40,
  },
  {
    id: 111,
    name: 'Кубик',
    category: 8,
    symbol: 'toys',
    colour: 'rose',
    site: 'https://kubik.example/',
    short: 'Игрушки и конструкторы',
    about: '<p>Деревянные игрушки и наборы для творчества от двух лет.</p>',
    payoutType: 'promo-percent',
    payoutValue: 10,
    isConst: true,
    days: 16,
    promoCode: 'KUBIK10',
  },
  {
    id: 112,
    name: 'Сладкий двор',
    category: 6,
    symbol: 'icecream',
    colour: 'violet',
    site: 'https://sladko.example/',
    short: 'Торты и мороженое к празднику',
    about: '<p>Печём в день доставки. Надпись на торте в подарок.</p>',
    payoutType: 'cashback-percent',
    payoutValue: 5,
    days: 33,
  },
  {
    id: 113,
    name: 'Усы и хвост',
    category: 5,
    symbol: 'pets',
    colour: 'graphite',
    site: 'https://usy.example/',
    short: 'Корм и товары для питомцев',
    about: '<p>Привезём корм по расписанию и напомним о прививках.</p>',
    payoutType: 'discount-percent',
    payoutValue: 8,
    days: 72,
  },
];

const descriptions: Partial<Record<string, string>> = {
  cashback:
    '<ol><li>Нажмите «Перейти к покупкам».</li><li>Оплатите заказ картой банка.</li><li>Бонусы придут, когда магазин подтвердит покупку.</li></ol>',
  discount: '<p>Оплатите покупку картой банка: скидка применится на кассе и на сайте.</p>',
  promo:
    '<ol><li>Скопируйте промокод.</li><li>Введите его в корзине магазина.</li><li>Оплатите заказ картой банка.</li></ol>',
};

const logoOf = ({ symbol, colour }: { symbol: string; colour: LogoColour }) => logo(symbol, colour);

function offerOf(call: Call, partner: Partner) {
  const { id, payoutType, payoutValue, isConst = false, isFavorite = false, dailyTitle } = partner;
  return {
    id,
    endDate: dayText(addDays(call.bank.now(), partner.days)),
    payoutType,
    payoutValue,
    isConst,
    isFavorite,
    isDailyOffer: !!dailyTitle,
    dailyTitle,
  };
}

/** What purchases in the partners' shops have brought: a part of the client's bonuses. */
function accruals({ bank, client }: Call) {
  const { books } = bank;
  const earned = books.accounts
    .filter((account) => account.client === client.login)
    .flatMap((account) => earnedOn(books, account, bank.now(), choices(bank)));
  return partners.flatMap((partner) => {
    const bonus = earned
      .filter(({ line, credited }) => credited && line.title === partner.shop)
      .reduce((sum, one) => sum + one.bonus, 0);
    return bonus ? [{ logoLink: logoOf(partner), name: partner.name, bonus }] : [];
  });
}

type Answer = (call: Call, payload: Record<string, unknown>) => object;

export const partnerAnswers: Record<string, Answer> = {
  'partner get_partner_bonus': (call) => {
    const partnerBonusList = accruals(call);
    return {
      totalSum: partnerBonusList.reduce((sum, { bonus }) => sum + bonus, 0),
      partnerBonusList,
    } satisfies PartnerBalanceRecord;
  },
  'partner get_banners': () => ({
    partnerBanners: {
      bannerText: 'Кешбэк и скидки в любимых магазинах',
      partnerList: partners.slice(0, 5).map((partner) => ({ logoBase64: logoOf(partner) })),
    } satisfies PartnerBannerRecord,
  }),
  'partner get_partner_categories': () => ({
    partnerCategoryList: categories.map((category, index) => ({
      id: category.id,
      name: category.name,
      logoBase64: logoOf(category),
      orderNo: index + 1,
    })) satisfies PartnerCategoryRecord[],
  }),
  'partner get_partner_offers': (call) => ({
    partnerOfferList: partners.map((partner, index) => ({
      ...offerOf(call, partner),
      orderNo: index + 1,
      partner: {
        name: partner.name,
        logoBase64: logoOf(partner),
        category: { id: partner.category },
      },
    })) satisfies PartnerOfferRecord[],
  }),
  'partner get_partner_offer_detail': (call, { offerId }) => {
    const partner = partners.find(({ id }) => String(id) === String(offerId));
    if (!partner) throw new Refusal('Loyalty.Offer', 'Предложение уже закончилось');
    const { name, short, about, site, promoCode, payoutType } = partner;
    return {
      partnerOfferDetail: {
        ...offerOf(call, partner),
        link: `${site}?from=bank#sale`,
        descr: descriptions[payoutType.split('-')[0]],
        promoCode,
        partner: {
          name,
          logoBase64: logoOf(partner),
          shortDescr: short,
          descr: about,
          link: site,
        },
      } satisfies PartnerOfferDetailRecord,
    };
  },
};
