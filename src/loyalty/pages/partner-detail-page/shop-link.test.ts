import { markedShopLink } from './shop-link';

it.each([
  ['https://shop.example/', 'https://shop.example/?subid=7'],
  ['https://shop.example/?from=a%20b', 'https://shop.example/?from=a%20b&subid=7'],
  ['https://shop.example/?from=bank#sale?now', 'https://shop.example/?from=bank&subid=7#sale?now'],
  ['https://shop.example/Чай?', 'https://shop.example/Чай?subid=7'],
])('marks %s', (link, marked) => {
  expect(markedShopLink(link, '7')).toBe(marked);
});
