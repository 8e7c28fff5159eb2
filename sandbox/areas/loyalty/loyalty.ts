import type { BonusHistoryEntryRecord } from '@bank/loyalty/model/bonus-history-entry-model';
import type { BonusInfoRecord } from '@bank/loyalty/model/bonus-info-model';
import type { BonusOperationRecord } from '@bank/loyalty/model/bonus-operation-model';
import type { CardCashbackDetailRecord } from '@bank/loyalty/model/card-cashback-detail-model';
import type { CardCashbackOptionRecord } from '@bank/loyalty/model/card-cashback-option-model';
import type { CashbackCategoryRecord } from '@bank/loyalty/model/cashback-category-model';
import type { CashbackClientInfoRecord } from '@bank/loyalty/model/cashback-client-info-model';
import type { ConvertRateRecord } from '@bank/loyalty/model/convert-rate-model';
import { sumOf } from '../../books/books.ts';
import { addDays, addMonths, dayText, momentText } from '../../books/dates.ts';
import { maskedCard } from '../../books/numbers.ts';
import type { Account, Card } from '../../books/records.ts';
import { accounts } from '../../books/seed/products.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { ownAccount } from '../accounts.ts';
import { categories as operationCategories, drawIcon } from '../history/categories.ts';
import { frontIdOf } from '../history/statement-row.ts';
import { linesOf } from '../history/statements.ts';
import { ownCards } from '../own-card.ts';
import {
  awaited,
  balanceOf,
  categoryOf,
  choices,
  convert,
  earnedOn,
  increasedCategories,
  missingBy,
  monthOf,
  MOST_BY_CARD,
  movements,
  startOfMonth,
} from './bonuses.ts';
import { helpAnswers } from './help-texts.ts';
import { logo, type LogoColour } from './logos.ts';
import { partnerAnswers } from './partners.ts';

type Payload = Partial<Record<string, unknown>>;

const PAGE = 20;
/** What a bonus is worth, from so many on. */
const rates = [
  { min_amount: 100, max_amount: 999, rate: 0.9 },
  { min_amount: 1000, rate: 1 },
] satisfies ConvertRateRecord[];
/** Takes part, but may not turn bonuses into money. */
const WITHOUT_CONVERSION = 'second';

const colours: Partial<Record<string, LogoColour>> = {
  Рестораны: 'rose',
  Супермаркеты: 'blue',
  Транспорт: 'orange',
  Здоровье: 'green',
  Развлечения: 'violet',
  Дом: 'orange',
  Одежда: 'rose',
};
const logoOf = (category: string | undefined) =>
  category
    ? logo(operationCategories[category]?.symbol ?? 'star', colours[category] ?? 'blue')
    : logo('percent', 'graphite');

const movementsOf = ({ bank, client }: Call) =>
  movements(bank.books, client.login, bank.now(), choices(bank));

/** Whoever holds a card takes part. */
function standing(call: Call) {
  const hasCard = ownCards(call).length > 0;
  const canConvert = hasCard && call.client.login !== WITHOUT_CONVERSION;
  return {
    service_config: {
      is_available_service: hasCard,
      message_dismiss_service: hasCard
        ? []
        : ['Бонусы начисляются за покупки по карте.', 'Выпустите карту, чтобы участвовать.'],
    },
    convert_config: {
      is_convert_available: canConvert,
      reject_convert_message: canConvert
        ? ''
        : 'Бонусы можно перевести в рубли, когда в банке подтверждён ваш адрес. Обратитесь в любое отделение.',
    },
  } satisfies CashbackClientInfoRecord;
}

function bonusInfo(call: Call): BonusInfoRecord {
  const { bank, client } = call;
  const { next, on, current } = awaited(bank.books, client.login, bank.now(), choices(bank));
  return {
    bonus: balanceOf(movementsOf(call)),
    bonus_new: next,
    bonus_date: dayText(on),
    bonus_current_period: current,
    current_period_date: dayText(bank.now()),
  };
}

/** The accounts that earn: those with a card, each with its cards. */
const earning = (call: Call): { account: Account; cards: Card[] }[] =>
  call.bank.books.accounts.flatMap((account) => {
    const cards = ownCards(call).filter((card) => card.account === account.number);
    return cards.length ? [{ account, cards }] : [];
  });

const segmentOf = ({ kind }: Account) => (kind === 'credit-card' ? 2 : 1);
const pictureOf = (call: Call, { picture }: Card) =>
  `${call.incoming.origin}/api/resources/Cards/${picture}-small.svg`;

/** This month's category and the next one's. */
function monthsOf({ bank }: Call, account: Account) {
  const next = startOfMonth(addMonths(startOfMonth(bank.now()), 1));
  const chosen = choices(bank).find(
    (one) => one.account === account.number && one.month === monthOf(next),
  );
  return {
    now: categoryOf(account, monthOf(bank.now()), choices(bank)),
    next,
    nextCategory: chosen?.category,
  };
}

function cardOptions(call: Call): CardCashbackOptionRecord[] {
  return earning(call).map(({ account, cards }) => {
    const { now, next, nextCategory } = monthsOf(call, account);
    return {
      option_title: now ?? 'Кешбэк за все покупки',
      segment: segmentOf(account),
      acct_no: account.number,
      acct_name: account.title,
      cards: cards.map((card) => ({ card_logo: pictureOf(call, card) })),
      option_logo: logoOf(now),
      option_logo_new: nextCategory && logoOf(nextCategory),
      current_category_end_date: now && dayText(addDays(next, -1)),
      option_rate: now ? increasedCategories[now] : 1,
      is_changeable: !now && !nextCategory,
      card_pan_hash: cards.length === 1 ? cards[0].hash : undefined,
    };
  });
}

/** The account that a call is about, with its cards, or with the one that is named. */
function askedAbout(call: Call, { acct_no, segment, card_pan_hash }: Payload) {
  const found = earning(call).find(({ account }) => account.number === acct_no);
  const cards = found?.cards.filter(({ hash }) => !card_pan_hash || hash === card_pan_hash);
  if (!found || !cards?.length || String(segmentOf(found.account)) !== segment) {
    throw new Refusal('Loyalty.Account', 'Счёт не участвует в программе');
  }
  return { account: found.account, cards };
}

function detail(call: Call, payload: Payload): { detail_card_options: CardCashbackDetailRecord } {
  const { account, cards } = askedAbout(call, payload);
  const { books } = call.bank;
  const { now, next, nextCategory } = monthsOf(call, account);
  const month = monthOf(call.bank.now());
  const earned = earnedOn(books, account, call.bank.now(), choices(call.bank));
  const option = (category: string | undefined, date: Date, is_changeable: boolean) => ({
    option_title: category,
    month: date.getMonth() + 1,
    option_logo: category ? logoOf(category) : logo('star', 'blue'),
    is_changeable,
    rate: category ? increasedCategories[category] : undefined,
  });
  const rows = cards.map((card) => ({
    card: maskedCard(card.pan),
    card_logo: pictureOf(call, card),
    card_pan_hash: card.hash,
    missing: missingBy(books, card, month),
    bonus: earned
      .filter(({ line }) => line.card === card.hash && monthOf(line.at) === month)
      .reduce((sum, { bonus }) => sum + bonus, 0),
  }));
  return {
    detail_card_options: {
      acct_name: account.title,
      default_option: {
        option_title: 'Все покупки',
        option_logo: logoOf(undefined),
        rate: 1,
      },
      options: [
        ...(now ? [option(now, call.bank.now(), false)] : []),
        option(nextCategory, next, true),
      ],
      bonuses: rows
        .filter(({ missing }) => !missing)
        .map(({ missing: _, ...row }) => ({ ...row, bonus_limit: MOST_BY_CARD })),
      expenses: rows
        .filter(({ missing }) => missing)
        .map(({ missing, bonus: _, ...row }) => ({ ...row, expense_sum: missing / 100 })),
    },
  };
}

const categoryIds = Object.keys(increasedCategories);
const perHundred = (rate: number) =>
  `${rate} ${rate < 5 ? 'бонуса' : 'бонусов'} за каждые 100\u00a0₽`;

function categoriesOnOffer(call: Call, payload: Payload) {
  const { nextCategory } = monthsOf(call, askedAbout(call, payload).account);
  const increased_categories: CashbackCategoryRecord[] = categoryIds.flatMap((title, index) =>
    title === nextCategory
      ? []
      : {
          option_id: index + 1,
          option_title: title,
          option_logo: logoOf(title),
          option_rate: increasedCategories[title],
          option_descr: perHundred(increasedCategories[title]),
        },
  );
  return { increased_categories };
}

function setCategory(call: Call, payload: Payload) {
  const { account } = askedAbout(call, payload);
  const category = categoryIds[Number(payload['category_id']) - 1];
  if (!category) return { result: 'error' };
  const month = monthOf(monthsOf(call, account).next);
  const chosen = choices(call.bank);
  const former = chosen.findIndex((one) => one.account === account.number && one.month === month);
  if (former >= 0) chosen.splice(former, 1);
  chosen.push({ account: account.number, month, category });
  return { result: 'success' };
}

/** Whole roubles for bonuses; nothing outside of the bands. */
function worthOf(bonuses: number): number {
  const band = rates.find(
    ({ min_amount, max_amount = Infinity }) => bonuses >= min_amount && bonuses <= max_amount,
  );
  return Math.floor(bonuses * (band?.rate ?? 0));
}

/** A current account, or a deposit that may be refilled. */
const takesMoney = ({ bank }: Call, { kind, number }: Account) =>
  kind === 'current' ||
  bank.books.deposits.some((deposit) => deposit.account === number && deposit.canRefill);

function convertBonus(call: Call, { acct_no, bonus, sum }: Payload) {
  const account = ownAccount(call, String(acct_no));
  const isAllowed =
    standing(call).convert_config.is_convert_available &&
    takesMoney(call, account) &&
    account.currency === '810' &&
    Number.isInteger(bonus) &&
    Number(bonus) <= balanceOf(movementsOf(call)) &&
    Number(sum) > 0 &&
    sum === worthOf(Number(bonus));
  if (!isAllowed) return { result: 'error' };
  convert(call.bank.books, account, Number(bonus), Number(sum) * 100, call.bank.now());
  return { result: 'success' };
}

const kindNames = { income: 'Пополнение', convert: 'Перевод', burn: 'Списание' };

function history(call: Call, payload: Payload) {
  const { date_from = '', date_to = '', filter_type, index_from = 1 } = payload;
  const all = movementsOf(call);
  const inPeriod = all.filter(
    ({ at }) => dayText(at) >= String(date_from) && dayText(at) <= String(date_to),
  );
  const found = inPeriod.filter(({ kind }) => !filter_type || kind === filter_type);
  const first = Number(index_from) - 1;
  const profit = (list: typeof all) =>
    list.filter(({ kind }) => kind === 'income').reduce((sum, { bonus }) => sum + bonus, 0);
  return {
    total_bonus_profit: profit(all),
    period_bonus_profit: profit(inPeriod),
    has_more: found.length > first + PAGE,
    bonus_entries: found.slice(first, first + PAGE).map((entry) => ({
      entry_name: entry.title,
      create_date: momentText(entry.at),
      type_id: entry.kind,
      type_name: kindNames[entry.kind],
      logo_id: entry.category,
      bonus_amount: entry.bonus,
      acct_no: entry.account,
      comment: entry.comment,
      rub_amount: entry.kopecks && entry.kopecks / 100,
    })) satisfies BonusHistoryEntryRecord[],
  };
}

function bonusStatement(call: Call, payload: Payload) {
  const { account_no = '', card_hash_pan, date_from = '', date_to = '' } = payload;
  const { account, lines } = linesOf(
    call,
    String(account_no),
    card_hash_pan ? String(card_hash_pan) : undefined,
  );
  const { books } = call.bank;
  const shown = new Set(
    lines.filter(({ at }) => dayText(at) >= String(date_from) && dayText(at) <= String(date_to)),
  );
  return {
    bonus_statement: earnedOn(books, account, call.bank.now(), choices(call.bank))
      .filter(({ line }) => shown.has(line))
      .toReversed()
      .map(({ line, bonus, isIncreased, credited }) => ({
        back_id: Number(line.id),
        front_id: Number(frontIdOf(line)),
        operation_amount: sumOf(line) / 100,
        bonus_amount: bonus,
        bonus_type: isIncreased,
        bonus_status: !!credited,
      })) satisfies BonusOperationRecord[],
  };
}

/** By inner module and action. */
const answers: Partial<Record<string, (call: Call, payload: Payload) => object>> = {
  ...helpAnswers,
  ...partnerAnswers,
  'client get_client_info': standing,
  'convert get_bonus': bonusInfo,
  'convert get_convert_rate': () => ({
    get_convert_rate: {
      convert_rates: rates,
      descr: 'От 1&nbsp;000 бонусов один бонус равен рублю, меньше&nbsp;— 90 копейкам.',
    },
  }),
  'convert convert_bonus': convertBonus,
  'card get_card_option': (call) => ({ card_options: cardOptions(call) }),
  'card get_detail_card_option': detail,
  'card get_increased_categories': categoriesOnOffer,
  'card set_category': setCategory,
  'bonus_history get_bonus_statement': history,
  'bonus_history get_logos': () => ({
    logos: Object.entries(operationCategories).map(([id, category]) => ({
      id,
      logo_base64: `data:image/svg+xml;base64,${Buffer.from(drawIcon(category?.symbol ?? '') ?? '').toString('base64')}`,
    })),
  }),
  'operation get_bonus_statement': bonusStatement,
};

/** The loyalty service: all of its calls come through one action. */
export const loyalty: Area = {
  /** A part of the demo client's bonuses has become money for the holidays. */
  seed: ({ books, today, at }) => {
    const to = books.account(accounts.holiday.number);
    if (!to) return;
    for (const [daysAgo, share] of [
      [245, 0.7],
      [78, 0.5],
      [19, 0.3],
    ]) {
      at(addDays(today, -daysAgo), 21.2, (moment) => {
        const all = balanceOf(movements(books, to.client, moment));
        const bonuses = Math.floor((all * share) / 100) * 100;
        if (worthOf(bonuses)) convert(books, to, bonuses, worthOf(bonuses) * 100, moment);
      });
    }
  },

  controls: { categories: (bank) => choices(bank) },

  actions: {
    'models/lyvCashbackService server/getResponse': (call) => {
      const answer = answers[`${call.text('module')} ${call.text('action')}`];
      if (!answer) throw new Refusal('Loyalty.Unknown', 'Сервис временно недоступен');
      return plainResponse({ data: answer(call, call.fields['payload'] ?? {}) });
    },
  },
};
