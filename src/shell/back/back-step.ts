import { Params } from '@angular/router';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';

/** What a step back from a page means. */
export type BackStep =
  | { kind: 'stay' }
  /** The page's own: the client is asked whether to leave. */
  | { kind: 'ask' }
  | { kind: 'exit' }
  /** To the page before, with this query in place of its own. */
  | { kind: 'previous'; queryParams?: Params }
  | { kind: 'open'; url: string; queryParams?: Params; fragment?: string };

const previous: BackStep = { kind: 'previous' };
const open = (url: string, more?: { queryParams?: Params; fragment?: string }): BackStep => ({
  kind: 'open',
  url,
  ...more,
});

const PARTNERS = '/cabinet/main/loyalty/partners';
const partnerPages = /\/partners\/(category|search\/|detail)/;

/** Whether a page of payments or transfers was opened for one account: whatever lay over it, it stays that account's. */
export function checkIsPayments(url: string): boolean {
  return /^\/cabinet\/(payment|transfer)\b.*[?&]srcId=/.test(url);
}

const isVendorForm = (url: string): boolean =>
  /^\/cabinet\/payment\/create\/[^/?]+\/[^/?]+/.test(url);

/** Where a step back from the current page leads; both addresses carry their queries. The first match counts. */
export function backStep(current: string, before: string): BackStep {
  // Any navigation would call off the one that leads away from the splash, and leave it up for good.
  if (['', '/load'].includes(current.split('?')[0])) return { kind: 'exit' };
  if (current === '/account/pincode' || current === '/pincode/login') return { kind: 'stay' };
  if (current === '/cabinet/main') return { kind: 'ask' };
  if (current === '/account/login') return { kind: 'exit' };
  if (current === '/cabinet/self-employed/main') return open('/cabinet/other');
  if (/cabinet\/self-employed\/main\/check-create\/[a-z]+$/.test(current)) {
    return open('/cabinet/self-employed/main');
  }
  if (isInCabinet(current) && (current === before || !isInCabinet(before))) {
    return fromFirstPage(current);
  }
  if (
    before.includes('/cabinet/payment/qr-targets') &&
    current.includes('/cabinet/payment/create/')
  ) {
    return open('/cabinet/payment', only(current, 'srcId'));
  }
  // A vendor's form is found again by its entry of the browser's history, which knows the home.
  if (checkIsPayments(before) && !isVendorForm(before)) return open(before);
  if (
    before !== '/cabinet/transfer' &&
    (current.includes('/cabinet/template/create/transfer/internal/') ||
      current.includes('/cabinet/template/create/payment-order/'))
  ) {
    return previous;
  }
  if (current.includes('/cabinet/payment/qr-targets') && before.includes('/cabinet/payment')) {
    return open(before);
  }
  if (current.includes('/cabinet/main/update-failed')) return open('/cabinet');
  if (before.includes('#edit')) return open(before.replaceAll('#edit', ''), { fragment: 'edit' });
  if (before.includes('qr-scanner-ng') && before.includes('srcId')) {
    return { kind: 'previous', ...only(before, 'srcId') };
  }
  if (before.includes('/cabinet/main/settings/fps-connection')) {
    return open('/cabinet/main/settings/fps-connection', only(before, 'tokenIntentId'));
  }
  if (partnerPages.test(before)) return open(PARTNERS);
  if (current === before) return open('/account/login');
  return previous;
}

/** Opened by its address or reloaded: nothing of the cabinet lies behind, and it may have no tab bar. */
function fromFirstPage(current: string): BackStep {
  if (/^\/cabinet\/main[;?]/.test(current)) return { kind: 'ask' };
  if (current.includes('/cabinet/main/settings/me-to-me')) {
    return open('/cabinet/main/settings/fast-payment-system-list');
  }
  return open(partnerPages.test(current) ? PARTNERS : '/cabinet/main');
}

function only(url: string, name: string): { queryParams?: Params } {
  const value = new URLSearchParams(url.split('?')[1]).get(name);
  return value === null ? {} : { queryParams: { [name]: value } };
}
