/*
 * Lists a card's spending limits with what has been spent against them, and saves the ones a
 * client sets. Both actions find the card through cardOf and narrow the fixed table with limitsOf,
 * so a limit that isn't listed for a card can't be saved for it either. Saved values live in the
 * bank's state and replace the table's usual ones in the next listing. Limits are in whole
 * roubles, while the books count kopecks.
 */
import type { CardLimitRecord } from '@bank/cards/model/card-limit-models';
import { dayText } from '../books/dates.ts';
import type { Card, Kopecks, OperationKind } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { plainResponse, selectResult } from '../calls/replies.ts';
import { Refusal } from '../refusals.ts';
import { ownCard } from './own-card.ts';

interface Limit {
  Id: string;
  Title: string;
  /**
   * Must equal the kind of the operations in the books, since spent compares the two directly.
   */
  counts: OperationKind;
  period: string;
  /** Whole roubles, both. */
  usual: number;
  most: number;
}

const limits: readonly Limit[] = [
  {
    Id: '101',
    Title: 'Покупки',
    counts: 'purchase',
    period: 'month',
    usual: 150_000,
    most: 1_000_000,
  },
  {
    Id: '102',
    Title: 'Снятие наличных',
    counts: 'cash',
    period: 'day',
    usual: 100_000,
    most: 300_000,
  },
  {
    Id: '103',
    Title: 'Переводы с карты',
    counts: 'transfer',
    period: 'day',
    usual: 75_000,
    most: 150_000,
  },
];

/** What clients have set, by a card's hash and a limit's identifier. */
const saved = () => new Map<string, { Max: number; PeriodType: string }>();

/**
 * A virtual card has no cash limit: it gets 101 and 103, and saving 102 for it ends in
 * Limit.NotFound.
 */
const limitsOf = ({ form }: Card) =>
  limits.filter(({ counts }) => form === 'plastic' || counts !== 'cash');

function cardOf(call: Call, field: string): Card {
  const card = ownCard(call, call.text(field));
  // The type sent has to agree with the card found, so a plastic card answers only to
  // "plastic_card".
  if (call.text('tokenType') !== `${card.form}_card`) throw new Refusal('CardNotFound');
  return card;
}

function spent({ bank }: Call, card: Card, counts: OperationKind, period: string): Kopecks {
  // Cuts today's date to a prefix: "2025-03-14" for a day, "2025-03" for a month. Every period
  // other than "day" counts as a month.
  const since = dayText(bank.now()).slice(0, period === 'day' ? 10 : 7);
  // Outgoing amounts are negative, so subtracting them gives a positive total: -50000 and -2500
  // make 52500 kopecks, listed as 525 roubles.
  return bank.books
    .operations(card.account)
    .filter((line) => line.card === card.hash && line.kind === counts && line.amount < 0)
    .filter(({ at }) => dayText(at).startsWith(since))
    .reduce((sum, { amount }) => sum - amount, 0);
}

export const cardLimits: Area = {
  actions: {
    'models/limits server/getLimitList': (call) => {
      const card = cardOf(call, 'pan');
      const Limit = limitsOf(card).map(({ Id, Title, counts, period, usual, most }) => {
        const set = call.bank.state(saved).get(card.hash + Id) ?? {
          Max: usual,
          PeriodType: period,
        };
        return {
          Pid: { Id },
          Properties: {
            Title,
            EditAllowed: true,
            MaxUpperBound: most,
            Current: spent(call, card, counts, set.PeriodType) / 100,
            Permanent: { Properties: { ...set, DayOfPeriod: 1 } },
          },
        } satisfies CardLimitRecord;
      });
      return selectResult({ Limit });
    },

    'models/limits server/saveLimit': (call) => {
      const card = cardOf(call, 'tokenId');
      const limit = limitsOf(card).find(({ Id }) => Id === call.text('LimitId'));
      if (!limit) throw new Refusal('Limit.NotFound', 'Лимит не найден');
      const Max = Number(call.text('Max'));
      // The pattern turns away an empty text, which Number would read as 0, and also signs and
      // fractions. Zero and the upper bound itself are accepted.
      if (!/^\d+$/.test(call.text('Max')) || Max > limit.most) {
        throw new Refusal('Limit.Amount', 'Такой лимит установить нельзя');
      }
      call.bank
        .state(saved)
        .set(card.hash + limit.Id, { Max, PeriodType: call.text('PeriodType') });
      // An answer without a verdict is this action's yes.
      return plainResponse({});
    },
  },
  controls: {
    'saved-limits': (bank) => [...bank.state(saved).values()],
  },
};
