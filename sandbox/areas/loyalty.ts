/*
 * Serves the loyalty calls, which all arrive through one action and name an inner module and
 * action in their fields. The two names, joined by a space, pick a function from `answers`, and
 * its result goes back wrapped as `data`. Nothing is stored: bonuses and membership are derived
 * from the books on each call.
 */
import { sumOf } from '../books/books.ts';
import { dayText } from '../books/dates.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { plainResponse } from '../calls/replies.ts';
import { Refusal } from '../refusals.ts';
import { frontIdOf } from './history/statement-row.ts';
import { linesOf } from './history/statements.ts';

type Payload = Partial<Record<string, string>>;

const INCREASED = 'Рестораны';

/** One bonus for every full hundred roubles paid by card, five in the increased category. */
function bonusStatement(
  call: Call,
  { account_no = '', card_hash_pan, date_from = '', date_to = '' }: Payload,
) {
  // Only purchases made with a card earn. Days are compared as text with both ends included, so a
  // missing `date_from` sets no lower limit, while a missing `date_to` lets no line through.
  const lines = linesOf(call, account_no, card_hash_pan)
    .lines.filter(({ kind, card }) => kind === 'purchase' && card)
    .filter(({ at }) => dayText(at) >= date_from && dayText(at) <= date_to);
  // Hundreds are counted for each purchase by itself: 1,234.56 roubles give 12 bonuses, or 60 in
  // the increased category, and two purchases of 60 roubles give none. The status is true once the
  // amount is no longer held.
  return {
    bonus_statement: lines.map((line) => ({
      back_id: Number(line.id),
      front_id: Number(frontIdOf(line)),
      operation_amount: sumOf(line) / 100,
      bonus_amount: Math.floor(sumOf(line) / 10_000) * (line.category === INCREASED ? 5 : 1),
      bonus_type: line.category === INCREASED,
      bonus_status: !line.held,
    })),
  };
}

/** Whoever holds a card takes part. */
function standing({ bank, client }: Call) {
  // One open card is enough, and closed ones do not count.
  const hasCard = bank.books.cards.some((card) => card.client === client.login && !card.closed);
  return {
    service_config: {
      is_available_service: hasCard,
      message_dismiss_service: hasCard
        ? []
        : ['Бонусы начисляются за покупки по карте.', 'Выпустите карту, чтобы участвовать.'],
    },
    convert_config: { is_convert_available: hasCard },
  };
}

/** By inner module and action. */
const answers: Partial<Record<string, (call: Call, payload: Payload) => object>> = {
  'operation get_bonus_statement': bonusStatement,
  'client get_client_info': standing,
  'cashback_faq get_policy_info': ({ incoming }) => ({
    title: 'Правила программы лояльности',
    url: `${incoming.origin}/api/resources/Documents/LoyaltyRules.pdf`,
  }),
};

/** The loyalty service: all of its calls come through one action. */
export const loyalty: Area = {
  actions: {
    'models/lyvCashbackService server/getResponse': (call) => {
      // The key must match an entry of `answers` exactly, with a single space between the names.
      const answer = answers[`${call.text('module')} ${call.text('action')}`];
      if (!answer) throw new Refusal('Loyalty.Unknown', 'Сервис временно недоступен');
      // Without a payload the function gets an empty object, so the defaults of its fields apply.
      return plainResponse({ data: answer(call, call.fields['payload'] ?? {}) });
    },
  },
};
