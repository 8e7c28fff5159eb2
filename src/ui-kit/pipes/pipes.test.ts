/*
 * Checks five pipes against small tables of input and expected output. Four of them are built with
 * plain `new`; `TextLineBreakerPipe` calls `inject` in a field, so its test creates it within an
 * injection context of the `TestBed`.
 */
import { TestBed } from '@angular/core/testing';
import { FilterArrayPipe } from './filter-array.pipe';
import { HighlightPipe } from './highlight.pipe';
import { HighlightPhonePipe } from './highlight-phone.pipe';
import { OrderByPipe } from './order-by.pipe';
import { TextLineBreakerPipe } from './text-line-breaker.pipe';

it('filterArray leaves out what equals the value, a number its text and null a missing field', () => {
  const pipe = new FilterArrayPipe();
  expect(pipe.transform([1, 2, 3], '', '2')).toEqual([1, 3]);
  // The missing field of the third item does not equal `false`, so only the first item drops out
  // and two stay.
  expect(pipe.transform([{ show: false }, { show: true }, {}], 'show', false)).toHaveLength(2);
  expect(pipe.transform(undefined, '', 1)).toBeUndefined();
});

// The cut uses positions in the text as written: `тер` is found at 2 and ends at 2 + 3 = 5, which
// marks `тёр`. Each piece is escaped after the cut, so no entity is split.
it.each([
  ['Иванов Иван', 'ив', '<mark>Ив</mark>анов Иван'],
  ['Счёт (основной)', '(о', 'Счёт <mark>(о</mark>сновной)'],
  ['Пятёрочка', 'тер', 'Пя<mark>тёр</mark>очка'],
  ['Кафе <b>', '<B', 'Кафе <mark>&lt;b</mark>&gt;'],
  ['<img src=x>', 'я', '&lt;img src=x&gt;'],
  ['Иван', '', 'Иван'],
  [null, 'я', ''],
])('highlight of %s with "%s" is %s', (text, query, markup) => {
  expect(new HighlightPipe().transform(text, query)).toBe(markup);
});

// Digits alone decide the match, and a leading 8 stands for the 7: `8000` marks `7 (000`, blank
// and bracket included.
it.each([
  ['8000', '+<mark>7 (000</mark>) 111-22-33'],
  ['111', '+7 (000) <mark>111</mark>-22-33'],
  ['8 (000) 111', '+<mark>7 (000) 111</mark>-22-33'],
  ['12233', '+7 (000) 11<mark>1-22-33</mark>'],
  ['7', '+<mark>7</mark> (000) 111-22-33'],
  ['99', '+7 (000) 111-22-33'],
  [undefined, '+7 (000) 111-22-33'],
])('highlightPhone marks %s', (query, markup) => {
  expect(new HighlightPhonePipe().transform('+7 (000) 111-22-33', query)).toBe(markup);
});

it('orderBy sorts a copy: missing values first, numbers as numbers, ё beside е', () => {
  const sorted = (values: unknown[], descending = false): unknown[] => {
    // Wrapped in objects, missing names reach the comparison; `sort` would put bare undefined
    // elements last without comparing them.
    const list = values.map((name) => ({ name }));
    const result = new OrderByPipe().transform(list, 'name', descending);
    expect(list.map(({ name }) => name)).toEqual(values);
    return result.map(({ name }) => name);
  };
  expect(sorted(['b', 'A', undefined, 'c'])).toEqual([undefined, 'A', 'b', 'c']);
  // `descending` negates the whole comparison, so the missing value moves from first to last.
  expect(sorted(['b', 'A', null, 'c'], true)).toEqual(['c', 'b', 'A', null]);
  expect(sorted([10, 9, 100])).toEqual([9, 10, 100]);
  expect(sorted(['Яна', 'Ёлкин', 'Жуков', 'Ежов'])).toEqual(['Ежов', 'Ёлкин', 'Жуков', 'Яна']);
});

it.each([
  ['line1\nline2', 'line1<br/>line2'],
  ['a\\r\\nb\r\nc', 'a<br/>b<br/>c'],
  ['a\n\nb', 'a<br/><br/>b'],
  ['a\\tb\tc', 'a    b\tc'],
  ['<b>Да</b>\n<script>steal()</script>', '<b>Да</b><br/>'],
])('textLineBreakerPipe of %j', (text, markup) => {
  const pipe = TestBed.runInInjectionContext(() => new TextLineBreakerPipe());
  expect(pipe.transform(text)).toBe(markup);
});
