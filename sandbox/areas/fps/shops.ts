import type { Kopecks } from '../../books/records.ts';

/** What stands behind a shop's code or link. */
export interface Shop {
  /** The end of its link. */
  name: string;
  /** 1: a till's standing code; 2: a code for one purchase; 5: the binding of an account. */
  type: 1 | 2 | 5;
  legalName: string;
  brandName: string;
  purpose?: string;
  amount?: Kopecks;
  /** What an account would be bound for. */
  subscription?: string;
  returnsTo?: string;
  /** Its till is switched on only after the first look. */
  startsInactive?: boolean;
  /** Its bank answers later. */
  isSlow?: boolean;
}

export const shops: readonly Shop[] = [
  {
    name: 'TEA1204',
    type: 2,
    legalName: 'ООО «Чайный дом»',
    brandName: 'Чай и мята',
    purpose: 'Чек № 1204',
    amount: 64_950,
  },
  { name: 'COFFEE', type: 1, legalName: 'ИП Орлова А. В.', brandName: 'Кофейня «Зерно»' },
  {
    name: 'CINEMA',
    type: 2,
    legalName: 'АО «Экран»',
    brandName: 'Кинотеатр «Экран»',
    purpose: 'Подписка на месяц',
    amount: 29_900,
    subscription: 'Ежемесячная подписка на фильмы',
    returnsTo: 'https://ekran.example/thanks',
  },
  {
    name: 'BOOKS',
    type: 2,
    legalName: 'ООО «Переплёт»',
    brandName: 'Книжный «Переплёт»',
    purpose: 'Заказ 48150',
    amount: 128_000,
    returnsTo: 'https://pereplet.example/orders/48150',
  },
  {
    name: 'MARKET',
    type: 1,
    legalName: 'ИП Седов К. И.',
    brandName: 'Рынок «Южный», место 12',
    purpose: 'Покупка на рынке',
    amount: 45_000,
    startsInactive: true,
  },
  {
    name: 'TAXI',
    type: 2,
    legalName: 'ООО «Попутка»',
    brandName: 'Такси «Попутка»',
    purpose: 'Поездка 26 декабря',
    amount: 38_700,
    isSlow: true,
  },
  {
    name: 'MUSIC',
    type: 5,
    legalName: 'ООО «Волна»',
    brandName: 'Музыка «Волна»',
    subscription: 'Ежемесячная подписка на музыку',
    returnsTo: 'https://volna.example/account',
  },
];

/** A shop's link as its code carries it; on the host of subscriptions for those. */
export const linkOf = ({ type, name }: Pick<Shop, 'type' | 'name'>) =>
  `https://${type === 5 ? 'sub' : 'qr'}.fps.example/${name}`;
