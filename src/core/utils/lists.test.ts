/*
 * Checks the sorting and grouping of lists, above all ties, repeated keys, order within a day and
 * missing values.
 */
import { groupByDate, groupConsecutive, nullSafeCompare, sortByProps } from './lists';

it('sorts by the first key that tells two entries apart', () => {
  const cards = [
    { name: 'б', sum: 10, opened: new Date(2025, 0, 1) },
    { name: 'А', sum: 9, opened: new Date(2025, 0, 2) },
    { name: 'а', sum: 10, opened: new Date(2025, 0, 3) },
  ];
  // The two sums of 10 come before 9 and tie, so the name decides, regardless of case: "а" before
  // "б".
  const sums = sortByProps(cards, [
    { prop: ({ sum }) => sum, direction: 'desc' },
    { prop: ({ name }) => name, direction: 'abs' },
  ]).map(({ name, sum }) => name + sum);
  expect(sums).toEqual(['а10', 'б10', 'А9']);
  // The result is ignored on purpose: the list itself is reordered, here back to the order of the
  // dates.
  sortByProps(cards, [{ prop: ({ opened }) => opened, direction: 'abs' }]);
  expect(cards.map(({ name }) => name)).toEqual(['б', 'А', 'а']);
  expect(sortByProps(null, [])).toEqual([]);
});

it('groups by key, also when a key returns later or changes between number and text', () => {
  // The last "A" starts a new run but finds the group of the first, which makes 3 and 1.
  const entries = ['A', 'A', 'B', 'A'].map((key, index) => ({ key, index }));
  const groups = groupConsecutive(entries, ({ key }) => key);
  expect(groups.map(({ Key, Values }) => [Key, Values.length])).toEqual([
    ['A', 3],
    ['B', 1],
  ]);
  expect(groupConsecutive<number | string, number | string>([5, '5'], (key) => key)).toHaveLength(
    1,
  );
});

it('groups operations by local day, the newest first', () => {
  // Texts with a time but no zone are read as local time, so the days hold in any time zone.
  const operation = (date: string): { Date: Date } => ({ Date: new Date(date) });
  const [night, evening, old] = ['2025-03-05T00:00', '2025-03-05T23:59', '2024-12-31T12:00'].map(
    operation,
  );
  // `old` goes in first and comes out last, while `night` and `evening` share a day and keep their
  // order.
  expect(groupByDate([old, night, evening])).toEqual([
    {
      yearName: '2025',
      items: { monthName: 'Марта', items: { dayName: '5', items: [night, evening] } },
    },
    { yearName: '2024', items: { monthName: 'Декабря', items: { dayName: '31', items: [old] } } },
  ]);
});

it('puts missing numbers last', () => {
  expect([null, 10, 9, null].sort(nullSafeCompare)).toEqual([9, 10, null, null]);
});
