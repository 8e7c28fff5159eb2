/*
 * Checks that a failure with the bank's own words yields them unchanged, and that the other cases
 * yield `undefined`.
 */
import { HttpError } from './http-error';
import { reasonOf } from './reason-of';

// A row's first entry only fills the `%s` of the test name.
it.each<[string, HttpError | undefined, string | undefined]>([
  ["the bank's words", HttpError.create('Договор закрыт'), 'Договор закрыт'],
  ['an answer without words', HttpError.safeCast({}), undefined],
  ['a fault of the application', HttpError.safeCast(new TypeError('x is undefined')), undefined],
  ['no failure', undefined, undefined],
])('gives a page a reason to show only where it says something: %s', (_, error, reason) => {
  // `toBe` is strict: an empty text in place of `undefined` fails.
  expect(reasonOf(error)).toBe(reason);
});
