/*
 * Answers the calls that list, add, change and delete the recipients of notices, and those that
 * read and choose which classes of operations need a code. Two pieces of state hang on the bank:
 * the list of recipients and the map of chosen classes. Reads answer from them at once, while a
 * change first prepares its data and then hands a callback to `withCode`, and only that callback
 * writes. A recipient belongs to an owner, either a client's login or a card's hash, and `ownerOf`
 * settles which one a call speaks for.
 */
import { randomUUID } from 'node:crypto';
import type {
  AbonentRecord,
  ChannelRecord,
  ExtraAuthRecord,
  SchemeRecord,
} from '@bank/settings-profile/model/notification-models';
import type { Bank } from '../bank.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, type Reply, selectResult } from '../calls/replies.ts';
import { Refusal } from '../refusals.ts';

interface Recipient {
  id: string;
  /** A card's `hash`, or the client's login. */
  owner: string;
  /**
   * A key of `schemes`; `channel` below is an id from `channels`. `editAbonent` checks both before
   * it saves.
   */
  scheme: string;
  channel: string;
  address: string;
}

/**
 * `address` is the pattern a recipient's address must match. For SMS that is 7 and ten more
 * digits, so a number with a plus or a leading 8 is turned down.
 */
const channels = [
  { id: 'SMS', title: 'СМС', protocol: 'sms.smpp', address: /^7\d{10}$/ },
  { id: 'EMAIL', title: 'Электронная почта', protocol: 'email', address: /^\S+@\S+\.\S+$/ },
];

const schemes: Record<string, string> = {
  SHEMA31: 'Все операции по карте',
  SHEMA32: 'Только списания',
  DynamicClient: 'Одноразовые коды',
};

const operationClasses = ['logon', 'external_transfer', 'financial_transactions'];

/** Every client's phone gets the codes; that of `demo` hears of her first card too. */
function recipients({ books }: Bank): Recipient[] {
  return books.clients.flatMap(({ login, phone }) => {
    const sms = (owner: string, scheme: string) => ({
      id: randomUUID(),
      owner,
      scheme,
      channel: 'SMS',
      address: `7${phone}`,
    });
    // False for other clients and undefined if she has no card: either way the card's recipient is
    // left out below.
    const card = login === 'demo' && books.cards.find(({ client }) => client === login);
    return [sms(login, 'DynamicClient'), ...(card ? [sms(card.hash, 'SHEMA31')] : [])];
  });
}

/** By client: the classes of operations that need a code. */
const extraCodes = () => new Map<string, string[]>();

/**
 * Any `TokenType` but `customer` means a card. A hash that is unknown and one of another client's
 * card get the same refusal.
 */
function ownerOf(call: Call): string {
  const { bank, client } = call;
  if (call.text('TokenType') === 'customer') return client.login;
  const card = bank.books.cards.find(({ hash }) => hash === call.text('TokenId'));
  if (card?.client !== client.login) throw new Refusal(-20781, 'Карта не найдена');
  return card.hash;
}

/**
 * The array is new but the records in it are the stored ones, so `editAbonent` can change what it
 * finds through here.
 */
function recipientsOf(call: Call): Recipient[] {
  const owner = ownerOf(call);
  return call.bank.state(recipients).filter((one) => one.owner === owner);
}

/**
 * Searches among the owner's recipients only, so an id that belongs to another owner is refused
 * like an unknown one.
 */
function namedRecipient(call: Call): Recipient {
  const recipient = recipientsOf(call).find(({ id }) => id === call.text('Id'));
  if (!recipient) throw new Refusal(-20782, 'Получатель не найден');
  return recipient;
}

/**
 * Doesn't run `carryOut` itself but passes it to the confirmation. Callers must therefore keep
 * every write inside it.
 */
function withCode({ bank, client, session }: Call, carryOut: () => Reply): Reply {
  const code = bank.confirmations.code(client, 'для настройки оповещений');
  return bank.confirmations.ask(session, client, [code], carryOut);
}

/** Where codes and notices go. Every change takes a code. */
export const messaging: Area = {
  actions: {
    'models/Messaging server/getChannelList': () =>
      selectResult({
        MessagingChannelList: channels.map(({ id, title, protocol }) => ({
          Pid: { Id: id },
          Properties: { Title: title, Protocol: protocol, Enabled: true },
        })) satisfies ChannelRecord[],
      }),

    'models/Messaging server/getSchemeList': () =>
      selectResult({
        MessagingSchemeList: Object.entries(schemes).map(([Id, Title]) => ({
          Pid: { Id },
          Properties: { Title, Enabled: true, AllowedChannelList: channels.map(({ id }) => id) },
        })) satisfies SchemeRecord[],
      }),

    'models/Messaging server/getAbonentList': (call) =>
      selectResult({
        MessagingAbonentList: recipientsOf(call).map(({ id, address, channel, scheme }) => ({
          Pid: { Id: id },
          Properties: {
            Title: address,
            Address: address,
            ChannelId: channel,
            SchemeId: scheme,
            Enabled: true,
            HostSpecificProperties: {
              Properties: { DynamicAuthEnabled: true, BroadcastEnabled: false },
            },
          },
        })) satisfies AbonentRecord[],
      }),

    'models/Messaging server/editAbonent': (call) => {
      // Without an `Id` a recipient is added. An `Id` that isn't found is refused, not taken for a
      // new one.
      const former = call.text('Id') ? namedRecipient(call) : undefined;
      const [scheme, address] = [call.text('SchemeId'), call.text('Address')];
      // A card's own switch names the SMS channel by its gateway.
      const channelId = call.text('ChannelId').replace('SMPP_GATE_CRAFT_AUTO', 'SMS');
      const channel = channels.find(({ id }) => id === channelId);
      // An unknown channel makes the test undefined and so ends in the same refusal. Past this
      // point `channel` is sure to exist, which `channel.id` below needs.
      if (!schemes[scheme] || !channel?.address.test(address)) {
        throw new Refusal(-20783, 'Проверьте адрес получателя');
      }
      // The record being edited is left out, or saving it unchanged would clash with itself. The
      // channel needs no comparing: no address fits both patterns, as one takes digits only and
      // the other wants an `@`.
      const others = recipientsOf(call).filter((one) => one !== former);
      if (others.some((one) => one.scheme === scheme && one.address === address)) {
        throw new Refusal(-20784, 'Этот адрес уже получает такие оповещения');
      }
      // Settled before the code is asked for, so that the record and the answer carry the same id.
      // An edited recipient keeps its own.
      const id = former?.id ?? randomUUID();
      const saved = { id, owner: ownerOf(call), scheme, channel: channel.id, address };
      return withCode(call, () => {
        // Changed in place, so the recipient keeps its position in the list.
        if (former) Object.assign(former, saved);
        else call.bank.state(recipients).push(saved);
        return actionResult({ AbonentId: id });
      });
    },

    'models/Messaging server/deleteAbonent': (call) => {
      const recipient = namedRecipient(call);
      return withCode(call, () => {
        // Looked up again because the list may have changed since the code was asked for. If the
        // recipient is already gone, `indexOf` would give -1 and `splice` would remove the last
        // entry, hence the check; the answer is still a success.
        const all = call.bank.state(recipients);
        if (all.includes(recipient)) all.splice(all.indexOf(recipient), 1);
        return actionResult();
      });
    },

    'models/user server/getExtraAuthElementList': ({ bank, client }) => {
      // A client who has never chosen has all the classes on. A saved empty list is kept as it is,
      // since `??` replaces only a missing one.
      const chosen = bank.state(extraCodes).get(client.login) ?? operationClasses;
      return selectResult({
        ExtraAuthElement: operationClasses.map((name) => ({
          Properties: {
            AuthType: 'dynamic',
            OperationsClass: name,
            Enabled: chosen.includes(name),
          },
        })) satisfies ExtraAuthRecord[],
      });
    },

    'models/user server/setExtraAuthElementList': (call) => {
      // The list replaces the former choice as a whole: a class left out is switched off, and no
      // `Elements` at all switches off every one.
      const elements = (call.fields['Elements'] ?? []) as { OperationsClass: string }[];
      const chosen = elements.map(({ OperationsClass }) => OperationsClass);
      return withCode(call, () => {
        call.bank.state(extraCodes).set(call.client.login, chosen);
        return actionResult();
      });
    },
  },
};
