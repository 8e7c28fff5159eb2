/*
 * Checks how the text of one field is told apart as a phone, a card or neither, and when it is
 * complete. The cases feed readTarget whole texts, like a paste, or single keys through typed,
 * where each result is the state before the next key.
 */
import { EMPTY_TARGET, isCompleteTarget, isMistypedCard, readTarget } from './target-input';

/** Key by key, each behind what the field shows by then. */
const typed = (keys: string) =>
  [...keys].reduce((before, key) => readTarget(before.shown + key, before), EMPTY_TARGET);

describe('the field "Кому"', () => {
  it.each(['+7 950 111-22-33', '8 (950) 111-22-33', '79501112233', '9501112233'])(
    'reads %s as the same ten digits, typed or pasted',
    (text) => {
      for (const target of [typed(text), readTarget(text)]) {
        expect(target).toEqual({
          inputType: 'phone',
          query: '9501112233',
          shown: '+7 950 111-22-33',
        });
        expect(isCompleteTarget(target)).toBe(true);
      }
    },
  );

  it('takes a whole number pasted behind the "+7" that stands there', () => {
    expect(readTarget('+78 950 111-22-33', typed('8')).query).toBe('9501112233');
  });

  it('never shifts a full number by one key too many', () => {
    // Ten digits show as +7 812 345-67-89; the last 1 makes the text just one character longer, so
    // the earlier query is kept.
    expect(typed('+781234567891').query).toBe('8123456789');
  });

  it.each(['+996 555 21-43-65', '996555214365', '+81 3 1234 5678', '+7 950 111-22-334'])(
    'does not cut %s into a Russian number',
    (text) => {
      expect(readTarget(text).isForeign).toBe(true);
      expect(isCompleteTarget(readTarget(text))).toBe(false);
    },
  );

  it('can be emptied key by key', () => {
    let target = typed('89501');
    // Six steps empty "+7 950 1": the space goes together with the 1, then the three digits, the 7
    // and the plus follow.
    for (let left = 6; left; left--) target = readTarget(target.shown.slice(0, -1), target);
    expect(target).toEqual(EMPTY_TARGET);
  });

  it.each([
    ['4111111111111111', true, false],
    ['4111111111111112', false, true],
    ['4222222222222', true, false],
    ['4222222222223', false, false],
  ])('judges the card %s', (number, isComplete, isMistyped) => {
    // Thirteen digits that fail the checksum are incomplete but not mistyped; that verdict needs
    // all sixteen.
    expect([isCompleteTarget(typed(number)), isMistypedCard(typed(number))]).toEqual([
      isComplete,
      isMistyped,
    ]);
  });
});
