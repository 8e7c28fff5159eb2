import type { Page } from '@playwright/test';
import type { Books } from './main-page.ts';
import { visibleFaults } from './page-faults.ts';
import { agreeWithPhone, PhoneDesk } from './phone.ts';
import { isAt, roads } from './roads.ts';
import { swipe } from './swipe.ts';
import { dragRow } from './swipe-row.ts';
import { named, targetsOn } from './targets.ts';

/** Where she goes, and what heads the page there. */
const headings: Record<string, string> = {
  '/cabinet/main': 'Кешбэк и выгода',
  '/cabinet/main/accounts-and-cards': 'Счета и карты',
  '/cabinet/main/account/:id': 'О счете',
  '/cabinet/main/account/:id/info': 'Дополнительная информация',
  '/cabinet/main/account/:id/requisites': 'Реквизиты счета',
  '/cabinet/main/account/:id/history': 'История операций',
  '/cabinet/main/card/:id': 'Карты',
  '/cabinet/main/card/:id/setting/limits': 'Лимиты',
  '/cabinet/main/card/:id/rename': 'Переименовать карту',
  '/cabinet/main/card/:id/history': 'История операций',
  '/cabinet/main/credits-and-deposits': 'Мои кредиты и вклады',
  '/cabinet/main/credit/:id': 'О кредите',
  '/cabinet/main/credit/:id/payment-schedule': 'График платежей',
  '/cabinet/main/deposit/:id': 'О вкладе',
  '/cabinet/main/deposit/:id/close': 'Закрытие вклада',
  '/cabinet/main/deposit-create-list': 'Вклады',
  '/cabinet/payment': 'Платежи',
  '/cabinet/payment/create/:groupId': 'Мобильная связь',
  '/cabinet/payment/create/:groupId/:targetId': 'Платёж',
  '/cabinet/smart-search/find': 'Поиск',
  '/cabinet/template/my-house': 'Мой дом',
  '/cabinet/transfer/select-target': 'Кому',
  '/cabinet/chats': 'Чаты',
  '/cabinet/chats/chat/go': 'Чат с банком',
  '/cabinet/chats/notification': 'Уведомления',
  '/cabinet/chats/news': 'Что нового',
  '/cabinet/other': 'Ещё из важного',
  '/cabinet/other/currency-exchange': 'Курсы валют',
  '/cabinet/other/about-app': 'О приложении',
  '/cabinet/other/statments': 'Выписки и справки',
  '/cabinet/other/statments/account-statement/:stateType': 'Выписка по счету',
};

/** For so many ms a fault may last while pages move and answers come. */
const PATIENCE = 10_000;

/** The same numbers from 0 to 1 for the same seed. */
function dice(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/**
 * Wanders about at random, and often taps on before a page has come to rest. Whenever she pauses,
 * exactly one page must lie before her: that of the address, ready for the next tap.
 */
export class RestlessClient {
  /** Each with the steps that led to it. */
  readonly findings: string[] = [];

  private readonly _page: Page;
  private readonly _phone: 'android' | 'ios' | undefined;
  private readonly _startAnew: () => Promise<void>;
  private readonly _books: Books;
  private readonly _roll: () => number;
  private _trail: string[] = [];

  constructor(
    page: Page,
    phone: 'android' | 'ios' | undefined,
    seed: number,
    books: Books,
    startAnew: () => Promise<void>,
  ) {
    this._page = page;
    this._phone = phone;
    this._startAnew = startAnew;
    this._books = books;
    this._roll = dice(seed);
  }

  async wander(steps: number): Promise<void> {
    const open = (which: number) => this._open(which);
    const ways: ((which: number) => Promise<string | undefined>)[] = [
      open,
      open,
      open,
      (which) => this._chooseTab(which),
      () => this._tap('Назад'),
      (which) => this._turnCard(which),
    ];
    if (this._phone !== 'ios') ways.push(() => this._goBack());
    if (this._phone !== 'android') ways.push(() => this._swipe());
    for (let step = 1; step <= steps; step++) {
      // Three numbers for each step, so that the later ones don't hang on what a page has offered.
      const [way, which, haste] = [this._roll(), this._roll(), this._roll()];
      const taken = await ways[Math.floor(way * ways.length)](which);
      // At the end of a road she turns round.
      this._trail.push(taken ?? (await this._tap('Назад')) ?? 'nothing');
      if (haste < 0.6 && step < steps) await this._page.waitForTimeout(haste * 800);
      else await this._pause(step);
      if (step % 100 === 0) console.log(`${this._phone ?? 'browser'}: ${step} steps`);
    }
  }

  private async _open(which: number): Promise<string | undefined> {
    const here = Object.keys(headings).find((route) => isAt(this._page.url(), route));
    const names = Object.entries(roads)
      .filter(([to, [from, ...taps]]) => from === here && taps.length === 1 && to in headings)
      .map(([, [, name]]) => name);
    return names.length ? this._tap(names[Math.floor(which * names.length)]) : undefined;
  }

  private async _chooseTab(which: number): Promise<string | undefined> {
    const tabs = ['Главная', 'Платежи', 'Чаты', 'Еще'];
    return this._tap(tabs[Math.floor(which * tabs.length)]);
  }

  /** Where a card lies among others, to the one before or after it. */
  private async _turnCard(which: number): Promise<string | undefined> {
    const row = this._page.locator('.product-slider').filter({ visible: true });
    if ((await row.count()) !== 1) return undefined;
    // The page may go just now.
    await dragRow(row, which < 0.5 ? 1 : -1).catch(() => undefined);
    return 'another card';
  }

  private async _goBack(): Promise<string | undefined> {
    if (this._phone) {
      await new PhoneDesk(this._page).back();
      return "the phone's Back";
    }
    // From its first entry, Back leaves the application, as it does from any site.
    if (await this._page.evaluate(() => navigation.currentEntry?.index === 0)) return undefined;
    // By a script it would count as a step of the application's own.
    await this._page.goBack({ waitUntil: 'commit', timeout: 2000 }).catch(() => undefined);
    return "the browser's Back";
  }

  private async _swipe(): Promise<string> {
    await swipe(this._page);
    return 'a swipe';
  }

  /** With a finger, where it lies at this moment, whether that takes taps or not. */
  private async _tap(name: string): Promise<string | undefined> {
    const target = named(name, await targetsOn(this._page));
    const place = await this._page.evaluate(
      ([id, tab]) => {
        const element =
          document.querySelector(`[data-walk="${id}"]`) ??
          [...document.querySelectorAll('tv-tab-bar button')].find(
            ({ textContent }) => textContent.trim() === tab,
          );
        if (!element?.checkVisibility()) return undefined;
        element.scrollIntoView({ block: 'nearest', inline: 'nearest' });
        const { x, y, width, height } = element.getBoundingClientRect();
        return [x + width / 2, y + height / 2] as const;
      },
      [target?.id, name],
    );
    if (!place) return undefined;
    await this._page.touchscreen.tap(...place);
    return `"${name}"`;
  }

  private async _pause(step: number): Promise<void> {
    const end = Date.now() + PATIENCE;
    let faults: string[] = [];
    // Twice, since a page may be about to leave.
    for (let calm = 0; calm < 2 && Date.now() < end;) {
      await this._page.waitForTimeout(150);
      if (await this._closeDialog()) calm = 0;
      faults = await this._look();
      calm = faults.length ? 0 : calm + 1;
    }
    if (faults.length) {
      const address = this._page.url().replace(/^\w+:\/\/[^/]+/, '');
      this.findings.push(
        `step ${step}, ${this._trail.slice(-12).join(', ')}: ${address} ${faults.join('; ')}`,
      );
      console.log(this.findings.at(-1));
      await this._startAnew();
      this._trail = [];
    }
  }

  /** Such as the question at the end of the way back. */
  private async _closeDialog(): Promise<boolean> {
    if (await this._page.evaluate(agreeWithPhone)) return true;
    const dialog = this._page
      .locator('[role=dialog], [role=alertdialog]')
      .filter({ visible: true });
    if (!(await dialog.count())) return false;
    await this._page.keyboard.press('Escape');
    return true;
  }

  private async _look(): Promise<string[]> {
    const route = Object.keys(headings).find((one) => isAt(this._page.url(), one));
    const faults = await this._page.evaluate((title) => {
      const isSeen = (one: Element) =>
        one.checkVisibility({ visibilityProperty: true, opacityProperty: true });
      const pages = [...document.querySelectorAll('.ion-page')].filter(
        (one) => isSeen(one) && !one.querySelector('ion-router-outlet'),
      );
      if (pages.length !== 1) return [`shows ${pages.length} pages`];
      const [page] = pages;
      const found = [...page.querySelectorAll('h1, h2')]
        .filter(isSeen)
        .map((one) => one.textContent.trim());
      const { x, y, width, height } = page.getBoundingClientRect();
      const isOpen = page.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      return [
        title && !found.includes(title) && `shows "${found.join('", "')}"`,
        !isOpen && 'takes no taps',
        !location.pathname.startsWith('/cabinet/') && 'has left the cabinet',
      ].filter((fault) => fault !== false && fault !== undefined);
    }, route && headings[route]);
    if (faults.length) return faults;
    return [...(await this._lookAtProduct()), ...(await visibleFaults(this._page))];
  }

  /** Whatever is tapped there is done to the card or account in view: it must be that of the address. */
  private async _lookAtProduct(): Promise<string[]> {
    const { pathname } = new URL(this._page.url());
    const [, id] = /^\/cabinet\/main(?:page)?\/(?:card|account)\/(\w{20,})$/.exec(pathname) ?? [];
    if (!id) return [];
    const { accounts, cards } = this._books;
    const card = cards.find(({ hash }) => hash.toUpperCase() === id.toUpperCase());
    const name = card
      ? `*${card.pan.slice(-4)}`
      : accounts.find(({ number }) => number === id)?.title;
    const place = card ? '.product-slider__slide:not(.is-held) .product-image__info' : 'h1';
    const names = this._page.locator(place).filter({ visible: true });
    const shown = (await names.allInnerTexts()).join();
    return shown === name ? [] : [`shows "${shown}" in place of "${name}"`];
  }
}
