import { Subject } from 'rxjs';
import { bufferByDebounce, isEmpty, newGuid } from './values';

it.each([
  [null, true],
  [undefined, true],
  ['', true],
  [[], true],
  [{}, true],
  [0, true],
  [true, true],
  ['a', false],
  [[0], false],
  [{ a: undefined }, false],
])('isEmpty of %o is %s', (value, empty) => {
  expect(isEmpty(value)).toBe(empty);
});

it('makes a new identifier each time', () => {
  expect(newGuid()).toMatch(/^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/);
  expect(newGuid()).not.toBe(newGuid());
});

it('delivers the values of each busy spell as one list, the last one before the end', () => {
  vi.useFakeTimers();
  const source = new Subject<number>();
  const seen: unknown[] = [];
  bufferByDebounce(source, 100).subscribe({
    next: (list) => seen.push(list),
    complete: () => seen.push('end'),
  });
  source.next(1);
  vi.advanceTimersByTime(99);
  source.next(2);
  vi.advanceTimersByTime(500);
  source.next(3);
  source.complete();
  expect(seen).toEqual([[1, 2], [3], 'end']);
  vi.useRealTimers();
});
