/*
 * Answers one action that, by its `Service`, tells whether a payer has given up paper receipts,
 * records that they have, or makes a month's receipt as a PDF. The amounts are worked out afresh
 * from the account, service and month, so no receipt is stored and asking again gives the same
 * sums.
 */
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse, type Reply } from '../../calls/replies.ts';
import { pdf } from '../../web/pdf.ts';
import { HOUSE_VENDOR, vendorBy } from '../vendors/catalogue.ts';
import { fingerprint, idOf } from '../vendors/vendor.ts';
import { homesOf } from './accounts.ts';

/** The accounts whose payers get no paper any more. */
const paperless = () => new Set<string>();

const roubles = (sum: number) => sum.toLocaleString('ru-RU', { minimumFractionDigits: 2 });

/** The receipt of the month that the date lies in; this month's is not made yet, and none older than two years is kept. */
async function receipt(call: Call, account: string): Promise<Reply> {
  // The day is skipped: 10.12.2024 gives month 12 and year 2024.
  const [, month, year] = call.text('Date').split('.').map(Number);
  const now = call.bank.now();
  // In January 2025 that date gives 12 * 1 + 0 + 1 - 12 = 1 month ago.
  const monthsAgo = 12 * (now.getFullYear() - year) + now.getMonth() + 1 - month;
  // Put as a negation so that a malformed date, whose difference is NaN, is refused too.
  if (!(monthsAgo > 0 && monthsAgo <= 24)) {
    return plainResponse({ result: false, description: 'Квитанции за этот месяц нет' });
  }
  const [home] = homesOf(account);
  const services = vendorBy(idOf(HOUSE_VENDOR)).bills?.services ?? [];
  // A service priced at 400 comes to between 200 and 399.99.
  const rows = services.map(({ name, price }): [string, number] => [
    name,
    price / 2 + (fingerprint(account, name, `${month}.${year}`) % (price * 50)) / 100,
  ]);
  // Added up in whole kopecks, so that fractions of a rouble do not drift.
  const total = rows.reduce((sum, [, price]) => sum + Math.round(price * 100), 0) / 100;
  const period = new Date(year, month - 1).toLocaleDateString('ru-RU', {
    month: 'long',
    year: 'numeric',
  });
  const file = await pdf(`Единый платёжный документ за ${period}`, [
    {
      facts: [
        ['Единый лицевой счёт', account],
        ['Плательщик', home?.holder ?? ''],
        ['Адрес', home?.address ?? ''],
      ],
    },
    {
      head: ['Услуга', 'Начислено, ₽'],
      rows: [...rows, ['Итого', total] as const].map(([name, sum]) => [name, roubles(sum)]),
      wide: 0,
      sums: [1],
    },
  ]);
  return plainResponse({ result: true, file: file.toString('base64') });
}

/** Electronic receipts of the vendors that issue them. */
export const vendorReceipts: Area = {
  actions: {
    'models/lyvVendorConnect server/connectVendor': (call) => {
      const account = call.text('LS');
      // Giving up paper for one vendor or account leaves the client's others as they were.
      const payer = `${call.client.login} ${call.text('IdVendor')} ${account}`;
      const without = call.bank.state(paperless);
      switch (call.text('Service')) {
        case 'CheckReject':
          return plainResponse({ result: without.has(payer) });
        case 'SetReject':
          without.add(payer);
          return plainResponse({ result: true });
        default:
          return receipt(call, account);
      }
    },
  },

  controls: {
    /** Who has given up paper receipts: login, vendor and account. */
    paperless: (bank) => [...bank.state(paperless)],
  },
};
