import type { BrowserContext } from '@playwright/test';

/** Which of the prompts that greet a client on the main page and in the loyalty programme may come. */
export type Prompts = 'none' | 'push' | 'all';

/** The marks by which the application knows that a prompt is not due, as it would have stored them. */
const marks: Record<Prompts, Record<string, string>> = {
  none: { hideOnEnterScreens: 'true', notifyWasShown: 'true' },
  push: { promoWasShown: 'true', onBoardingWasShown: 'true', notifyWasShown: 'true' },
  all: {},
};

/**
 * Keeps the other prompts away. Sign-ins and restarts wipe the marks, so they are not stored: the
 * storage answers with them. With `push` a phone still offers its biometrics, unless it has none.
 */
export async function allowPrompts(
  context: Pick<BrowserContext, 'addInitScript'>,
  prompts: Prompts,
): Promise<void> {
  await context.addInitScript((answers) => {
    const { getItem } = Storage.prototype;
    Storage.prototype.getItem = function (key) {
      return Object.hasOwn(answers, key) ? answers[key] : getItem.call(this, key);
    };
  }, marks[prompts]);
}
