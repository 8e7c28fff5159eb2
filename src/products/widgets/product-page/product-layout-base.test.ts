import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Observable, Subject } from 'rxjs';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { Visits } from '@bank/core/navigation/visits';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { DashboardRefreshService } from '../../dashboard-refresh.service';
import { ProductViewModel } from '../../model/product-view-model';
import { ProductActionHandler } from '../../product-action-handler';
import { ProductLayoutBaseMobileComponent } from './product-layout-base';

const product = (id: string, GroupName = 'card'): ProductModel =>
  Object.assign(new ProductModel({ id }), { GroupName });

@Component({ template: '' })
class Page extends ProductLayoutBaseMobileComponent {
  readonly answers = new Map<string, Subject<ProductViewModel>>();

  answer(id: string): void {
    this.answers.get(id)?.next(new ProductViewModel(product(id)));
  }

  protected getProduct(id: string): Observable<ProductViewModel> {
    const answer = new Subject<ProductViewModel>();
    this.answers.set(id, answer);
    return answer;
  }
}

describe('the base of product pages', () => {
  const handleProductAction = vi.fn<ProductActionHandler['handleProductAction']>();
  const askBankAgain = vi.fn();
  let page: Page;

  function actedOn(): string | undefined {
    handleProductAction.mockClear();
    page.toAction(ProductActionType.block);
    return handleProductAction.mock.lastCall?.[0].Id;
  }

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'card/:id', component: Page },
          { path: 'cabinet/above', children: [] },
          { path: 'cabinet/missing', loadComponent: () => Promise.reject(new Error('offline')) },
        ]),
        { provide: ProductActionHandler, useValue: { handleProductAction } },
        { provide: DashboardRefreshService, useValue: { askBankAgain } },
      ],
    });
    TestBed.inject(RoutingState).loadRouting();
    page = await (await RouterTestingHarness.create()).navigateByUrl('/card/a', Page);
    page.answer('A');
  });
  afterEach(() => vi.useRealTimers());

  it('acts on the product swiped to last, and on none until it has come or after it has failed', () => {
    expect(actedOn()).toBe('A');
    page.change(product('B'));
    page.change(product('C'));
    page.answer('B');
    expect(actedOn()).toBeUndefined();
    page.answer('C');
    expect(actedOn()).toBe('C');

    page.change(product('D'));
    page.answers.get('D')?.error('down');
    expect(actedOn()).toBeUndefined();
  });

  it('puts the address of the product shown in place of its own, and loads nothing for the same one', () => {
    page.change(product('a', 'credit-card'));
    expect(page.loading()).toBe(false);
    expect(TestBed.inject(Location).path()).toBe('/cabinet/mainpage/credit/a');
    expect(TestBed.inject(RoutingState).getHistory()).toEqual(['/cabinet/mainpage/credit/a']);
  });

  it('keeps the product swiped to on the way back, and shows that of its address when opened anew', () => {
    page.productList.set([product('A'), product('B')]);
    page.ionViewWillEnter();
    page.change(product('B'));
    page.ionViewWillEnter();
    expect(page.id()).toBe('B');

    const visit = (...urls: string[]) => {
      TestBed.inject(Visits).list = urls.map((url, place) => ({ url, place }));
      page.ionViewWillEnter();
    };
    visit('/cabinet/mainpage/card/B', '/card/a');
    expect(page.id()).toBe('B');
    visit('/cabinet/mainpage/card/B', '/cabinet/cards;visit=2', '/card/a');
    expect(page.id()).toBe('A');
  });

  it('keeps the address of the product swiped to when a way onwards fails', async () => {
    page.change(product('B'));
    await expect(TestBed.inject(Router).navigateByUrl('/cabinet/missing')).rejects.toThrow();
    expect([page.id(), TestBed.inject(Location).path()]).toEqual(['B', '/cabinet/mainpage/card/B']);
  });

  it('shows the product of its address also when that is not among the others any more', () => {
    page.change(product('B'));
    TestBed.inject(RoutingState).replaceLastHistoryUrl('/card/a');
    page.ionViewWillEnter();
    page.ionViewWillEnter();
    expect(page.id()).toBe('A');
  });

  it('leaves the address to the page above, which a swipe only draws aside at first', async () => {
    page.ionViewWillEnter();
    page.change(product('B'));
    await TestBed.inject(Router).navigateByUrl('/cabinet/above');
    page.ionViewWillEnter();
    expect(TestBed.inject(Location).path()).toBe('/cabinet/above');
    expect(TestBed.inject(RoutingState).getHistory()).toHaveLength(2);
  });

  it('asks the bank at a pull, whose mark ends also after a failure', () => {
    vi.useFakeTimers();
    const complete = vi.fn();
    page.refresh({ complete });
    expect(askBankAgain).toHaveBeenCalled();
    page.answers.get('A')?.error('down');
    vi.advanceTimersByTime(500);
    expect(complete).toHaveBeenCalledOnce();
  });
});
