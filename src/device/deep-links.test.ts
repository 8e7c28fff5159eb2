/*
 * Checks how an address is split: a query keeps its further equals signs but not the fragment, and
 * a bare scheme leaves the other parts empty.
 */
import { deepLink } from './deep-links';

describe('deepLink', () => {
  it.each([
    [
      'https://bank.example/verify/email?token=a=1#top',
      ['https', 'bank.example', '/verify/email', 'token=a=1'],
    ],
    [
      'bank100000000901://qr.nspk.ru/AD1?cur=RUB',
      ['bank100000000901', 'qr.nspk.ru', '/AD1', 'cur=RUB'],
    ],
    ['bank100000000901://', ['bank100000000901', '', '', '']],
  ])('takes %s apart', (url, [scheme, host, pathname, queryString]) => {
    expect(deepLink(url).$link).toEqual({ url, scheme, host, pathname, queryString });
  });
});
