import { groupThousands } from './group-thousands';

it.each([
  [999, '999'],
  [-123, '-123'],
  [1234, '1 234'],
  ['-1234567', '-1 234 567'],
  [1234.56, '1 234,56'],
  [2750.5, '2 750,50'],
  [0, '0'],
  ['', ''],
  [null, ''],
])('groups the thousands of %j as "%s"', (value, text) => {
  expect(groupThousands(value)).toBe(text);
});
