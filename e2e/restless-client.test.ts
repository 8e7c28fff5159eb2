import { expect, test } from './journey.ts';
import { PhoneDesk } from './phone.ts';
import { RestlessClient } from './restless-client.ts';
import { signIn, typePin } from './sign-in.ts';

/** `STEPS=2000 SEED=7`: a long way, and the same one again. */
const steps = Number(process.env['STEPS'] ?? 25);
const seed = Number(process.env['SEED'] ?? Date.now() % 1_000_000);

for (const phone of ['android', 'ios', undefined] as const) {
  test.describe(phone ? `on ${phone}` : 'in a browser', () => {
    test.use({ phone, reducedMotion: 'no-preference' });

    test(`a restless client always finds one page, that of its address`, async ({
      page,
      bank,
      open,
    }) => {
      test.setTimeout(120_000 + steps * 10_000);
      console.log(`SEED=${seed}`);
      await open();
      await signIn(page, 'demo');
      const client = new RestlessClient(page, phone, seed, await bank.books('demo'), async () => {
        if (!phone) return void (await page.goto('/cabinet/main'));
        await new PhoneDesk(page).restart();
        await typePin(page);
        await page.waitForURL('**/cabinet/**');
      });
      await client.wander(steps);
      expect(client.findings, `SEED=${seed}`).toEqual([]);
    });
  });
}
