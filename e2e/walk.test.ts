import { expect, test } from './journey.ts';
import { Walk } from './walk.ts';

/** Where each walk begins, and how far it goes: together they reach every page of the cabinet. */
const walks: [string, RegExp][] = [
  ['/cabinet/main', /^\/cabinet\/(main|smart-search\/.*)$/],
  ['/cabinet/main/settings', /^\/cabinet\/main\/(settings|notifications)/],
  ['/cabinet/main/accounts-and-cards', /^\/cabinet\/main(page)?\/account/],
  ['/cabinet/main/accounts-and-cards', /^\/cabinet\/main(page)?\/card/],
  ['/cabinet/main/credits-and-deposits', /^\/cabinet\/main(page)?\/credit/],
  ['/cabinet/main/credits-and-deposits', /^\/cabinet\/main(page)?\/deposit/],
  ['/cabinet/main/loyalty', /^\/cabinet\/main\/loyalty/],
  ['/cabinet/payment', /^\/cabinet\/(payment|qr)/],
  ['/cabinet/transfer', /^\/cabinet\/transfer/],
  ['/cabinet/template/list', /^\/cabinet\/template/],
  ['/cabinet/other', /^\/cabinet\/(other|self-employed|chats)/],
];

for (const [start, reach] of walks) {
  test(`every road from ${start} leads somewhere, within ${reach.source}`, async ({
    page,
    enter,
    expectError,
  }) => {
    test.setTimeout(1_200_000);
    // The walk notes each of them with its place.
    expectError(/./);
    await enter('demo');
    const walk = new Walk(page, (address) => enter('demo', address));
    await walk.from(start, (address) => reach.test(address.split('?')[0]));

    console.log([...walk.seen].map(([place, way]) => `${place}   ← ${way}`).join('\n'));
    const isOnWalk = (place: string) => walks.some(([, one]) => one.test(place.split(' ')[0]));
    expect(walk.faults).toEqual([]);
    expect([...walk.seen.keys()].filter((place) => !isOnWalk(place))).toEqual([]);
  });
}
