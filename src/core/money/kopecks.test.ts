import {
  addAmounts,
  compareAmounts,
  parseAmount,
  readAmount,
  roundAmount,
  toKopecks,
} from './kopecks';

it.each([
  [0.29, 29],
  [1.005, 101],
  [-1.005, -101],
  [8.575, 858],
  [3300.2999999999997, 330030],
  [1234567890123.45, 123456789012345],
  [-0.001, 0],
])('%d is %i kopecks', (amount, kopecks) => {
  expect(toKopecks(amount)).toBe(kopecks);
});

it('adds, compares and rounds to the kopeck', () => {
  expect(addAmounts(0.1, 0.2)).toBe(0.3);
  expect(addAmounts(...Array<number>(1000).fill(0.01))).toBe(10);
  expect(addAmounts(100, -99.9)).toBe(0.1);
  expect(compareAmounts(0.1 + 0.2, 0.3)).toBe(0);
  expect(compareAmounts(10, 9.99)).toBeGreaterThan(0);
  expect(roundAmount(67 * 0.015)).toBe(1.01);
});

it.each([
  ['1500', 1500],
  ['1 500,50', 1500.5],
  ['1\u00a0500\u202f000.05', 1500000.05],
  ['5.678,90', 5678.9],
  ['5,678.90', 5678.9],
  ['1.234.567', 1234567],
  ['1,234,567.8', 1234567.8],
  ['1 234.567,89', 1234567.89],
  ['12,345', 12.345],
  ['12.05.2025', 12.05],
  [',5', 0.5],
  ['12,', 12],
  ['−150', -150],
  ['-0,5', -0.5],
  ['+1 500,50', 1500.5],
  ['1 500,00 ₽', 1500],
  ['0', 0],
  ['', null],
  [' ', null],
  ['-', null],
  ['.', null],
  ['₽ 15', null],
  [undefined, null],
])('"%s" is read as %s', (text, amount) => {
  expect(readAmount(text)).toBe(amount);
});

it.each([
  [9876.5, 9876.5],
  ['9 876,5', 9876.5],
  ['abc', 0],
  [Number.NaN, 0],
  [null, 0],
  [{}, 0],
])('parseAmount of %o is %d', (value, amount) => {
  expect(parseAmount(value)).toBe(amount);
});
