import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { CardModel } from '@bank/cards/model/card-model';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { RequestService } from '@bank/core/requests/request.service';
import { CreditService } from '@bank/loans/credit.service';
import { CreditDetailModel } from '@bank/loans/model/credit-detail-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { AccountCardItemComponent } from './account-card-item';

const everything = { INCOMING: 1, OUTGOING: 1, PAYMENT: 1, INTRABANK: 1 };

const card = (id: string, fields = {}) =>
  new CardModel({
    HASH_PAN: id,
    PAN: `2200****000${id}`,
    TYPE: 'debit',
    PCSTATE: { STATUS: '1', DESCR: 'open' },
    ACCOUNT: [{ ACCOUNTNO: '408' }],
    ...fields,
  });

function account(count: number, TRANSACTONTYPE: object): AccountViewModel {
  const ids = Array.from({ length: count }, (_, index) => String(index + 1));
  const CARD = ids.map((HASH_PAN) => ({ HASH_PAN }));
  const model = new AccountModel({ ACCOUNTNO: '408', TRANSACTONTYPE, CARD });
  model.linkCards(ids.map((id) => card(id)));
  return new AccountViewModel(model);
}

describe('the tile of an account or a credit card', () => {
  const handleProductAction = vi.fn();
  const getKeptCreditInfo = vi.fn();
  let resize: (sizes: object[]) => void;

  beforeEach(() => {
    localStorage.clear();
    vi.clearAllMocks();
    vi.stubGlobal(
      'ResizeObserver',
      class extends ResizeObserver {
        constructor(onResize: typeof resize) {
          super(onResize);
          resize = onResize;
        }
      },
    );
    TestBed.configureTestingModule({
      providers: [
        { provide: RequestService, useValue: {} },
        { provide: ProductActionHandler, useValue: { handleProductAction } },
        { provide: CreditService, useValue: { getKeptCreditInfo } },
        {
          provide: ProductCache,
          useValue: { revision: signal(0), getBalanceInfo: () => of({ AvailableBalance: 1 }) },
        },
      ],
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  async function draw(input: 'account' | 'card', model: unknown, width = 302) {
    const view = TestBed.createComponent(AccountCardItemComponent);
    view.componentRef.setInput(input, model);
    resize([{ contentRect: { width } }]);
    await view.whenStable();
    return view.nativeElement as HTMLElement;
  }

  it.each([
    [2, everything, 302, ['0001', '0002', 'Выпустить новую карту']],
    [2, { ...everything, PAYMENT: 0 }, 302, ['0001', '0002']],
    [3, everything, 299, ['0001', '0002', '+1']],
    [5, everything, 300, ['0001', '0002', '0003', '+2']],
    [0, {}, 302, ['Карт не предусмотрено']],
  ])('%i cards, %j, %i px wide', async (count, allowed, width, strip) => {
    const tile = await draw('account', account(count, allowed), width);
    const parts = [...tile.querySelectorAll('.content__card-list > *')];
    expect(parts.map((part) => part.textContent.trim() || part.getAttribute('aria-label'))).toEqual(
      strip,
    );
  });

  it('opens the first of the remaining cards, and not the account under them', async () => {
    const tile = await draw('account', account(5, everything));
    tile.querySelector<HTMLElement>('.card-item-rest')?.click();
    expect(handleProductAction.mock.calls).toMatchObject([[{ Id: '4' }, 'select']]);
  });

  it.each([
    [{ SUMMARY: { VALUE: 1500.5, CURRENCY: 810 } }, '1500,50₽'],
    [{}, '—'],
  ])('never shows the unused limit as debt: %j', async (debt, text) => {
    const record = { ID: 'cc1', NOTUSECREDITLINE: { VALUE: 9000, CURRENCY: 810 }, ...debt };
    getKeptCreditInfo.mockReturnValue(of(new CreditDetailModel(record)));
    const lost = { TYPE: 'credit', CONTRACT: 'CC1', PCSTATE: { STATUS: '2', DESCR: 'lost' } };
    const tile = await draw('card', new CardViewModel(card('1', lost)));
    expect(tile.querySelector('.content-subtitle')?.textContent.replace(/\s/g, '')).toBe(
      `Задолженность:${text}`,
    );
    expect(tile.querySelector('.card-item--blocked .card-item-lock')).not.toBeNull();
  });
});
