import { normalizeForSearch } from './normalize-for-search';

it('finds a name with "ё" by "е", and the other way round', () => {
  expect(normalizeForSearch('Пятёрочка')).toContain(normalizeForSearch('пятероч'));
  expect(normalizeForSearch('Береста')).toContain(normalizeForSearch('берё'));
});

it('finds "Алтай-Капитал" by "алтай капитал"', () => {
  expect(normalizeForSearch('Банк «Алтай-Капитал»')).toContain(normalizeForSearch('алтай капитал'));
});
