/*
 * Answers the platform's questions about what a client has ordered: the list for a period, one
 * operation in full, and the picture of a payment order's receipt. The table of kinds decides both
 * which outgoing operations the list takes, by their TokenType, and which type each one reports.
 * The list and the single operation share one builder of properties, so they agree on an
 * operation. The two actions on a single operation find it by the order's Id first and are refused
 * if there is none.
 */
import type { OperationProperties } from '@bank/history/model/history-records';
import { sumOf } from '../../books/books.ts';
import { momentText } from '../../books/dates.ts';
import { maskedCard } from '../../books/numbers.ts';
import type { Operation, Way } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { readResult, selectResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { pdf } from '../../web/pdf.ts';
import { pdfPicture } from '../../web/pdf-picture.ts';
import { requisitesOf, sumText } from './statement-row.ts';
import { between } from './statements.ts';

/** The ways of ordering that the platform keeps a history of. */
const kinds: Partial<Record<Way, { TokenType: string; TransferType?: string }>> = {
  own: { TokenType: 'transfer', TransferType: 'ToMyAccount' },
  account: { TokenType: 'transfer', TransferType: 'ToAccount' },
  card: { TokenType: 'transfer', TransferType: 'ToCard' },
  phone: { TokenType: 'fps-nspk-transfer' },
  vendor: { TokenType: 'vendor-payment' },
  details: { TokenType: 'payment-order' },
};

/**
 * Only these names go through Number, so a text '20' leaves as 20. Other fields keep their form,
 * which matters for codes and account numbers that must stay texts.
 */
const figures = ['NDS_AMOUNT', 'NDS_PERCENTAGE', 'FIELD_482'];

/** These figures of a payment order are kept as numbers, though the order names them as texts. */
const asKept = (document: Operation['document'] = {}) =>
  Object.fromEntries(
    Object.entries(document).map(([name, value]) => [
      name,
      figures.includes(name) ? Number(value) : value,
    ]),
  );

/** The amount is positive and without the fee. */
function details({ bank }: Call, line: Operation): OperationProperties {
  const { party, vendor, way } = line;
  // An account that the books don't have leaves the currency undefined instead of failing.
  const currency = bank.books.account(line.account)?.currency;
  const moment = momentText(line.at);
  // Set for own, account and card only. A phone transfer has an entry in kinds but no
  // TransferType, so it gets neither a card nor an account number and is described by its Alias
  // instead.
  const isTransfer = way && kinds[way]?.TransferType;
  // The order's document is spread last, so a field of it replaces a property of the same name set
  // above. Sums are kept in kopecks and leave in roubles: a fee of 3000 becomes 30. Comment falls
  // back on the title for vendor payments alone.
  return {
    Id: line.orderId,
    ...(way && kinds[way]),
    Amount: sumOf(line) / 100,
    Currency: currency,
    IssuerFee: (line.fee ?? 0) / 100,
    IssuerFeeCurrency: currency,
    Status: line.held ? 'processing' : 'approved',
    ExecutionDateTime: moment,
    BusinessDateTime: moment,
    InitiatorDateTime: moment,
    SourceAccount: line.account,
    Comment: line.message ?? (vendor && line.title),
    MessageToPayee: line.message,
    ExternalTranId: line.externalId,
    ...(isTransfer && party?.card && { PAN: party.card, MaskedPAN: maskedCard(party.card) }),
    ...(isTransfer && !party?.card && { AccountNumber: party?.account }),
    ...(way === 'phone' && {
      Alias: `7${party?.phone}`,
      AliasType: 'MTEL',
      PayeeName: party?.name,
      PayeeBankId: party?.bankId,
      PayeeBankTitle: party?.bank,
    }),
    ...(vendor && {
      VendorAccount: '26727',
      VendorAttributes: {
        ...vendor.attributes,
        ANYWAY_ID: vendor.paymentId,
        VENDOR_NAME: party?.name ?? line.title,
      },
    }),
    ...asKept(line.document),
  };
}

/**
 * Searches by the login of the call together with the Id, and throws when nothing is found, so
 * callers can use the line without checking it.
 */
function ordered(call: Call): Operation {
  const line = call.bank.books.byOrder(call.client.login, call.text('Id'));
  if (!line) throw new Refusal('History.NotFound', 'Операция не найдена');
  return line;
}

/** The platform's history of what clients have ordered in the application. */
export const history: Area = {
  actions: {
    'models/transaction-history server/getList': (call) =>
      selectResult({
        TransactionHistoryElement: call.bank.books
          .operationsOf(call.client.login)
          .filter(
            ({ way, amount }) =>
              amount < 0 && way && kinds[way]?.TokenType === call.text('tokenType'),
          )
          .filter(between(call, call.text('StartDateTime'), call.text('EndDateTime')))
          .map((line) => ({ Pid: { Id: line.orderId }, Properties: details(call, line) })),
      }),

    'models/transaction-history server/getTransactionData': (call) =>
      readResult(details(call, ordered(call))),

    'models/transaction-history server/getReceiptImage': async (call) => {
      const line = ordered(call);
      // Comes after the search, so an unknown Id is answered with History.NotFound and a known
      // operation of another way with History.NoReceipt.
      if (line.way !== 'details')
        throw new Refusal('History.NoReceipt', 'У этой операции нет квитанции');
      const { surname, name, patronymic } = call.client;
      // The recipient's part comes from requisitesOf, which has already dropped empty values, so
      // the receipt shows no blank rows for them. "as const" keeps each name and value a pair and
      // not a loose array. The stamp depends on whether the operation is still held.
      const document = await pdf(`Платёжное поручение № ${line.orderId}`, [
        {
          facts: [
            ['Дата', line.at.toLocaleDateString('ru-RU')],
            ['Сумма', `${sumText(sumOf(line))} ₽`],
            ['Плательщик', `${surname} ${name} ${patronymic}`],
            ['Счёт плательщика', line.account],
            ...requisitesOf(line).map((one) => [one.REQUISITNAME, one.REQUISITVALUE] as const),
          ],
        },
        { stamp: line.held ? 'Принято' : 'Исполнено' },
      ]);
      // The document is built as a PDF first and then turned into a picture; the reply carries
      // that picture as base64 text.
      return readResult({
        TransactionReceiptImage: (await pdfPicture(document)).toString('base64'),
      });
    },
  },
};
