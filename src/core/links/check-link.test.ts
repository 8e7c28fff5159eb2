import { checkLink } from './check-link';

describe('an address from outside', () => {
  it.each([
    ['/cabinet/main?tab=1', 'page /cabinet/main?tab=1'],
    [' HTTPS://Bank.Test/Tariffs ', 'web https://bank.test/Tariffs'],
    ['//other.test/a', 'web https://other.test/a'],
    ['/\\other.test', 'web https://other.test/'],
    ['/\t/other.test', 'web https://other.test/'],
    ['BANK100000000901://qr.pay.test/AS1', 'bank bank100000000901://qr.pay.test/AS1'],
    ['bank100000000901://100000000004', 'bank bank100000000901://100000000004'],
    ['bank1000000009012://qr.pay.test/AS1', 'app bank1000000009012://qr.pay.test/AS1'],
    ['tel:+78001234567', 'app tel:+78001234567'],
  ])('%s is %s', (text, expected) => {
    const link = checkLink(text);
    expect(`${link?.kind} ${link?.address}`).toBe(expected);
  });

  it.each([
    ' JavaScript:alert(1)',
    'java\nscript:alert(1)',
    'data:text/html,<p>',
    'FILE:///etc/hosts',
    'blob:https://bank.test/1',
    '/.//other.test',
    'https://',
    'ST00012|Name=Дом|Purpose=https://qr.pay.test',
    'cabinet/main',
    '',
    undefined,
  ])('%s is refused', (text) => {
    expect(checkLink(text)).toBeNull();
  });

  it.each([
    ['https://PAY.test:8443/a', true, true],
    ['https://qr.pay.test/a', false, true],
    ['bank100000000901://QR.pay.test/a', false, true],
    ['https://notpay.test', false, false],
    ['https://pay.test.other.test', false, false],
    ['https://pay.test@other.test', false, false],
    ['bank100000000901://other.test\\@pay.test', false, false],
    ['https://other.test/pay.test?pay.test', false, false],
    ['market://pay.test', false, false],
  ])('%s is on pay.test: %s, under it: %s', (text, isOn, isUnder) => {
    const link = checkLink(text);
    expect([!!link?.hasHost('Pay.test'), !!link?.isUnder('Pay.test')]).toEqual([isOn, isUnder]);
  });

  it('matches no host that is not set', () => {
    for (const link of [checkLink('https://pay.test.'), checkLink('/cabinet')]) {
      expect([link?.hasHost(''), link?.isUnder(''), link?.isUnder(undefined)]).not.toContain(true);
    }
  });

  it("gives the site behind the bank's own scheme, and calls only https secure", () => {
    const own = checkLink('bank100000000901://qr.pay.test/AS1?sum=100');
    expect([own?.webAddress, own?.isSecure]).toEqual(['https://qr.pay.test/AS1?sum=100', true]);
    expect(checkLink('http://qr.pay.test')?.isSecure).toBe(false);
  });

  it('may be relative to the page that names it', () => {
    const base = 'https://bank.test/cards/chooser.html';
    expect(checkLink('gold.html', base)?.address).toBe('https://bank.test/cards/gold.html');
    expect(checkLink('javascript:1', base)).toBeNull();
  });
});
