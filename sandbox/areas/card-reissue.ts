/*
 * Replaces plastic cards and keeps track of cards waiting at branches. Deliveries are held in the
 * bank's state: deliver adds them, for new orders as well as reissues, and reissueFields and
 * mayBeReissued read them to decide what a card's row offers. A reissue checks the reason, branch
 * and balance, takes the fee, adds a new card on the same account and finally marks the old one if
 * it was lost or stolen.
 */
import type { BranchRecord, CardRecord } from '@bank/cards/model/card-records';
import type { Bank } from '../bank.ts';
import { addWorkDays, dayText } from '../books/dates.ts';
import { cardHash, cardNumber } from '../books/numbers.ts';
import type { Card, Kopecks } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { ownCard } from './own-card.ts';

export const branches = [
  { ID: 17, NAME: 'Овчинниковская наб., д. 14', SCHEDULE: 'Пн–пт 9:00–20:00, сб 10:00–17:00' },
  { ID: 21, NAME: 'Ленинградский пр-т, д. 62', SCHEDULE: 'Пн–пт 9:00–19:00' },
  { ID: 34, NAME: 'ул. Профсоюзная, д. 56', SCHEDULE: 'Ежедневно 10:00–21:00' },
] satisfies BranchRecord[];

/**
 * Fees are in kopecks, so 30_000 is 300 roubles. The state is what the old card gets; reasons
 * without one leave it working as before.
 */
const reasons: readonly { REMAKE: number; NAME: string; fee: Kopecks; state?: string }[] = [
  { REMAKE: 1, NAME: 'Истекает срок действия', fee: 0 },
  { REMAKE: 2, NAME: 'Карта повреждена', fee: 30_000 },
  { REMAKE: 3, NAME: 'Карта потеряна', fee: 45_000, state: '2' },
  { REMAKE: 4, NAME: 'Карта украдена', fee: 45_000, state: '3' },
];

/** A plastic card on its way to a branch. */
interface Delivery {
  /** Its hash, and that of the card which it replaces. */
  card: string;
  /**
   * Absent for a first issue. When present, it bars the old card from a second reissue.
   */
  of?: string;
  branch: BranchRecord;
  ready: Date;
}

const deliveries = (): Delivery[] => [];

export function deliver(bank: Bank, card: Card, branch: BranchRecord, of?: Card): void {
  // Five working days for a replacement, two for a newly ordered card.
  const ready = addWorkDays(bank.now(), of ? 5 : 2);
  bank.state(deliveries).push({ card: card.hash, of: of?.hash, branch, ready });
}

/**
 * Only plastic that has already left the branch can be replaced, and only once, as a delivery
 * naming the card as replaced stays in the list.
 */
const mayBeReissued = (bank: Bank, card: Card) =>
  card.form === 'plastic' &&
  card.state !== 'C' &&
  !bank.state(deliveries).some(({ of }) => of === card.hash);

/** What a card's row says of its reissue, or of the branch where the ordered card will wait. */
export function reissueFields(bank: Bank, card: Card): Partial<CardRecord> {
  const ordered = bank.state(deliveries).find((one) => one.card === card.hash);
  // The delivery outlives the waiting, so the state is checked too. Once it is no longer "C", the
  // row goes on to offer a reissue instead.
  if (ordered && card.state === 'C') {
    return {
      REISSUE_BRANCH: ordered.branch.NAME,
      REISSUE_BRANCHTIME: ordered.branch.SCHEDULE,
      REISSUE_READY: dayText(ordered.ready),
    };
  }
  if (!mayBeReissued(bank, card)) return { REISSUE_OPTION: 0 };
  return {
    REISSUE_OPTION: 1,
    REASON_REISSUE: reasons.map(({ REMAKE, NAME }) => ({ REMAKE, NAME })),
    REISSUE_TIME: 'До 5 рабочих дней',
    REISSUE_REMARK:
      'У новой карты будет другой номер, счёт останется прежним. Потерянную или украденную карту банк заблокирует сразу.',
  };
}

function reasonOf(call: Call) {
  const reason = reasons.find(({ REMAKE }) => String(REMAKE) === call.text('REASON'));
  if (!reason) throw new Refusal(-20421, 'Укажите причину перевыпуска');
  return reason;
}

export const cardReissue: Area = {
  services: {
    CB_GETBRANCHES: () => ({ BRANCHES: branches }),

    CB_GETREMAKEFEE: (call) => {
      // Called for its refusal alone: the fee depends on the reason, not on the card.
      ownCard(call, call.text('HASHPAN'));
      return { FEE: reasonOf(call).fee / 100 };
    },

    CB_GETREMAKECARD: (call) => {
      const { bank } = call;
      const old = ownCard(call, call.text('HASHPAN'));
      const { fee, state } = reasonOf(call);
      const branch = branches.find(({ ID }) => String(ID) === call.text('CARDDEPARTMENT'));
      const from = bank.books.account(old.account);
      if (!branch || !from) throw new Refusal(-20422, 'Выберите отделение банка');
      // This and the lack of money come back as RESULT -1 with a text, not as a refusal, so a
      // caller has to look at RESULT.
      if (!mayBeReissued(bank, old)) {
        return { RESULT: -1, TEXTCOMMENT: 'Эту карту нельзя перевыпустить' };
      }
      if (bank.books.available(from) < fee) {
        return { RESULT: -1, TEXTCOMMENT: 'На счёте не хватает денег на комиссию за перевыпуск' };
      }

      const at = bank.now();
      const title = 'Комиссия за перевыпуск карты';
      if (fee) bank.books.pay({ from, amount: fee, at, title, kind: 'fee', category: 'Комиссии' });
      const pan = cardNumber('220000', String(5000 + bank.books.cards.length));
      const expires = new Date(at.getFullYear() + 5, at.getMonth() + 1, 0);
      // A copy, so the holder, account, PIN and picture carry over while the number, hash and
      // dates are new. The old card's object stays separate.
      const card = { ...old, pan, hash: cardHash(pan), state: 'C', opened: at, expires };
      bank.books.cards.push(card);
      deliver(bank, card, branch, old);
      // Only the old card changes here. It becomes "2" when lost and "3" when stolen, which
      // CB_SETSTATUS then refuses to undo.
      old.state = state ?? old.state;
      return {
        RESULT: 0,
        TEXTCOMMENT: `Новая карта будет ждать вас в отделении: ${branch.NAME}. Возьмите с собой паспорт.`,
      };
    },
  },
};
