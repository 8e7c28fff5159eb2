import { signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of, throwError } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { DepositViewModel } from '@bank/accounts-deposits/model/deposit-view-model';
import { RequestService } from '@bank/core/requests/request.service';
import { CreditCaseModel } from '@bank/loan-applications/model/credit-case-model';
import { CreditService } from '@bank/loans/credit.service';
import { CreditCaseDto, CreditCaseRecord } from '@bank/loans/model/credit-case-dto';
import { CreditDetailModel } from '@bank/loans/model/credit-detail-model';
import { CreditModel } from '@bank/loans/model/credit-model';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ProductCache } from '@bank/products/product-cache';
import { CreditCaseDashboardItemComponent } from './credit-case-item';
import { CreditDashboardItemComponent } from './credit-item';
import { DepositDashboardItemComponent } from './deposit-item';

const roubles = (VALUE: number) => ({ VALUE, CURRENCY: 810 });
const PLACEHOLDERS = '.content-loader, .balance-view-loading';
const down = () => throwError(() => new Error('down'));

describe('the items of loans, applications and deposits', () => {
  const getKeptCreditInfo = vi.fn();

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        { provide: RequestService, useValue: {} },
        { provide: ProductActionHandler, useValue: {} },
        { provide: CreditService, useValue: { getKeptCreditInfo } },
        { provide: DepositService, useValue: { getDepositCombinedInfo: down } },
        {
          provide: ProductCache,
          useValue: {
            revision: signal(0),
            getBalanceInfo: () => of({ LedgerBalance: 100.1, AvailableBalance: 0 }),
            removeCredit: vi.fn(),
          },
        },
      ],
    });
  });

  async function draw(item: Type<unknown>, model: unknown) {
    const view = TestBed.createComponent(item);
    view.componentRef.setInput('model', model);
    await view.whenStable();
    const element: HTMLElement = view.nativeElement;
    const lines = [...element.querySelectorAll('.content-sum, .content-rate, .content-text')].map(
      (line) => line.textContent.replace(/\s+/g, ' ').trim(),
    );
    return { view, element, lines };
  }

  const loan = {
    ID: 'cr1',
    TYPE: 'credit',
    PROGRAMTITLE: 'Авто',
    CLOSEDATE: '2031-05-20',
    PAYDATE: '2027-01-14',
    RATE: 0,
    SUMMARY: roubles(1500.5),
    PAYSUM: roubles(250.5),
  };

  it.each([
    ['a loan', {}, ['1 500.50₽', '0%', 'Авто', '14.01.2027 к оплате 250.50₽']],
    ['a loan with nothing to pay', { PAYSUM: roubles(0) }, ['1 500.50₽', '0%', 'Авто']],
    ['a closed loan', { STATUS: 'close', PAYSUM: undefined }, ['Кредит погашен', '0%', 'Авто']],
    ['a card', { TYPE: 'card' }, ['1 500.50₽', '0%', 'Авто', 'до 20.05.2031']],
    [
      'a card of which only the unused limit is told',
      { TYPE: 'card', SUMMARY: undefined, NOTUSECREDITLINE: roubles(9000) },
      ['—', '0%', 'Авто', 'до 20.05.2031'],
    ],
  ])('%s', async (_, fields, expected) => {
    const record = { ...loan, ...fields };
    getKeptCreditInfo.mockReturnValue(of(new CreditDetailModel(record)));
    const { lines, element } = await draw(
      CreditDashboardItemComponent,
      new CreditViewModel(new CreditModel(record)),
    );
    expect(lines).toEqual(expected);
    expect(element.querySelector(PLACEHOLDERS)).toBeNull();
  });

  it.each([
    ['fail', down()],
    ['come empty', of(undefined)],
  ])('says so when the details of a loan %s, and asks again on a tap', async (_, answer) => {
    getKeptCreditInfo.mockReturnValue(answer);
    const { lines, element, view } = await draw(
      CreditDashboardItemComponent,
      new CreditViewModel(new CreditModel(loan)),
    );
    expect(lines).toEqual(['Не удалось загрузить', 'Авто']);
    expect(element.querySelector(PLACEHOLDERS)).toBeNull();

    getKeptCreditInfo.mockReturnValue(of(new CreditDetailModel(loan)));
    element.querySelector<HTMLElement>('.content-sum button')?.click();
    await view.whenStable();
    expect(element.querySelector('.content-sum')?.textContent).toContain('500.50');
  });

  it('shows all that is on a deposit, also without its details', async () => {
    const model = new DepositModel({
      CONTRACTID: '1',
      ACCOUNTFULL: '423',
      ACCOUNTNO: '423',
      CONTRACTNO: '17-4',
      DEPOSITCURRENCY: 810,
      PERCENT: 11.5,
      CLOSEDATE: '2027-07-26',
    });
    const { lines } = await draw(DepositDashboardItemComponent, new DepositViewModel(model));
    expect(lines).toEqual(['100,10₽', '11.5%', '17-4', 'до 26.07.2027']);
  });

  const application = (record: CreditCaseRecord) =>
    draw(CreditCaseDashboardItemComponent, new CreditCaseModel(new CreditCaseDto(record)));
  const form = { DOCEXTID: 'CREDITCASE_ANKETA' };

  it.each<[CreditCaseRecord, string, string]>([
    [{ STATUS: 'На оформлении' }, 'Оформление', 'attention'],
    [{ STATUS: 'На оформлении', DOCUMENTS: [form] }, 'Оформление', 'attention'],
    [{ STATUS: 'На оформлении', DOCUMENTS: [form, { DOCEXTID: 'X' }] }, 'Подписание', 'success'],
    [{ STATUS: 'НА ОФОРМЛЕНИИ', CONTRACTSIGNED: 1 }, 'Ожидает зачисления', 'attention'],
    [{ STATUS: 'Готов для оформления' }, 'Оформление', 'attention'],
    [{ STATUS: 'проверен' }, 'Проверен', 'success'],
    [{ STATUS: 'ПОЛУЧЕН ОТКАЗ' }, 'Получен отказ', 'error'],
  ])('an application %j reads "%s"', async (record, text, colour) => {
    const { element } = await application(record);
    expect(element.querySelector(`.content-status_${colour}`)?.textContent.trim()).toBe(text);
  });

  it('shows the requested sum until one is approved, and opens the application', async () => {
    const asked = { CASEID: 77, CREDITSUMREQ: roubles(500), CREDITPROGRAM: { DIRECTIONID: '12' } };
    expect((await application({ ...asked, CREDITSUM: roubles(300) })).lines[0]).toBe('300₽');
    const { lines, element, view } = await application({ ...asked, CREDITSUM: roubles(0) });
    expect(lines[0]).toBe('500₽');
    expect(element.querySelector('.icon-svg--car')).not.toBeNull();
    element.querySelector('button')?.click();
    await view.whenStable();
    expect(TestBed.inject(Router).url).toBe('/cabinet/mainpage/credit/my-cases/77');
  });
});
