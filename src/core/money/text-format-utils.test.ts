import {
  formatMinutesSeconds,
  formatMoneyHtml,
  formatMoneyText,
  formatPhone,
} from './text-format-utils';

it.each([
  [9876.5, '810', true, '9 876,50 ₽'],
  [-9876.567, 810, true, '-9 876,57 ₽'],
  [-987, '810', true, '-987,00 ₽'],
  [1234567.891, '840', true, '1 234 567,89 $'],
  [-0.004, '810', true, '0,00 ₽'],
  [-0.125, '810', true, '-0,12 ₽'],
  [1.005, '810', true, '1,01 ₽'],
  [0.1 + 0.2, '978', true, '0,30 €'],
  ['12.5', '810', true, '12,50₽'],
  ['1500,5', '810', true, '1 500,50₽'],
  ['.05', '810', true, '0,05 ₽'],
  [9876, '392', false, '9 876ед.'],
  [null, '810', true, undefined],
])('formatMoneyHtml of %s with the currency %s', (amount, currency, withFraction, text) => {
  expect(formatMoneyHtml(amount, currency, withFraction, true)).toBe(text);
});

it('sets the kopecks apart in markup and lets no text become markup', () => {
  expect(formatMoneyHtml(9876.5, '643')).toBe(
    "<span>9 876</span><span class='balance_kopek'>,50 </span><span class='currency rub'>₽</span>",
  );
  expect(formatMoneyHtml('<img src=x>.<b>', '840')).toBe(
    "<span>&lt;img src=x&gt;</span><span class='balance_kopek'>,&lt;b&gt; </span><span class='currency usd'>$</span>",
  );
});

it('formatMoneyText leaves out what it is asked to', () => {
  expect(formatMoneyText(9876.5, 826)).toBe('9 876,50 826');
  expect(formatMoneyText(-9876.5, '810', false)).toBe('9 876,50 ₽');
  expect(formatMoneyText(-9876.5, '810', true, false, false)).toBe('-9 876');
});

it.each([
  [0, '00:00'],
  [75, '01:15'],
  ['600.9', '10:00'],
  ['09', '00:09'],
  [6000, '100:00'],
  [-1, ''],
  ['abc', ''],
  [undefined, ''],
])('formatMinutesSeconds of %s is "%s"', (seconds, text) => {
  expect(formatMinutesSeconds(seconds)).toBe(text);
});

it.each([
  ['0001112233', '+7 (000) 111-22-33'],
  ['70001112233', '+7 (000) 111-22-33'],
  ['80001112233', '+7 (000) 111-22-33'],
  ['+70001112233', '+7 (000) 111-22-33'],
  ['12345', '12345'],
  ['12025550123', '12025550123'],
  ['+81312345678', '+81312345678'],
  ['375291234567', '375291234567'],
  ['', undefined],
  [null, undefined],
])('formatPhone of %s is %s', (phone, text) => {
  expect(formatPhone(phone)).toBe(text);
});
