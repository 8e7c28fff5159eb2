/*
 * Carries out a transfer abroad in three calls tied together by `tranId`. The check builds the
 * payment, has the books check it and stores it; the second call sends a code for it; the third
 * accepts the code, books the payment and forgets it. Both later calls find the payment through
 * `pending`, and refusals thrown on the way become ordinary replies in `answering`.
 */
import type { Payment } from '../../books/books.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { newTransaction, plainResponse, type Reply } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { carryOut, ownAccount } from './orders.ts';

/**
 * One name answers for every phone that fits the pattern.
 */
const RECIPIENT = 'Нурлан Асанович Т.';
/** Soms for a rouble. */
const RATE = '0.9420';

/** By `tranId`. */
const checked = () => new Map<string, Payment>();

/** This service says no inside a good reply. */
const answering =
  (handle: (call: Call) => Record<string, unknown>) =>
  (call: Call): Reply => {
    try {
      return plainResponse({ success: 'true', responseCode: 0, ...handle(call) });
    } catch (error) {
      // Errors other than refusals pass through. A refusal whose code is not a number is answered
      // with 1, while 14 or 55 goes out as it is.
      if (!(error instanceof Refusal)) throw error;
      const responseCode = typeof error.code === 'number' ? error.code : 1;
      return plainResponse({ success: 'false', responseCode, responseText: error.message });
    }
  };

/**
 * An unknown `tranId` and one of another client's meet the same refusal, since a missing payment
 * has no client to match.
 */
function pending(call: Call) {
  const subject = call.text('tranId');
  const payment = call.bank.state(checked).get(subject);
  if (payment?.from.client !== call.client.login) throw new Refusal('OperationNotFound');
  return { payment, signed: { type: 'OutTransfer', subject } };
}

/** Transfers to a phone in Kyrgyzstan: "996" and nine digits. */
export const abroad: Area = {
  actions: {
    'models/lyvTransfer server/checkOutTransfer': answering((call) => {
      const phone = call.text('benefAccount');
      if (!/^996\d{9}$/.test(phone)) throw new Refusal(14, 'Получатель с таким номером не найден');
      const tranId = newTransaction().slice(-12);
      const payment: Payment = {
        from: ownAccount(call, call.text('sourceAccount')),
        amount: kopecksOf(call.fields['amount']),
        title: `Перевод в Кыргызстан: +${phone}`,
        way: 'abroad',
        orderId: tranId,
        party: { name: RECIPIENT, bank: 'Ала-Тоо Банк' },
        document: {
          TokenType: 'transfer',
          TransferType: 'KgzTransfer',
          PayeeName: RECIPIENT,
          CurrRate: RATE,
        },
      };
      // The check must come before the storing, so that a payment the books refuse gets no
      // `tranId` that could be executed.
      call.bank.books.check(payment);
      call.bank.state(checked).set(tranId, payment);
      return { tranId, benefName: RECIPIENT, currRate: RATE };
    }),

    'models/lyvTransfer server/sendSms': answering((call) => {
      call.bank.signings.send(call.client, pending(call).signed, 'для перевода за рубеж');
      return { address: `+7 *** *** ${call.client.phone.slice(-4)}` };
    }),

    'models/lyvTransfer server/executeOutTransfer': answering((call) => {
      const { payment, signed } = pending(call);
      if (!call.bank.signings.accept(call.client, signed, call.text('smsCode'))) {
        throw new Refusal(55, 'Неверный код');
      }
      carryOut(call, payment);
      // Deleted once the money has moved: a throw above keeps the payment for another try, and
      // afterwards the same `tranId` finds nothing.
      call.bank.state(checked).delete(signed.subject);
      // Only a refusal comes with the word here.
      return { success: undefined };
    }),
  },
};
