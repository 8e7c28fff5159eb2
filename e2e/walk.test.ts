import { expect, type JourneyOptions, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { goTo, typePin } from './sign-in.ts';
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
  ['/cabinet/other', /^\/cabinet\/(other|self-employed)/],
  ['/cabinet/chats', /^\/cabinet\/chats/],
];

/** `CLIENT=second PHONE=ios npm run walk`: as whom, and on which phone instead of a browser. */
const client = process.env['CLIENT'] ?? 'demo';
const phone = process.env['PHONE'] as JourneyOptions['phone'];
test.use({ phone });

for (const [start, reach] of walks) {
  test(`every road from ${start} leads somewhere, within ${reach.source}`, async ({
    page,
    enter,
    expectError,
  }) => {
    test.setTimeout(1_200_000);
    // The walk notes each of them with its place.
    expectError(/./);
    await enter(client);
    const enterAgain = async (address: string) => {
      if (!phone || !/\/cabinet\/|\/pincode/.test(page.url())) return enter(client, address);
      // A phone that knows its client asks for the PIN.
      await new PhoneDesk(page).restart();
      await typePin(page);
      await page.waitForURL('**/cabinet/**');
      await goTo(page, address);
    };
    const walk = new Walk(page, enterAgain, !phone && client === 'demo');
    await walk.from(start, (address) => reach.test(address.split('?')[0]));

    const isOnWalk = (place: string) => walks.some(([, one]) => one.test(place.split(' ')[0]));
    expect(walk.faults).toEqual([]);
    expect([...walk.seen.keys()].filter((place) => !isOnWalk(place))).toEqual([]);
  });
}
