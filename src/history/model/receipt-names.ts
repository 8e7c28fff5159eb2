import { formatDate } from '@bank/core/dates/date-format-utils';
import { HistoryTokenType } from './history-token-type';

const signs: Partial<Record<number, string>> = { 978: '€', 810: '₽', 840: '$' };

/** The sign of a currency in the name of a file; the rouble's newer code has none. */
export function fileNameSign(currency: string | number | null | undefined): string {
  return signs[Number(currency)] ?? '';
}

/** 05-03-2024_09-7-03: the minutes have no leading zero. Empty without a date. */
export function fileNameTime(date: Date | null | undefined): string {
  return formatDate(date, `DD-MM-YYYY[_]HH-[${date?.getMinutes()}]-ss`);
}

/** _5_3_2024_9_7_3, as the receipts of SberHub transfers end. Empty without a date. */
export function fileNameMoment(date: Date | null | undefined): string {
  return formatDate(date, '[_]DD[_]MM[_]YYYY[_]HH[_]mm[_]ss').replace(/_0(?=\d)/g, '_');
}

/** How the name of a receipt begins, up to its amount; nothing for a kind that has no receipt. */
export function receiptTitle(tokenType: string | undefined): string | undefined {
  switch (tokenType) {
    case HistoryTokenType.payment:
    case HistoryTokenType.paymentOrder:
    case HistoryTokenType.vendorPayment:
      return 'Справка по платежу на сумму ';
    case HistoryTokenType.transfer:
    case HistoryTokenType.transfernspk:
    case HistoryTokenType.transfersberhub:
      return 'Справка по переводу на сумму ';
    default:
      return undefined;
  }
}
