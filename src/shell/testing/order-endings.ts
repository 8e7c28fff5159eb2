import type { Cabinet } from './cabinet';

export const REFUSAL = 'Операция запрещена правилами банка';
const UNKNOWN = 'результат операции неизвестен';
const DIALOG = '[role="dialog"], [role="alertdialog"]';

export interface OrderOnScreen {
  name: string;
  /** The call that carries it out: a service code, or a "module action". */
  call: string;
  /** The body of a refusal, for a service that says no in a way of its own. */
  refusal?: object;
  /** "demo" unless said. */
  client?: 'second';
  address: () => string | Promise<string>;
  /** Leads from the page to the last tap, and names its button. */
  prepare: () => string | Promise<string>;
  /** What the bank keeps of that which the order changes. */
  kept: () => Promise<unknown>;
  /** What a success says, and nothing else; absent where the screen just follows. */
  done?: RegExp;
  /** What the client is told to do after a lost reply. */
  advice: string;
}

/**
 * Declares, in a group of tests on the cabinet, what the journeys' `badEndings` do for orders that
 * move no money: a refusal, and a double tap whose answer is lost. The page is opened from `opener`,
 * and `isInDoubt` holds once the client has read that the outcome is unknown.
 */
export function expectSoundEndings(
  cabinet: Cabinet,
  orders: readonly OrderOnScreen[],
  { opener = '/cabinet/other', isInDoubt = () => {} } = {},
): void {
  const leaveDialogs = () =>
    cabinet.until(() => {
      if (cabinet.has(DIALOG) && !cabinet.has('.is-opening, .is-closing')) cabinet.back();
      expect(cabinet.has(DIALOG)).toBe(false);
    });

  it.each(orders)(
    '$name: refused it changes nothing, and with its answer lost it is not called a failure',
    async ({ call, refusal, client, address, prepare, kept, done, advice }) => {
      const sent = async () => {
        const calls = await cabinet.bank.look<Record<string, string | undefined>[]>('calls');
        return calls.filter((one) =>
          [one['service'], `${one['module']} ${one['action']}`].includes(call),
        ).length;
      };
      await cabinet.enter(client ?? 'demo', opener);
      const page = await address();
      const before = await kept();

      await cabinet.open(page);
      const name = await prepare();
      const sentBefore = await sent();
      await cabinet.bank.next(refused(call, refusal));
      await cabinet.doubleTap(name);
      await cabinet.sees(REFUSAL);
      if (done) expect(cabinet.text).not.toMatch(done);
      expect(await sent()).toBe(sentBefore + 1);
      expect(await kept()).toEqual(before);

      await leaveDialogs();
      await cabinet.open('/cabinet/other');
      await cabinet.open(page);
      const again = await prepare();
      const sentAgain = await sent();
      await cabinet.bank.next({ match: call, answer: 'lose-reply' });
      await cabinet.doubleTap(again);
      await cabinet.sees(`${UNKNOWN}. ${advice}`);
      if (done) expect(cabinet.text).not.toMatch(done);
      expect(await sent()).toBe(sentAgain + 1);
      expect(await kept()).not.toEqual(before);
      await leaveDialogs();
      await cabinet.until(isInDoubt);
    },
    60_000,
  );
}

function refused(match: string, body?: object) {
  return body ? { match, answer: 'body', body } : { match, answer: 'declined', errorText: REFUSAL };
}
