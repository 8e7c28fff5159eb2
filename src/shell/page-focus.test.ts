import { TestBed } from '@angular/core/testing';
import { LayerHeight, Layers } from '@bank/core/navigation/layers';
import { start } from './page-focus';

describe('the focus', () => {
  const page = (content: string): HTMLElement => {
    const element = document.body.appendChild(document.createElement('main'));
    element.innerHTML = content;
    return element;
  };
  const change = (from: HTMLElement, to: HTMLElement): void => {
    from.dispatchEvent(new Event('ionViewWillLeave'));
    to.dispatchEvent(new Event('ionViewDidEnter'));
    vi.advanceTimersByTime(200);
  };
  const askQuestion = (): void => {
    const layers = TestBed.inject(Layers);
    const question = { height: LayerHeight.Modal, goBack: () => true };
    layers.add(question);
    TestBed.tick();
    layers.remove(question);
    TestBed.tick();
    vi.advanceTimersByTime(200);
  };
  const focused = () => document.activeElement?.textContent;
  let accounts: HTMLElement;
  let account: HTMLElement;

  beforeEach(() => {
    vi.useFakeTimers();
    accounts = page('<h1>Счета и карты</h1><button>Текущий счёт</button>');
    account = page('<h1>Реквизиты</h1><input />');
    TestBed.runInInjectionContext(start);
    accounts.querySelector('button')?.focus();
  });

  afterEach(() => {
    vi.useRealTimers();
    document.body.replaceChildren();
  });

  it('goes to the heading of a new page, and on the way back to what has led there', () => {
    change(accounts, account);
    expect(focused()).toBe('Реквизиты');
    change(account, accounts);
    expect(focused()).toBe('Текущий счёт');
  });

  it('comes back to the button inside a row, which the Tab key goes on to reach', () => {
    const row = accounts.appendChild(document.createElement('div'));
    const button = document.createElement('button');
    row.attachShadow({ mode: 'open' }).append(button);
    button.focus();
    change(accounts, account);
    change(account, accounts);
    expect(row.shadowRoot?.activeElement).toBe(button);
    expect(row.hasAttribute('tabindex')).toBe(false);
  });

  it('passes over the headings of hidden pages', () => {
    const frame = page('<div class="ion-page-hidden"><h1>Платежи</h1></div><h1>Связь</h1>');
    change(accounts, frame);
    expect(focused()).toBe('Связь');
  });

  it('stays in a field that has taken it', () => {
    const field = account.querySelector('input');
    field?.focus();
    change(accounts, account);
    expect(document.activeElement).toBe(field);
  });

  it('comes to a page once a message over it has closed', () => {
    const layers = TestBed.inject(Layers);
    const message = { height: LayerHeight.Dialog, goBack: () => true };
    layers.add(message);
    TestBed.tick();
    change(accounts, account);
    expect(focused()).toBe('Текущий счёт');
    layers.remove(message);
    TestBed.tick();
    vi.advanceTimersByTime(200);
    expect(focused()).toBe('Реквизиты');
  });

  it('comes back after a question to the button that had lost it while the bank was asked', () => {
    accounts.querySelector('button')?.blur();
    askQuestion();
    expect(focused()).toBe('Текущий счёт');
  });

  it('comes back after a question also on a page whose heading came late', () => {
    const late = page('<button>Оплатить</button>');
    change(accounts, late);
    vi.advanceTimersByTime(5000);
    late.insertAdjacentHTML('afterbegin', '<h1>Мобильная связь</h1>');
    const button = late.querySelector('button');
    button?.focus();
    button?.blur();
    askQuestion();
    expect(focused()).toBe('Оплатить');
  });
});
