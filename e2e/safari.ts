import { type ChildProcess, spawn } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { Builder, By, Key, type WebDriver } from 'selenium-webdriver';
import { clockAhead, shiftClock } from '../sandbox/test-day.ts';
import { safariWindow } from '../scripts/tools/browser.ts';
import { expect } from './journey.ts';
import { allowPrompts } from './prompts.ts';
import { named, TAPPED_OR_FILLED, targetsOn } from './targets.ts';

/** The application in Safari's engine, with the few steps that a journey there takes. */
export class SafariPage {
  private readonly _browser: WebDriver;

  constructor(browser: WebDriver) {
    this._browser = browser;
  }

  /** As on Playwright's page, so that a step that needs nothing else can be taken here, too. */
  readonly evaluate = ((work: () => unknown, argument: unknown) =>
    this._browser.executeScript(work, argument)) as Page['evaluate'];

  async open(address: string): Promise<void> {
    await this._browser.get(address);
    await this.evaluate(shiftClock, clockAhead);
    await allowPrompts({ addInitScript: this.evaluate }, 'none');
    await this.evaluate(() => {
      const faults: string[] = [];
      Object.assign(globalThis, { faults });
      addEventListener('error', ({ message }) => faults.push(message));
      addEventListener('unhandledrejection', ({ reason }) => faults.push(String(reason)));
    });
  }

  /** What has gone wrong since the application was opened. */
  faults(): Promise<string[]> {
    return this.evaluate(() => (globalThis as unknown as { faults: string[] }).faults);
  }

  /** A client can read this, whatever the blanks. */
  async expectText(text: string, selector = 'body'): Promise<void> {
    const shown = async () => {
      const texts = await this.evaluate(
        (wanted) => [...document.querySelectorAll<HTMLElement>(wanted)].map((one) => one.innerText),
        selector,
      );
      return texts.join(' ').replace(/\s+/g, ' ');
    };
    await expect.poll(shown, { timeout }).toContain(text);
  }

  /** Taps what bears this name, or else begins with it, on the page or dialog that lies on top. */
  async tap(name: string): Promise<void> {
    await expect(async () => {
      const targets = await targetsOn(this, TAPPED_OR_FILLED);
      const target = named(name, targets);
      expect(target, `"${name}" among ${targets.map((one) => one.name).join(', ')}`).toBeDefined();
      const selector = `[data-walk="${target?.id}"]`;
      expect(await this._isInReach(selector), `"${name}" is in reach`).toBe(true);
      await this._browser.findElement(By.css(selector)).click();
    }).toPass({ timeout });
  }

  /** Types into the field of this name. */
  async fill(name: string, text: string): Promise<void> {
    await this.tap(name);
    await this.press(text);
  }

  /** Into whatever has the focus. */
  async press(...keys: string[]): Promise<void> {
    await this._browser
      .actions()
      .sendKeys(...keys)
      .perform();
  }

  async paste(): Promise<void> {
    await this._browser.actions().keyDown(Key.CONTROL).sendKeys('v').keyUp(Key.CONTROL).perform();
  }

  async shoot(file: string): Promise<void> {
    await writeFile(file, Buffer.from(await this._browser.takeScreenshot(), 'base64'));
  }

  async back(): Promise<void> {
    await this._browser.navigate().back();
  }

  /** A finger would hit it: nothing lies above it, and it has come to rest. */
  private _isInReach(selector: string): Promise<boolean> {
    return this.evaluate((wanted) => {
      let one = document.querySelector(wanted);
      one?.scrollIntoView({ block: 'nearest' });
      const { x = 0, y = 0, width = 0, height = 0 } = one?.getBoundingClientRect() ?? {};
      if (!one?.contains(document.elementFromPoint(x + width / 2, y + height / 2))) return false;
      const isMoving = ({ playState }: Animation) => playState === 'running';
      while (one && !one.getAnimations().some(isMoving)) one = one.parentElement;
      return !one;
    }, selector);
  }
}

/** The engine is slow here: it draws without a graphics card. */
const timeout = 30_000;

/** Opens the browser on a screen of its own for as long as the work takes. */
export async function withSafari(work: (page: SafariPage) => Promise<void>): Promise<void> {
  const env: NodeJS.ProcessEnv = { ...process.env, GDK_BACKEND: 'x11', LIBGL_ALWAYS_SOFTWARE: '1' };
  const running: ChildProcess[] = [];
  const start = (command: string, ...args: string[]) => {
    const program = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'inherit'] });
    running.unshift(program);
    return program.stdout.iterator({ destroyOnReturn: false });
  };
  const end = () => running.forEach((program) => program.kill());
  // Also when somebody breaks the tests off.
  process.once('exit', end);
  let browser: WebDriver | undefined;
  try {
    const screen = start('Xvfb', '-displayfd', '1', '-screen', '0', '500x1000x24');
    const number = parseInt(String((await screen.next()).value));
    env['DISPLAY'] = `:${number}`;
    // Without a window manager no field gets the focus.
    for await (const said of start('openbox', '--startup', 'echo ready'))
      if (String(said).includes('ready')) break;
    // No two screens have the same number, so no two drivers have the same port.
    const driver = `http://127.0.0.1:${14_400 + number}`;
    start('WebKitWebDriver', `--port=${14_400 + number}`);
    await expect(() => fetch(`${driver}/status`)).toPass({ timeout });

    browser = await new Builder()
      .usingServer(driver)
      .withCapabilities({
        browserName: 'MiniBrowser',
        'webkitgtk:browserOptions': { binary: safariWindow(), args: ['--automation'] },
      })
      .build();
    await browser.manage().window().setRect({ x: 0, y: 0, width: 420, height: 900 });
    await work(new SafariPage(browser));
  } finally {
    await browser?.quit().catch(() => undefined);
    process.off('exit', end);
    end();
  }
}
