import type { Page } from '@playwright/test';
import { enterCabinet } from '../../e2e/sign-in.ts';
import type { RunningBank } from '../../sandbox/server.ts';

const MESSAGES = 1000;

/** Loads a long talk through its history, runs through it at 4000 px a second, and types below it. */
export async function longChat(page: Page, bank: RunningBank) {
  const body = JSON.stringify({ history: MESSAGES });
  await fetch(`${bank.url}/sandbox/chat`, { method: 'POST', body });
  await enterCabinet(page, bank, 'demo', '/cabinet/chats/chat');
  await page.locator('.chat-buttons').waitFor();
  return page.getByRole('log').evaluate(async (list, wanted) => {
    const nextFrame = () => new Promise<number>(requestAnimationFrame);
    const measure = async (work: (frame: number) => void) => {
      const times = [await nextFrame()];
      for (let frame = 0; frame < 300; frame++) {
        work(frame);
        times.push(await nextFrame());
      }
      const frames = times.slice(1).map((time, index) => time - times[index]);
      return frames.sort((a, b) => a - b)[Math.floor(frames.length * 0.95)];
    };

    const messages = list.getElementsByTagName('chat-message');
    while (messages.length < wanted) {
      list.scrollTop = -list.scrollHeight;
      await nextFrame();
    }
    const chatFrame = await measure(() => (list.scrollTop += 67));
    const field = document.querySelector('chat-footer textarea') as HTMLTextAreaElement;
    const typingFrame = await measure((frame) => {
      // Ten letters a second.
      if (frame % 6) return;
      field.value += 'я';
      field.dispatchEvent(new Event('input'));
    });
    return { chatFrame, typingFrame };
  }, MESSAGES);
}
