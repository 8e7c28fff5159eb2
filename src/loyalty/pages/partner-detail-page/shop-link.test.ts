import { markedShopLink, withScheme } from './shop-link';

it.each([
  ['https://shop.example/', 'https://shop.example/?subid=7'],
  ['https://shop.example/?from=a%20b', 'https://shop.example/?from=a%20b&subid=7'],
  ['https://shop.example/?from=bank#sale?now', 'https://shop.example/?from=bank&subid=7#sale?now'],
  ['https://shop.example/Чай?', 'https://shop.example/Чай?subid=7'],
])('marks %s', (link, marked) => {
  expect(markedShopLink(link, '7')).toBe(marked);
});

it.each([
  [' shop.example/sale', 'https://shop.example/sale'],
  ['//shop.example:8080', 'https://shop.example:8080'],
  ['shop.example:8080', 'https://shop.example:8080'],
  ['HTTP://shop.example', 'HTTP://shop.example'],
])('reads %j as an address', (link, address) => {
  expect(withScheme(link)).toBe(address);
});
