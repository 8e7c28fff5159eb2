/*
 * Answers for paying shops by code, for binding an account to a shop and for the tokens of an
 * outside payment application. `getQrCodeInfo` comes first: it remembers the shop under a new
 * operation id, and both a payment and a new subscription find the shop by that id. Subscriptions
 * and tokens live in the bank's state and are never removed; cancelling changes their status.
 * Handlers wrapped in `judged` may throw a refusal at any step and still give an ordinary reply.
 */
import { randomUUID } from 'node:crypto';
import type { Bank } from '../../bank.ts';
import type { Client } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse, type Reply } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { outsideId, ownAccount } from '../transfers/orders.ts';
import { aliasOf } from './aliases.ts';
import { linkOf, type Shop, shops } from './shops.ts';

interface Subscription {
  client: string;
  shop: string;
  /**
   * Names the subscription in later calls that change or cancel it.
   */
  token: string;
  account: string;
  /** 0 once it has been cancelled. */
  status: 0 | 1;
}

/** An account that the outside payment application may debit. */
interface AccountToken {
  client: string;
  account: string;
  token: string;
  /**
   * A token starts with 2, and the only change is from 2 to 6, so a token with 6 stays so.
   */
  status: 2 | 6;
}

/**
 * This code and the next go out as `remoteCode`, the third as `responseCode`.
 */
const NOT_ACTIVE = -3;
const BOUND_ALREADY = 39;
const IN_PROCESSING = 7;

/**
 * The starting state: with a primary current account, `demo` has one active subscription and one
 * cancelled; without it, the list is empty.
 */
const subscriptions = ({ books }: Bank): Subscription[] => {
  const own = books.accounts.filter(({ client, kind }) => client === 'demo' && kind === 'current');
  const account = own.find(({ primary }) => primary)?.number;
  if (!account) return [];
  const bound = (shop: string, token: string, status: 0 | 1) => ({
    client: 'demo',
    shop,
    token,
    account,
    status,
  });
  return [bound('CINEMA', 'sub-3140', 1), bound('BOOKS', 'sub-2718', 0)];
};
const tokens = (): AccountToken[] => [];
/** The shops whose codes were read, by the operations that the system has given them. */
const readCodes = () => new Map<string, Shop>();
/**
 * Names of the shops that have already given their one "not active" answer.
 */
const lookedAt = () => new Set<string>();

const yes = (more = {}) => plainResponse({ success: 'true', responseText: 'success', ...more });
const no = (responseText: string, more = {}) =>
  plainResponse({ success: 'false', responseText, ...more });

/** This service says no inside a good reply. */
const judged =
  (carryOut: (call: Call) => Reply) =>
  (call: Call): Reply => {
    try {
      return carryOut(call);
    } catch (error) {
      // Only a refusal becomes a reply; any other error goes on, so that a fault in the program is
      // not passed off as an answer to the client.
      if (error instanceof Refusal) return no(error.message, { responseCode: 3 });
      throw error;
    }
  };

/**
 * The cast holds while every stored name is in `shops`. `subscribe` takes names from there, but
 * the two starting subscriptions name theirs by hand, so renaming a shop means changing them, too.
 */
const shopBy = (name: string) => shops.find((shop) => shop.name === name) as Shop;

/** "00", "7" and ten digits, connected to payments to shops. */
function checkAlias(call: Call): void {
  const { bank, client } = call;
  // The phone must be the client's own and its alias must allow payments to shops.
  if (call.text('alias') !== `007${client.phone}` || !aliasOf(bank, client)?.c2b) {
    throw new Refusal('FpsNspk.Alias', 'Номер телефона не подключен');
  }
}

function subscribe(call: Call, client: Client): Reply {
  const list = call.bank.state(subscriptions);
  const shop = call.bank.state(readCodes).get(call.text('tran_id'));
  if (!shop?.subscription) throw new Refusal('FpsNspk.Code', 'Магазин не просил привязать счёт');
  // Without an account the client has turned the shop's request down: the reply is good and
  // nothing is bound.
  if (!call.text('account')) return yes();
  const account = ownAccount(call, call.text('account')).number;
  // Only an active subscription stands in the way. After a cancelled one the shop can be bound
  // again, as a second record with a token of its own.
  if (list.some((one) => one.client === client.login && one.shop === shop.name && one.status)) {
    return no('Привязка уже есть', { remoteCode: BOUND_ALREADY });
  }
  list.push({ client: client.login, shop: shop.name, token: randomUUID(), account, status: 1 });
  return yes();
}

/** Shops of the Faster Payments System, and the outside payment application. */
export const merchants: Area = {
  actions: {
    'models/lyvSbpService server/getQrCodeInfo': (call) => {
      const { bank } = call;
      // Brings the link to the form that `linkOf` gives: a scheme such as `bank12:` becomes
      // `https:`, and everything from the first `?` or `#` is cut off.
      const link = call
        .text('qr_link')
        .replace(/^bank\d+:/, 'https:')
        .replace(/[?#].*$/, '');
      const shop = shops.find((one) => linkOf(one) === link);
      if (!shop) return no('Код не найден');
      const seen = bank.state(lookedAt);
      // The first reading of such a shop's code fails and the following ones succeed. The mark is
      // kept for the whole bank, not for each client.
      if (shop.startsInactive && !seen.has(shop.name)) {
        seen.add(shop.name);
        return no('Ссылка не активна', { remoteCode: NOT_ACTIVE });
      }
      const tranId = outsideId('');
      // Each reading gets its own operation id, so reading a code twice gives two ids for the same
      // shop.
      bank.state(readCodes).set(tranId, shop);
      return yes({
        qrcType: shop.type,
        legalName: shop.legalName,
        brandName: shop.brandName,
        paymentPurpose: shop.purpose,
        amount: shop.amount && shop.amount / 100,
        currency: 'RUB',
        memberId: '100000000004',
        tranId,
        subscriptionPurpose: shop.subscription,
        redirectURL: shop.returnsTo,
      });
    },

    /** `responseCode` 7: the shop's bank has not answered yet. */
    'models/lyvSbpService server/POSRequest': judged((call) => {
      const { bank } = call;
      const shop = bank.state(readCodes).get(call.text('TranId'));
      if (!shop) throw new Refusal('FpsNspk.Code', 'Код уже оплачен или устарел');
      const amount = kopecksOf(call.fields['amount']);
      // A shop that has set no amount takes what the payer enters; a set one must match to the
      // kopeck.
      if (shop.amount && shop.amount !== amount) {
        throw new Refusal('FpsNspk.Amount', 'Сумма не совпадает с чеком');
      }
      const from = ownAccount(call, call.text('accountno'));
      if (from.currency !== '810') {
        throw new Refusal('FpsNspk.Currency', 'Покупку можно оплатить только с рублевого счета');
      }
      // The payment is booked for a slow shop, too, but as held.
      bank.books.pay({
        from,
        amount,
        at: bank.now(),
        title: shop.brandName,
        kind: 'purchase',
        category: 'Покупки',
        way: 'qr',
        party: { name: shop.legalName, bank: 'Северный банк', bankId: '100000000004' },
        message: shop.purpose,
        held: shop.isSlow,
        externalId: call.text('TranId'),
      });
      // Removed only after the payment, so a payment that throws can be tried again, while a
      // second one under the same id is refused. A shop with a subscription keeps its id because
      // `subscribe` still has to find the shop by it.
      if (!shop.subscription) bank.state(readCodes).delete(call.text('TranId'));
      // For a slow shop `success` is false although the payment is already in the books; code 7
      // tells this case from a refusal, which has code 3.
      return shop.isSlow
        ? no('Операция обрабатывается', { responseCode: IN_PROCESSING })
        : yes({ responseCode: 0 });
    }),

    /** `action` "1" answers a shop's request, "2" changes the account, "3" cancels. */
    'models/lyvSbpService server/SetAliasSubscription': judged((call) => {
      const { bank, client } = call;
      checkAlias(call);
      if (call.text('action') === '1') return subscribe(call, client);
      const bound = bank
        .state(subscriptions)
        .find((one) => one.client === client.login && one.token === call.text('token'));
      // A missing subscription and a cancelled one are refused alike, so a cancelled one cannot be
      // revived or moved to another account.
      if (!bound?.status) throw new Refusal('FpsNspk.Subscription', 'Привязка не найдена');
      // Any action other than "1" and "3" counts as a change of account.
      if (call.text('action') === '3') bound.status = 0;
      else bound.account = ownAccount(call, call.text('account')).number;
      return yes();
    }),

    'models/lyvSbpService server/GetAliasInfo': judged((call) => {
      const { bank, client } = call;
      checkAlias(call);
      // Cancelled subscriptions are listed as well, with status 0.
      const list = bank.state(subscriptions).filter(({ client: login }) => login === client.login);
      return yes({
        AliasSubscriptions: list.map(({ shop, token, account, status }) => ({
          RetailerName: shopBy(shop).brandName,
          SubscriptionPurpose: shopBy(shop).subscription ?? 'Покупки в один шаг',
          Alias: `007${client.phone}`,
          SubscriptionToken: token,
          Account: account,
          Status: status,
        })),
      });
    }),

    'models/lyvSbpService server/GetAcctTokensInfo': judged((call) => {
      const account = ownAccount(call, call.text('Account')).number;
      // Tokens are picked by account alone; `ownAccount` has looked the account up for this client
      // before.
      const list = call.bank.state(tokens).filter((one) => one.account === account);
      return yes({
        Tokens: list.map(({ token, status }) => ({
          Status: status,
          Token: token,
          TokenRequestorId: 'sbpay',
          PhoneNumber: `007${call.client.phone}`,
        })),
      });
    }),

    'models/lyvSbpService server/CreateAcctToken': judged((call) => {
      const { bank, client } = call;
      const account = ownAccount(call, call.text('Account')).number;
      if (!call.text('TokenIntentId'))
        throw new Refusal('FpsNspk.Intent', 'Запрос СБПэй не найден');
      const token = randomUUID();
      bank.state(tokens).push({ client: client.login, account, token, status: 2 });
      return yes({ Token: token });
    }),

    'models/lyvSbpService server/SetAcctTokenStatus': judged((call) => {
      // The status is part of the search, so a token that has already been changed to 6 is refused
      // as not found.
      const found = call.bank
        .state(tokens)
        .find(
          (one) =>
            one.client === call.client.login &&
            one.token === call.text('Token') &&
            one.status === 2,
        );
      if (!found) throw new Refusal('FpsNspk.Token', 'Связка не найдена');
      found.status = 6;
      return yes();
    }),
  },

  controls: {
    /** What shops and the outside application may debit. */
    'account-bindings': (bank, { login }) => ({
      subscriptions: bank.state(subscriptions).filter(({ client }) => client === login),
      tokens: bank.state(tokens).filter(({ client }) => client === login),
    }),
  },
};
