import type { SmsPacketAccountRecord } from '@bank/settings-profile/model/sms-packet-info';
import type { Bank } from '../bank.ts';
import type { Account, Card } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';

/** Kopecks a month for an account with all its cards, as the tariff paper says. */
const FEE = 6900;

const monthOf = (bank: Bank) => bank.now().toISOString().slice(0, 7);

/** The accounts and cards whose notices are on, and the month that each account has paid for last. */
function packages(bank: Bank) {
  const account = bank.books.accounts.find(({ client, primary }) => client === 'demo' && primary);
  const card = bank.books.cards.find((one) => one.account === account?.number);
  return {
    accounts: new Set(account ? [account.number] : []),
    cards: new Set(card ? [card.hash] : []),
    paid: new Map(account ? [[account.number, monthOf(bank)]] : []),
  };
}

const accountsOf = ({ bank, client }: Call) =>
  bank.books.accounts.filter(
    ({ client: login, kind, closed }) =>
      login === client.login && !closed && (kind === 'current' || kind === 'credit-card'),
  );

const cardsOf = (bank: Bank, { number }: Account) =>
  bank.books.cards.filter(({ account, closed }) => account === number && !closed);

/** What a call names: an account, or a card with its account. */
function productOf(call: Call): { account: Account; card?: Card } {
  const card = call.bank.books.cards.find(({ hash }) => hash === call.text('HASHPAN'));
  const number = card?.account ?? call.text('ACCOUNTNO');
  const account = accountsOf(call).find((one) => one.number === number);
  if (!account) throw new Refusal(-20691, 'Счет или карта не найдены');
  return { account, card };
}

/** What the notices cost now: an account pays once a month, and a new one for the first time. */
export function noticesFee(bank: Bank, account?: Account): number {
  return account && bank.state(packages).paid.get(account.number) === monthOf(bank) ? 0 : FEE;
}

/** Switches the notices of an account's cards on. The month is paid from a rouble account: this one, unless told. */
export function switchNoticesOn(
  bank: Bank,
  account: Account,
  cards: readonly Card[],
  payer?: Account,
): void {
  const state = bank.state(packages);
  if (noticesFee(bank, account)) {
    const primary = bank.books.accounts.find((one) => one.client === account.client && one.primary);
    const isOwn = account.kind === 'current' && account.currency === '810';
    bank.books.pay({
      from: payer ?? (isOwn ? account : (primary ?? account)),
      amount: FEE,
      at: bank.now(),
      title: 'Плата за СМС-уведомления',
      kind: 'fee',
    });
    state.paid.set(account.number, monthOf(bank));
  }
  state.accounts.add(account.number);
  for (const { hash } of cards) state.cards.add(hash);
}

/** The paid SMS notices of operations. */
export const smsPackages: Area = {
  // They are signed for in the settings and with a new card: an accepted code serves either, once.
  signings: { SMSPACK: { purpose: 'для настройки СМС-уведомлений' } },

  services: {
    CB_GET_SMS_PACKET_INFO: (call) => {
      const state = call.bank.state(packages);
      return {
        ACCOUNTS: accountsOf(call).map((account): SmsPacketAccountRecord => {
          const CARDS = cardsOf(call.bank, account).map(({ hash, pan, title }) => ({
            HASHPAN: hash,
            MASKPAN: `${pan.slice(0, 4)} **** **** ${pan.slice(-4)}`,
            PANDESCR: title,
            SMS_ACTIVE: state.cards.has(hash) ? 1 : 0,
          }));
          return {
            ACCOUNTNO: account.number,
            ACCOUNTDESCR: account.title,
            SMS_ACTIVE: state.accounts.has(account.number) ? 1 : 0,
            SMS_CARD_COUNT: CARDS.filter(({ SMS_ACTIVE }) => SMS_ACTIVE).length,
            ALL_CARD_COUNT: CARDS.length,
            CARDS,
          };
        }),
      };
    },

    CB_GET_SMS_PACKET_FEE: (call) => {
      productOf(call);
      return { FEE: FEE / 100 };
    },

    CB_CREATE_SMS_PACKET: (call) => {
      const { bank, client } = call;
      const { account, card } = productOf(call);
      bank.signings.spend(client, { type: 'SMSPACK' }, call.text('GUID'));
      switchNoticesOn(bank, account, card ? [card] : cardsOf(bank, account));
      return {};
    },

    /** The package ends with the notices of its last card. */
    CB_CLOSE_SMS_PACKET: (call) => {
      const { bank, client } = call;
      const { account, card } = productOf(call);
      bank.signings.spend(client, { type: 'SMSPACK' }, call.text('GUID'));
      const state = bank.state(packages);
      const cards = cardsOf(bank, account);
      for (const { hash } of card ? [card] : cards) state.cards.delete(hash);
      if (!cards.some(({ hash }) => state.cards.has(hash))) state.accounts.delete(account.number);
      return {};
    },
  },
};
