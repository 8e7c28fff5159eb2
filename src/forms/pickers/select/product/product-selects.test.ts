import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { EMPTY, Observable, Subject } from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ProductBalance } from '@bank/core/products/product-balance';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { TestScreen } from '@bank/forms/testing/test-screen';
import {
  SelectProductControlModel,
  SelectProductListControlModel,
} from '../../../model/select-product-control-model';
import { ProductKind, ProductOptions } from '../../product-options';
import { MultiselectProductControl } from './multiselect-product-control';
import { SelectProductControl } from './select-product-control';

class Deposit extends ProductModel {
  @tracked accessor LegerBalance: number | null | undefined;
  AccountNo = 'deposit-account';
  ContractNo = 'ВК-1';
}

class Card extends ProductModel {}

class Store extends ProductOptions {
  readonly balancesRenewed$ = new Subject<void>();
  nameOf = () => EMPTY;
  readonly answers = new Subject<ProductBalance>();
  readonly asked: string[] = [];

  kindOf(option: object): ProductKind {
    if (option instanceof Card) return 'card';
    return option instanceof Deposit ? 'deposit' : 'account';
  }

  getBalanceInfo(account: string): Observable<ProductBalance> {
    this.asked.push(account);
    return this.answers;
  }
}

const account = (id: string) =>
  new ProductModel({ id, title: `Счёт ${id}`, number: `408${id}`, currency: 810 });
const balance: ProductBalance = { Currency: '810', AvailableBalance: 0, LedgerBalance: 1500.5 };

let store: Store;
const draw = (component: Parameters<typeof TestScreen.draw>[0], model: unknown) => {
  store = new Store();
  return TestScreen.draw(component, { model }, [{ provide: ProductOptions, useValue: store }]);
};

describe('a choice of a product', () => {
  it.each([undefined, 'unknown'])('shows no product as chosen for the value %s', async (id) => {
    const model = new SelectProductControlModel('SrcProduct', '1', [account('1')], {
      placeholder: 'Выберите счёт',
    });
    const screen = await draw(SelectProductControl, model);
    model.setValue(id);
    await screen.open();
    expect(screen.face).toBe('Выберите счёт');
    expect(screen.all('[aria-selected=true]')).toEqual([]);
    expect(screen.all('[role=dialog]')[0].ariaLabel).toBe('Продукты');
    expect(model.CurrentValue).toBeFalsy();
  });

  it('says by itself that there is nothing to choose', async () => {
    const options = { label: 'Счет списания', hint: 'Нет счетов для списания' };
    const model = new SelectProductControlModel('SrcProduct', null, [], options);
    const screen = await draw(SelectProductControl, model);
    expect(screen.face).toBe('Нет счетов для списания');
  });

  it.each([
    ['SrcProduct', 'ВК-10,00₽', undefined],
    ['TgtProduct', 'ВК-11 500,50₽', undefined],
    ['AccountList', 'ВК-11 500,50₽', { isTarget: true }],
  ])('shows in %s the balance of a deposit that counts there', async (name, face, options) => {
    const deposit = new Deposit({ id: 'd', title: 'Вклад', currency: 810 });
    const screen = await draw(
      SelectProductControl,
      new SelectProductControlModel(name, 'd', [deposit], options),
    );
    expect(store.asked).toEqual(['deposit-account']);
    store.answers.next(balance);
    await screen.pass();
    expect(screen.face).toBe(face);
  });

  it.each<[string, (answers: Store['answers']) => void]>([
    ['an answer without amounts', (answers) => answers.next({ Currency: '810' })],
    ['an error', (answers) => answers.error(new Error())],
    ['a bare end', (answers) => answers.complete()],
  ])('waits with a spinner, and shows nothing after %s', async (_, end) => {
    const model = new SelectProductControlModel('SrcProduct', '1', [account('1')]);
    const screen = await draw(SelectProductControl, model);
    await screen.open();
    expect(screen.all('.product-amount__loader')).toHaveLength(2);
    end(store.answers);
    await screen.pass();
    expect(screen.all('product-amount > *')).toEqual([]);
  });

  it('waits for no balance of a card, which nobody asks for', async () => {
    const card = new Card({ id: 'c', title: 'Дебетовая карта', number: '4417', balance: null });
    const screen = await draw(
      SelectProductControl,
      new SelectProductControlModel('bankAccounts', 'c', [card]),
    );
    await screen.open();
    expect(screen.rows).toHaveLength(1);
    expect(screen.all('.product-amount__loader')).toEqual([]);
  });

  it('tells accounts of one name apart by the end of their numbers', async () => {
    const items = [account('0001'), account('0002'), account('0003')];
    items[0].Title = items[1].Title = 'Текущий счёт';
    const model = new SelectProductControlModel('SrcProduct', null, items);
    const screen = await draw(SelectProductControl, model);
    await screen.open();
    expect(screen.rows).toEqual(['Текущий счёт *0001', 'Текущий счёт *0002', 'Счёт 0003']);
  });

  it('lets a form follow the balance of the chosen product without a second lookup', async () => {
    const model = new SelectProductControlModel('SrcProduct', '1', [account('1')]);
    await draw(SelectProductControl, model);
    const heard = vi.fn();
    model.CurrentValue?.BalanceInfo$?.subscribe(heard);
    store.answers.next(balance);
    expect(heard.mock.calls).toEqual([[balance]]);
    expect(store.asked).toEqual(['4081']);
  });

  it('shows what is left when the client comes back after money has moved, and not before', async () => {
    const deposit = new Deposit({ id: 'd', title: 'Вклад', currency: 810 });
    const model = new SelectProductControlModel('TgtProduct', 'd', [deposit]);
    const screen = await draw(SelectProductControl, model);
    store.answers.next(balance);
    TestBed.inject(GlobalEventService).triggerEvent({ type: GlobalEventType.TransactionComplete });
    expect(store.asked).toHaveLength(1);
    void TestBed.inject(Router).navigateByUrl('/');
    await screen.pass();
    expect(store.asked).toHaveLength(2);
    store.answers.next({ ...balance, LedgerBalance: 700 });
    await screen.pass();
    expect(screen.face).toBe('ВК-1700,00₽');
  });

  it('closes on a disabled row and keeps the value', async () => {
    const items = [account('1'), Object.assign(account('2'), { IsDisabled: true })];
    const model = new SelectProductControlModel('SrcProduct', '1', items);
    const screen = await draw(SelectProductControl, model);
    await screen.open();
    await screen.tap('Счёт 2');
    expect([screen.rows, model.CurrentValue?.Id]).toEqual([[], '1']);
  });

  it('tells the part of a balance that has to stay only when the form asks for it', async () => {
    const limited = Object.assign(account('1'), { Limit: 100, BalanceWithoutLimit: 900.5 });
    const model = new SelectProductControlModel('SrcProduct', '1', [limited]);
    const screen = await draw(SelectProductControl, model);
    expect(screen.texts('.form__control-limit')).toEqual([]);
    model.ShowLimit = true;
    await screen.pass();
    expect(screen.texts('.form__control-limit')).toEqual([
      'Доступно к списанию 900,50₽ (неснижаемый остаток 100,00₽)',
    ]);
  });
});

describe('a choice of several products', () => {
  const accounts = (count: number) =>
    Array.from({ length: count }, (_, index) => account(String(index + 1)));

  it.each([
    [0, 'Выберите продукт'],
    [1, 'Счёт 1'],
    [11, 'Выбрано 11 счетов'],
    [21, 'Выбрано 21 счет'],
    [22, 'Выбрано 22 счета'],
  ])('names %i of them', async (count, face) => {
    const model = new SelectProductListControlModel('Accounts', null, accounts(count), {});
    expect((await draw(MultiselectProductControl, model)).face).toBe(face);
  });

  it('says "all" only while all are ticked, and applies them in the order of the list', async () => {
    const model = new SelectProductListControlModel('Accounts', null, accounts(2), {});
    model.ListItems = accounts(2);
    const screen = await draw(MultiselectProductControl, model);
    await screen.open();
    await screen.tap('Счёт 1');
    expect(screen.texts('[aria-selected=true]')).toEqual(['Счёт 2']);
    await screen.tap('Счёт 1');
    expect(screen.all('[aria-selected=true]')).toHaveLength(3);
    await screen.tap('Применить');
    expect(model.CurrentValue?.map(({ Id }) => Id)).toEqual(['1', '2']);
  });
});
