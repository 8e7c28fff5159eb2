import { formatFigure, formatSum } from './figures';

it.each([
  [999, '999', '999'],
  [-123, '-123', '-123'],
  [1234, '1 234', '1 234'],
  ['-1234567', '-1 234 567', '-1 234 567'],
  [1234.56, '1 234,56', '1 234,56'],
  [2750.5, '2 750,50', '2 750,5'],
  ['2750,5', '2 750,50', '2 750,5'],
  [7.125, '7,13', '7,125'],
  [0, '0', '0'],
  ['', '', ''],
  [null, '', ''],
  ['до 16', 'до 16', 'до 16'],
])('writes %j as the sum "%s" and as the figure "%s"', (value, sum, figure) => {
  expect(formatSum(value)).toBe(sum);
  expect(formatFigure(value)).toBe(figure);
});
