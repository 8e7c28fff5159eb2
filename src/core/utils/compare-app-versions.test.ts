/*
 * Checks that versions compare place by place as numbers, with missing places as 0.
 */
import { compareAppVersions } from './compare-app-versions';

it.each([
  ['1.4.85', '1.4.9', 1],
  ['1.10', '1.9.99', 1],
  ['1.4.85', '1.4.85', 0],
  ['1.4', '1.4.0', 0],
  ['1.4.85', '2', -1],
])('%s against %s', (first, second, sign) => {
  expect(Math.sign(compareAppVersions(first, second))).toBe(sign);
  // `0 - sign` gives 0 for equal versions, where `-sign` would give -0, which `toBe` tells apart.
  expect(Math.sign(compareAppVersions(second, first))).toBe(0 - sign);
});
