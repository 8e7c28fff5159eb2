/*
 * Turns an operation of the books into a row of the bank's own statement. classOf settles the type
 * first, from the way or else the kind, and the row's type, platform kind and ISREPEAT follow from
 * it. The direction of the money then decides which side is the client's and which set of
 * recipient or payer fields is filled. The classes, ids, requisites and sum texts made here also
 * serve the platform's statement, the receipt and the statement file, so a change to them shows
 * there too.
 */
import type { StatementRow } from '@bank/history/model/statement-row';
import { type Books, sumOf } from '../../books/books.ts';
import { momentText } from '../../books/dates.ts';
import { bank, maskedCard } from '../../books/numbers.ts';
import type { Operation, OperationKind, Way } from '../../books/records.ts';
import { categories, iconOf } from './categories.ts';

/** The class of an operation in the statement, and its kind in the platform. */
type Class = readonly [operType: string, platformKind?: string];

/**
 * A full Record, so a new Way doesn't compile until it has a class here. Where the second item is
 * missing, the row has no IBTRANSACTIONTYPE and can't be marked ISREPEAT.
 */
const byWay: Record<Way, Class> = {
  own: ['OWN_TRANSFER', 'transfer'],
  account: ['ACC_TRANSFER', 'transfer'],
  card: ['PAN_TRANSFER', 'transfer'],
  phone: ['SBP_TRANSFER', 'fps-nspk-transfer'],
  hub: ['SBERHUB'],
  abroad: ['OTHERS'],
  vendor: ['PAYMENT', 'payment-VX'],
  details: ['PAYMENT', 'payment-order'],
  qr: ['SBP_PAYMENT'],
};

/**
 * Consulted only for operations without a way. A kind that isn't listed ends as OTHERS or
 * ABS_INCOME.
 */
const byKind: Partial<Record<OperationKind, Class>> = {
  purchase: ['PURCHASE'],
  cash: ['ATM_OPER'],
  payment: ['PAYMENT', 'common'],
};

export function classOf({ way, kind, amount, twin }: Operation): Class {
  const known = way ? byWay[way] : byKind[kind];
  // Money coming in is ABS_INCOME if its class is exactly PAYMENT, or if it has no class and no
  // twin. An incoming phone transfer stays SBP_TRANSFER and an incoming QR payment stays
  // SBP_PAYMENT; an incoming line with a twin but no class becomes OTHERS.
  const isIncome = amount > 0 && (known ? known[0] === 'PAYMENT' : !twin);
  return isIncome ? ['ABS_INCOME'] : (known ?? ['OTHERS']);
}

/** What the platform knows an operation by. A card's operations pass it without an order. */
export const frontIdOf = ({ orderId, card, id }: Operation) =>
  orderId ?? (card && `7${id.slice(1)}`);

/**
 * Keeps a missing phone undefined; the template alone would give the text '7undefined'.
 */
const phoneText = (phone: string | undefined) => phone && `7${phone}`;

/** An operation as the bank's own statement lists it: its amount signed and without the fee. */
export function statementRow(books: Books, line: Operation): StatementRow {
  const [OPERTYPE, IBTRANSACTIONTYPE] = classOf(line);
  // A zero amount counts as incoming here, with the sign '+'.
  const isOut = line.amount < 0;
  const account = books.account(line.account);
  // Undefined for an operation made without a card; the masked number is then left undefined too.
  const card = books.cards.find(({ hash }) => hash === line.card);
  const pan = card && maskedCard(card.pan);
  const mcc = categories[line.category]?.mcc;
  const { party } = line;
  const far = {
    account: party?.account,
    // Another client's name for an account is that client's own business.
    title: line.way === 'own' ? books.account(party?.account ?? '')?.title : undefined,
    pan: party?.card && maskedCard(party.card),
  };
  const own = { account: line.account, title: account?.title, pan };
  // The client's side is the source when money leaves and the destination when it arrives, so the
  // FROM and TO fields below need no conditions of their own.
  const [from, to] = isOut ? [own, far] : [far, own];

  // AMOUNT takes its sign from the line and its size from sumOf, with the fee apart in FEE.
  // ISREPEAT needs three things at once: money going out, a platform kind and an order. A phone
  // transfer with an orderId has them; a QR purchase doesn't, as its class has no platform kind.
  // Interest without a party names the bank as PAYERNAME but leaves PAYERFIO undefined.
  return {
    BACKID: line.id,
    FRONTID: frontIdOf(line),
    ANYWAYID: line.vendor?.paymentId,
    TRANID: line.externalId ?? line.orderId,
    VALUEDATE: momentText(line.at),
    AMOUNT: (Math.sign(line.amount) * sumOf(line)) / 100,
    SIGN: isOut ? '-' : '+',
    FEE: (line.fee ?? 0) / 100,
    CURRENCY: Number(account?.currency),
    OPERTYPE,
    IBTRANSACTIONTYPE,
    STATUS: line.held ? 'InProcess' : 'Processed',
    STATUSRU: line.held ? 'В обработке' : 'Выполнено',
    TITLE: line.title,
    NOMINATION: line.message ?? line.title,
    MESSAGE: line.message,
    ADDINFO: line.category,
    ICONURL: iconOf(line.category, line.amount),
    MCC: mcc,
    MCCDESCR: mcc && `${mcc}, ${line.category}`,
    ISREPEAT: isOut && !!IBTRANSACTIONTYPE && !!line.orderId,
    IS_BUDGET_PAYMENT: !!line.document?.['IS_BUDGET_PAYMENT'],
    ACCT20: line.account,
    ACCTDESCR: account?.title,
    PAN: pan,
    ACCTFROM: from.account,
    ACCTFROMDESCR: from.title,
    PANFROM: from.pan,
    ACCTTO: to.account,
    ACCTTODESCR: to.title,
    PANTO: to.pan,
    ...(isOut
      ? {
          ACCNO_OUT: line.account,
          RECIPIENTFIO: party?.name,
          RECIPIENTPHONE: phoneText(party?.phone),
          RECIPIENTBANKID: party?.bankId,
          RECIPIENTBANKTITLE: party?.bank,
        }
      : {
          ACCNO_IN: line.account,
          PAYERNAME: party?.name ?? (line.kind === 'interest' ? bank.name : undefined),
          PAYERFIO: party?.name,
          PAYERINN: party?.inn,
          PAYERPHONE: phoneText(party?.phone),
          PAYERBANKTITLE: party?.bank,
        }),
    ...(line.way === 'qr' && { LEGALNAME: party?.name }),
    ...(line.kind === 'cash' && { TERMLOCATION: line.message, TERMOWNER: party?.name }),
    ...(isOut &&
      line.way &&
      ['hub', 'details', 'abroad'].includes(line.way) && { PAYMENTREQUISITS: requisitesOf(line) }),
  };
}

export function requisitesOf({ party, message, fee, way, externalId, document }: Operation) {
  // The order of keys is the order in which the requisites are shown. The message has one label
  // for the way 'hub' and another for the rest. A fee of 3000 reads '30,00 ₽', while a zero fee
  // stays 0 and is dropped below.
  const requisites = {
    Получатель: party?.name,
    'Номер телефона': way === 'hub' ? phoneText(party?.phone) : undefined,
    'Номер карты': party?.card && maskedCard(party.card),
    'Счет получателя': party?.account,
    'ИНН получателя': party?.inn,
    'Банк получателя': party?.bank,
    БИК: party?.bic,
    Курс: way === 'abroad' ? String(document?.['CurrRate']).replace('.', ',') : undefined,
    [way === 'hub' ? 'Сообщение' : 'Назначение платежа']: message,
    Комиссия: fee && `${sumText(fee)} ₽`,
    'Идентификатор операции': externalId,
  };
  // Leaves out whatever is undefined, empty or zero, so each pair returned has a text to show.
  return Object.entries(requisites).flatMap(([REQUISITNAME, REQUISITVALUE]) =>
    REQUISITVALUE ? [{ REQUISITNAME, REQUISITVALUE }] : [],
  );
}

/** 1 500,00 of kopecks. */
export const sumText = (kopecks: number) =>
  (kopecks / 100).toLocaleString('ru-RU', { minimumFractionDigits: 2 }).replace(/\s/g, '\u00a0');
