import { TestBed } from '@angular/core/testing';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { RequestService } from '@bank/core/requests/request.service';
import { BalanceViewService } from '../../balance-view.service';
import { BalanceViewComponent } from './balance-view';

const RECORD = 'myApp_storage__hide_balance';

describe('amounts and their hiding', () => {
  /** The application as it starts for this client, on the same phone. */
  function start(CustomerId: string): BalanceViewService {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [{ provide: RequestService, useValue: { CustomerId } }],
    });
    const hiding = TestBed.inject(BalanceViewService);
    hiding.initService();
    return hiding;
  }

  async function draw(inputs: Record<string, unknown>) {
    const view = TestBed.createComponent(BalanceViewComponent);
    for (const [name, value] of Object.entries(inputs)) view.componentRef.setInput(name, value);
    await view.whenStable();
    const element: HTMLElement = view.nativeElement;
    const reads = () =>
      element.textContent.trim() || element.firstElementChild?.getAttribute('aria-label');
    return { view, element, reads };
  }

  beforeEach(() => localStorage.clear());

  it.each([
    [{ amount: 184320.57 }, '184 320,57₽'],
    [{ amount: '1500.5' }, '1 500,50₽'],
    [{ amount: 0 }, '0₽'],
    [{ amount: -0.5 }, '-0,50₽'],
    [{ amount: 12.3, curSign: 840, decimalSeparator: 'dot' }, '12.30$'],
    [{ amount: 1286, showCurrency: false }, '1 286'],
    [{ amount: 1286, withKopecks: true }, '1 286,00₽'],
    [{ amount: null }, 'Сумма загружается'],
    [{ amount: 'Error' }, 'Сумма загружается'],
    [{ amount: NaN }, 'Сумма загружается'],
    [{ amount: 5, isLoading: true }, 'Сумма загружается'],
  ])('%j reads %s', async (inputs, text) => {
    start('1');
    expect((await draw(inputs)).reads()).toBe(text);
  });

  it('hides what is on the screen at once, and leaves no trace of the figure', async () => {
    const hiding = start('1');
    const own = await draw({ amount: 7654321 });
    const open = await draw({ amount: 5, alwaysView: true });
    hiding.toggleShowStatus();
    await own.view.whenStable();
    expect([own.reads(), open.reads()]).toEqual(['***', '5₽']);
    expect(own.element.style.getPropertyValue('--balance-length')).toBe('');
  });

  it('keeps the choice for its client, until another one uses the phone', () => {
    start('1').toggleShowStatus();
    expect(localStorage.getItem(RECORD)).toBe('{"status":true,"user":"1"}');
    expect(['1', '2', '1'].map((client) => start(client).getCurrentShowStatus())).toEqual([
      true,
      false,
      false,
    ]);
  });

  it('names a client who has gone only for the sake of a choice', () => {
    const hiding = start('1');
    TestBed.inject(SessionEnds).end('session');
    expect(localStorage.getItem(RECORD)).toBeNull();
    hiding.toggleShowStatus();
    TestBed.inject(SessionEnds).end('session');
    expect(localStorage.getItem(RECORD)).toBe('{"status":true,"user":"1"}');
  });

  it('replaces a record that cannot be read', () => {
    localStorage.setItem(RECORD, '{oops');
    expect(start('1').getCurrentShowStatus()).toBe(false);
    expect(localStorage.getItem(RECORD)).toBe('{"status":false,"user":"1"}');
  });
});
