import type { Page, Request } from '@playwright/test';
import { pageFaults } from './page-faults.ts';
import { agreeWithPhone } from './phone.ts';
import { goTo } from './sign-in.ts';
import { type Target, targetsOn } from './targets.ts';

/** Without numbers and codes, so that two accounts have the same page. */
const pattern = (address: string) =>
  address.split(/[?#]/)[0].replace(/\/([^/]*\d[^/]*|[A-Z]+)(?=\/|$)/g, '/*');

/** A page on its way in or out, also by an iPhone's transition, or a row that tells of its tap later. */
function isAnythingMoving(): boolean {
  return (
    !!document.querySelector('.ion-page-invisible, .anim_bg') ||
    document.getAnimations().some(
      ({ playState, effect }) =>
        // A loader runs on, and so does a story's progress.
        playState === 'running' && Number(effect?.getComputedTiming().endTime) < 3000,
    )
  );
}

/** Taps all that can be tapped, page after page, and notes what is broken. */
export class Walk {
  readonly faults: string[] = [];
  /** Each page and dialog with the way to it. */
  readonly seen = new Map<string, string>();

  /** A dialog opened from a dialog opened from a dialog is far enough. */
  private readonly _depth: number;
  private readonly _page: Page;
  private readonly _enter: (address: string) => Promise<void>;
  private readonly _tapped = new Set<string>();
  private readonly _leads = new Map<string, string[]>();
  private readonly _open = new Set<Request>();
  private _where = '';
  /** Since the last tap something was asked from a server, or another page opened. */
  private _hasActed = false;

  constructor(page: Page, enter: (address: string) => Promise<void>, isThorough = true) {
    this._depth = isThorough ? 3 : 1;
    this._page = page;
    this._enter = enter;
    page.on('request', (request) => {
      this._open.add(request);
      this._hasActed = true;
    });
    page.on('requestfinished', (request) => this._open.delete(request));
    page.on('requestfailed', (request) => this._open.delete(request));
    page.on('console', (message) => {
      if (message.type() === 'error') this._fault(`${message.text()} (${message.location().url})`);
    });
    page.on('pageerror', (error) => this._fault(error.stack ?? String(error)));
    // A page behind another one stands nearly still.
    page.on('popup', (other) => {
      this._hasActed = true;
      void other.close().then(() => page.bringToFront());
    });
  }

  /** From this address on, as far as the roads lead within these addresses. */
  async from(start: string, isWithin: (address: string) => boolean): Promise<void> {
    const waiting = [start];
    for (const next of waiting) {
      await this._visit(next, (found) => {
        if (this.seen.has(pattern(found))) return;
        this._note(pattern(found));
        if (isWithin(found)) waiting.push(found);
      });
    }
  }

  private async _visit(address: string, found: (address: string) => void): Promise<void> {
    await this._goTo(address);
    if (pattern(this._address()) !== pattern(address)) return;
    this._where = address;
    await this._check();
    const trail: string[] = [];
    for (;;) {
      const layer = await this._layer();
      const place = pattern(address) + layer;
      const target = (await targetsOn(this._page)).find(
        ({ name, kind }) =>
          !this._tapped.has(`${place} ${kind} ${name}`) && !this._isKnown(place, kind),
      );
      if (!target) {
        if (!layer) return;
        trail.length = 0;
        await this._goTo(address);
        if (await this._layer()) return;
        continue;
      }
      this._tapped.add(`${place} ${target.kind} ${target.name}`);
      trail.push(target.name);
      this._where = `${address} › ${trail.join(' › ')}`;
      await this._tap(target, address);
      const now = this._address();
      const leads = pattern(now) + (await this._layer());
      this._leads.set(place + target.kind, [
        ...(this._leads.get(place + target.kind) ?? []),
        leads,
      ]);
      if (/^\/(account|pincode)/.test(now)) {
        if (!target.name.includes('Выход')) this._fault(`leads out to ${now}`);
        trail.length = 0;
        await this._enterAgain(address);
        continue;
      }
      if (pattern(now) !== pattern(address)) {
        found(now);
        trail.length = 0;
        await this._back(address);
      } else if (leads !== place) {
        if (!this.seen.has(leads)) {
          this._note(leads);
          await this._check();
        }
        if (trail.length >= this._depth) {
          trail.length = 0;
          await this._goTo(address);
        }
      }
    }
  }

  /** Two rows of one kind that have led to the same place: the others will, too. Those of a menu don't. */
  private _isKnown(place: string, kind: string): boolean {
    const leads = this._leads.get(place + kind) ?? [];
    return leads.length > 1 && new Set(leads).size === 1 && leads[0] !== place;
  }

  private _address(): string {
    const { pathname, search } = new URL(this._page.url());
    return pathname + search;
  }

  /** What lies on top of the page, if anything does. */
  private _layer(): Promise<string> {
    return this._page.evaluate(() => {
      const dialogs = [
        ...document.querySelectorAll<HTMLElement>(
          '[role=dialog], [role=alertdialog], ion-modal, ion-popover',
        ),
      ];
      const top = dialogs.filter((one) => one.checkVisibility({ visibilityProperty: true })).at(-1);
      if (!top) return '';
      const piece = [...top.querySelectorAll('*')].find(({ localName }) =>
        /^(?!ion-).+-/.test(localName),
      );
      return ` [${piece?.localName ?? 'dialog'}]`;
    });
  }

  private async _tap({ id }: Target, address: string): Promise<void> {
    const before = await this._looks();
    this._hasActed = false;
    try {
      await this._page.locator(`[data-walk="${id}"]`).first().click({ timeout: 3000 });
    } catch (error) {
      // The tap before has led away only now.
      if (this._address() !== address) return this._settled();
      this._fault(`can't be tapped: ${String(error).split('\n').slice(0, 12).join(' ')}`);
    }
    await this._settled();
    // It may be right: the tab that is open already, or a form's button before the form is filled.
    if (!this._hasActed && (await this._looks()) === before) console.log(`Idle: ${this._where}`);
  }

  /** All that a client could see change. */
  private _looks(): Promise<string> {
    return this._page.evaluate(() => {
      const states = [...document.querySelectorAll<HTMLInputElement>('*')].map(
        (one) =>
          `${one.value}${one.checked}${one.ariaSelected}${one.ariaChecked}${one.ariaPressed}${one.ariaExpanded}`,
      );
      const field = document.activeElement?.matches('input, textarea') ? 'field' : '';
      return location.href + document.body.innerText + field + states.join();
    });
  }

  /** As a client does it; the address is what the page was found by. */
  private async _back(address: string): Promise<void> {
    if (pattern(this._address()) !== pattern(address)) {
      await this._page.goBack();
      await this._settled();
      // The page was the first of the session.
      if (this._page.url() === 'about:blank') await this._enterAgain(address);
    }
    if (this._address() !== address || (await this._layer())) await this._goTo(address);
  }

  private async _enterAgain(address: string): Promise<void> {
    await this._enter(address);
    await this._settled();
  }

  private async _goTo(address: string): Promise<void> {
    for (let tries = 0; tries < 4 && (await this._layer()); tries++) {
      await this._page.keyboard.press('Escape');
      await this._settled();
    }
    if (await this._layer()) {
      await this._enter(address);
    } else if (this._address() !== address) {
      await goTo(this._page, address);
    }
    await this._settled();
  }

  /** Nothing is on its way from the bank, and the page has drawn what came. */
  private async _settled(): Promise<void> {
    const idle = () =>
      new Promise<void>((resolve) =>
        requestIdleCallback(() => setTimeout(resolve, 30), { timeout: 300 }),
      );
    for (let calm = 0, tries = 0; calm < 3 && tries < 100; tries++) {
      // A page that is being left has no answer.
      await this._page.evaluate(idle).catch(() => undefined);
      if (await this._page.evaluate(agreeWithPhone).catch(() => false)) calm = 0;
      const isMoving = await this._page.evaluate(isAnythingMoving).catch(() => true);
      calm = this._open.size || isMoving ? 0 : calm + 1;
    }
  }

  private async _check(): Promise<void> {
    for (const fault of await pageFaults(this._page)) this._fault(fault);
  }

  private _note(place: string): void {
    this.seen.set(place, this._where);
    console.log(`${place}   ← ${this._where}`);
  }

  private _fault(text: string): void {
    this.faults.push(`${this._where}: ${text}`);
    console.log(`A fault: ${this.faults.at(-1)}`);
  }
}
