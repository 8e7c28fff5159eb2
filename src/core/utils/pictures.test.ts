import { layOut } from './pictures';

const page = (width: number, height: number) => ({ width, height });

it.each([
  ['two pages side by side', [page(1000, 1400), page(1000, 1400)], 2000, 1400, [0, 0, 1000, 0]],
  [
    'a third below them',
    [page(1000, 1400), page(500, 700), page(1000, 1000)],
    2000,
    2400,
    [0, 0, 1000, 0, 0, 1400],
  ],
  [
    'large ones as large as a phone can draw',
    [page(4000, 6000), page(4000, 6000)],
    4618,
    3464,
    [0, 0, 2309, 0],
  ],
])('joins %s', (_, pages, width, height, corners) => {
  const joined = layOut(pages);
  expect([joined.width, joined.height]).toEqual([width, height]);
  expect(joined.places.flatMap(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual(corners);
});
