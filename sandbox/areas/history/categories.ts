/*
 * Gives every operation a picture by its category and draws that picture as SVG. The symbol ties
 * the two halves together: iconOf puts it into a path as the file name, and drawIcon finds the
 * entry again by that same symbol to get its colours. An operation whose category has no entry
 * falls back on a picture for its direction.
 */
import { symbolPath } from '../pictures.ts';

interface Category {
  /** The merchants' code, where operations of this category have one. */
  mcc?: string;
  symbol: string;
  /** Of the drawing, and of its ground. */
  colours: readonly [string, string];
}

/**
 * Each pair is "as const" because Category wants a tuple of exactly two strings; a plain array
 * literal here would be typed as string[] and refused.
 */
const blue = ['#0072b5', '#e3f5fd'] as const;
const green = ['#0d7f4f', '#e6f7ef'] as const;
const orange = ['#b05405', '#fef1e5'] as const;
const violet = ['#5a46c4', '#efecfd'] as const;
const rose = ['#b0265a', '#fcebf1'] as const;
const grey = ['#4b5761', '#ecf1f4'] as const;

/**
 * The order of entries matters outside this table: the MCC.json reply numbers categories by their
 * position, counting those without a code too. Супермаркеты gets 0 and Связь 17, so an entry put
 * in the middle shifts all later ids. Symbols must stay distinct, as drawIcon takes the colours of
 * the first match.
 */
export const categories: Partial<Record<string, Category>> = {
  Супермаркеты: { mcc: '5411', symbol: 'shopping_cart', colours: blue },
  Транспорт: { mcc: '4111', symbol: 'directions_bus', colours: orange },
  Рестораны: { mcc: '5812', symbol: 'restaurant', colours: rose },
  Здоровье: { mcc: '5912', symbol: 'medication', colours: green },
  Книги: { mcc: '5942', symbol: 'menu_book', colours: violet },
  Развлечения: { mcc: '7832', symbol: 'theaters', colours: violet },
  Красота: { mcc: '7230', symbol: 'content_cut', colours: rose },
  Маркетплейсы: { mcc: '5399', symbol: 'shopping_bag', colours: violet },
  Подписки: { mcc: '5815', symbol: 'music_note', colours: violet },
  Дом: { mcc: '5200', symbol: 'handyman', colours: orange },
  Путешествия: { mcc: '4511', symbol: 'flight', colours: blue },
  Одежда: { mcc: '5651', symbol: 'apparel', colours: rose },
  Автомобиль: { mcc: '5541', symbol: 'local_gas_station', colours: orange },
  Хобби: { mcc: '5941', symbol: 'sports_tennis', colours: green },
  Образование: { mcc: '8299', symbol: 'school', colours: blue },
  Дети: { mcc: '7997', symbol: 'pool', colours: blue },
  'Дом и ЖКУ': { mcc: '4900', symbol: 'home', colours: orange },
  Связь: { mcc: '4814', symbol: 'wifi', colours: blue },
  Наличные: { mcc: '6011', symbol: 'payments', colours: grey },
  Кредиты: { symbol: 'percent', colours: grey },
  Вклады: { symbol: 'savings', colours: green },
  'Обмен валюты': { symbol: 'currency_exchange', colours: grey },
};

/**
 * iconOf picks by position: the first is for money coming in, the second for the rest, a zero
 * amount included.
 */
const others: Category[] = [
  { symbol: 'south_west', colours: green },
  { symbol: 'north_east', colours: grey },
];

/** The path of an operation's picture; one without a picture of its own shows its direction. */
export function iconOf(category: string, amount: number): string {
  const { symbol } = categories[category] ?? others[amount > 0 ? 0 : 1];
  return `/resources/OperationIcons/${symbol}.svg`;
}

/** A symbol on its round ground. */
export function drawIcon(symbol: string): string | undefined {
  const found = [...Object.values(categories), ...others].find((one) => one?.symbol === symbol);
  if (!found) return undefined;
  const [ink, ground] = found.colours;
  // The circle fills the box edge to edge: its centre 480 less the radius 860 gives the left side,
  // -380, and -480 less 860 gives the top, -1340. Change one number and the others must follow.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-380 -1340 1720 1720"><circle cx="480" cy="-480" r="860" fill="${ground}"/><path fill="${ink}" d="${symbolPath(symbol)}"/></svg>`;
}
