import { Cabinet } from '@bank/shell/testing/cabinet';

/** The code in the bank's newest message. */
export async function lastCode(cabinet: Cabinet): Promise<string> {
  const [{ text }] = await cabinet.bank.look<{ text: string }[]>('messages');
  return /\d{4}/.exec(text)?.[0] ?? '';
}

/** Waits for the code dialog, and confirms with the right code. */
export async function giveCode(cabinet: Cabinet): Promise<void> {
  await cabinet.sees('Мы отправили код');
  await cabinet.fill('Цифра 1', await lastCode(cabinet));
  await cabinet.tap('Подтвердить');
}

export function pressEnter(target: Element | undefined, times = 1): void {
  if (!target) throw new Error('There is nothing to press Enter in');
  for (let press = 0; press < times; press++) {
    target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  }
}
