import { dayText } from '../books/dates.ts';
import { maskedCard } from '../books/numbers.ts';
import type { Card, Kopecks } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import { ownCards } from './own-card.ts';

const PROGID = 12;
const [PERCENT, LEAST_PURCHASES, MOST_BONUS] = [1.5, 1_000_000, 300_000];

const roubles = (sum: Kopecks) => ({ VALUE: sum / 100, CURRENCY: 810 });
const takesPart = ({ form, type, state }: Card) =>
  form === 'plastic' && type !== 'school' && state !== 'C';

export const cashbackFields = (card: Card) => takesPart(card) && { CASHBACK: { PROGID } };

export const cardCashback: Area = {
  services: {
    CB_GETCASHBACKSUMMARY: (call) => {
      const { bank } = call;
      const cards = ownCards(call).filter(takesPart);
      if (!cards.length) return { CASHBACKPROGRAMS: [] };
      const month = dayText(bank.now()).slice(0, 7);
      const bought = cards
        .flatMap(({ account, hash }) =>
          bank.books.operations(account).filter(({ card }) => card === hash),
        )
        .filter(({ kind, at }) => kind === 'purchase' && dayText(at).startsWith(month))
        .reduce((sum, { amount }) => sum - amount, 0);
      const bonus = bought < LEAST_PURCHASES ? 0 : Math.floor((bought * PERCENT) / 100);
      const programme = {
        PROGID,
        NAME: 'Кешбэк за каждую покупку',
        STARTDATE: `${dayText(cards[0].opened)}T00:00:00`,
        BONUSREMAIN: roubles(Math.min(bonus, MOST_BONUS)),
        BONUSREMAINHINT: 'Бонусы за месяц придут на счёт карты до 10-го числа следующего месяца.',
        MAXBONUSAMOUNT: roubles(MOST_BONUS),
        COUNTREMAIN: roubles(bought),
        COUNTREMAINHINT: 'Учитываются покупки по всем картам программы, без переводов и наличных.',
        MINCOUNTREMAIN: roubles(LEAST_PURCHASES),
        INSTANTBONUSPAYOUT: 0,
        HINT:
          '<p>Возвращаем <b>1,5%</b> с каждой покупки по карте: в магазинах, кафе и в интернете.</p>' +
          '<p>Бонусы начисляются, когда сумма покупок за календарный месяц достигает минимальной, и выплачиваются рублями.</p>' +
          '<p>За переводы, снятие наличных, оплату налогов и коммунальных услуг бонусы не начисляются.</p>',
        CARDS: cards.map(({ pan, title, expires }) => ({
          PAN: maskedCard(pan),
          DESCR: title,
          EXPDATE: dayText(expires),
        })),
      };
      return { CASHBACKPROGRAMS: [programme] };
    },
  },
};
