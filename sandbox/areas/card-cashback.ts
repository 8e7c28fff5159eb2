/*
 * Reports what a client's cards have earned in one cashback programme: a summary of the current
 * month and a history grouped by month. Both start from `earned`, which goes from the client's
 * cards to their accounts and works the bonuses out from the books on each call, so nothing is
 * stored here. Sums stay in kopecks until `roubles` turns them into the reply's format.
 */
import type { CashbackPeriodRecord } from '@bank/loyalty/model/cashback-period-model';
import type { CashbackProgramRecord } from '@bank/loyalty/model/cashback-program-model';
import { sumOf } from '../books/books.ts';
import { dayText } from '../books/dates.ts';
import { maskedCard } from '../books/numbers.ts';
import type { Card, Kopecks } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { categories } from './history/categories.ts';
import { choices, type Earned, earnedOn, monthOf, MOST_BY_CARD } from './loyalty/bonuses.ts';
import { ownCards } from './own-card.ts';

const PROGID = 12;

const roubles = (sum: Kopecks) => ({ VALUE: sum / 100, CURRENCY: 810 });
/**
 * Card lists, the summary and the earnings all use this one test, so a card that shows the
 * programme is also counted in it.
 */
const takesPart = ({ form, type, state }: Card) =>
  form === 'plastic' && type !== 'school' && state !== 'C';

/**
 * Gives `false` for a card outside the programme, which adds no field when spread into an object.
 */
export const cashbackFields = (card: Card) => takesPart(card) && { CASHBACK: { PROGID } };

/** What the programme's cards have earned, the oldest first. A bonus counts as a rouble. */
function earned(call: Call): Earned[] {
  const { bank } = call;
  return ownCards(call)
    .filter(takesPart)
    .flatMap((card) => {
      const account = bank.books.account(card.account);
      // A card whose account is not found simply contributes nothing.
      if (!account) return [];
      const all = earnedOn(bank.books, account, bank.now(), choices(bank));
      // The earnings are worked out for the whole account, so they are narrowed to this card. With
      // two cards on one account, each purchase would otherwise be counted twice.
      return all.filter(({ line }) => line.card === card.hash);
    });
}

/**
 * A bonus counts as 100 kopecks, because `roubles` divides by 100 again: 15 bonuses become 1500
 * and come out as 15.
 */
const bonuses = (list: readonly Earned[]) =>
  roubles(list.reduce((sum, { bonus }) => sum + bonus * 100, 0));
const purchases = (list: readonly Earned[]) =>
  roubles(list.reduce((sum, { line }) => sum + sumOf(line), 0));

export const cardCashback: Area = {
  services: {
    CB_GETCASHBACKSUMMARY: (call) => {
      const cards = ownCards(call).filter(takesPart);
      // Returning early also protects the start date below, which is read from the first card.
      if (!cards.length) return { CASHBACKPROGRAMS: [] };
      const month = monthOf(call.bank.now());
      const ofMonth = earned(call).filter(({ line }) => monthOf(line.at) === month);
      // The ceiling grows with the number of cards. MOST_BY_CARD is in bonuses, hence the factor
      // of 100: a limit of 3000 with two cards would give 6000 roubles.
      const programme: CashbackProgramRecord = {
        PROGID,
        NAME: 'Кешбэк за каждую покупку',
        STARTDATE: `${dayText(cards[0].opened)}T00:00:00`,
        BONUSREMAIN: bonuses(ofMonth),
        BONUSREMAINHINT:
          'Обычные бонусы приходят через день-два после покупки, повышенные 28-го числа следующего месяца.',
        MAXBONUSAMOUNT: roubles(MOST_BY_CARD * cards.length * 100),
        COUNTREMAIN: purchases(ofMonth),
        COUNTREMAINHINT: 'Учитываются покупки по всем картам программы, без переводов и наличных.',
        MINCOUNTREMAIN: roubles(10_000),
        INSTANTBONUSPAYOUT: 0,
        HINT:
          '<p>Начисляем <b>один бонус</b> за каждые полные 100&nbsp;₽ покупки по карте: в магазинах, кафе и в интернете. В повышенной категории бонусов больше.</p>' +
          '<p>Бонусы можно перевести в рубли на любой свой счёт в разделе «Кешбэк».</p>' +
          '<p>За переводы, снятие наличных, оплату налогов и коммунальных услуг бонусы не начисляются.</p>',
        CARDS: cards.map(({ pan, title, expires }) => ({
          PAN: maskedCard(pan),
          DESCR: title,
          EXPDATE: dayText(expires),
        })),
      };
      return { CASHBACKPROGRAMS: [programme] };
    },

    CB_GETCASHBACKOPERHIST: (call) => {
      const [from, to] = [call.text('BEGINDATE'), call.text('ENDDATE')];
      // Days are compared as text, which works because they are written year first; both ends of
      // the period are included.
      const found = earned(call).filter(
        ({ line }) => dayText(line.at) >= from && dayText(line.at) <= to,
      );
      // An empty period and a different programme number get the same refusal.
      if (!found.length || call.text('PROGID') !== String(PROGID)) {
        throw new Refusal(-20618, 'Операции по cashback-программе не найдены');
      }
      // A Set keeps the order of first appearance, so the months follow the order of the purchases
      // found.
      const months = [...new Set(found.map(({ line }) => monthOf(line.at)))];
      const byMonth = months.map(
        (month) => [month, found.filter(({ line }) => monthOf(line.at) === month)] as const,
      );
      // The month's last day comes from day 0 of the next month. For "2026-02" the call is `new
      // Date(2026, 2, 0)`, and since months count from 0, that is the day before 1 March, 28
      // February. PAYSUM adds up only bonuses already credited, and DATE falls back to the day of
      // purchase for those that are not.
      return {
        CASHBACKOPERHIST: byMonth.map(([month, lines]): CashbackPeriodRecord => ({
          BEGINDATE: `${month}-01`,
          ENDDATE: dayText(new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0)),
          BONUSSUM: bonuses(lines),
          COUNTSUM: purchases(lines),
          PAYSUM: bonuses(lines.filter(({ credited }) => credited)),
          INSTANTBONUSPAYOUT: 0,
          OPERATIONS: lines.map((one) => ({
            APPROVAL: one.line.id.slice(-6),
            BONUS: bonuses([one]),
            SUM: purchases([one]),
            OPDATE: dayText(one.line.at),
            DATE: dayText(one.credited ?? one.line.at),
            DESCR: one.line.title,
            MCC: categories[one.line.category]?.mcc,
            PAN: maskedCard(
              call.bank.books.cards.find(({ hash }) => hash === one.line.card)?.pan ?? '',
            ),
          })),
        })),
      };
    },
  },
};
