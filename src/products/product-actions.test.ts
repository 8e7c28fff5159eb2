/*
 * Checks which actions a product offers and what running one does. The first group creates the
 * actions service by hand and compares the order of the offers as well as their content, then
 * looks at the menu built from them. The second group needs an injector, because handlers inject
 * their services: it runs actions on a small subclass and on the handler that the providers
 * supply.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { ScriptedBank } from '@bank/auth/testing/scripted-bank';
import { CardModel } from '@bank/cards/model/card-model';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { CreditModel } from '@bank/loans/model/credit-model';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { ProductViewModel } from './model/product-view-model';
import { ProductActionHandler } from './product-action-handler';
import { ProductAvailableActionsService } from './product-available-actions.service';
import { provideProducts } from './provide-products';

/**
 * INTRABANK is not among these; the deposit cases add it where they need it.
 */
const all = { INCOMING: 1, OUTGOING: 1, PAYMENT: 1 };
/**
 * Without an argument the account permits nothing, which makes it the frozen account of the cases
 * below.
 */
const account = (TRANSACTONTYPE = {}) => new AccountModel({ ACCOUNTNO: '1', TRANSACTONTYPE });
/**
 * The account number and the contract's id differ, so the address test can tell which of them is
 * used: it expects the 2.
 */
const deposit = (TRANSACTONTYPE = {}) =>
  new DepositModel({ ACCOUNTFULL: '2', ACCOUNTNO: '2', CONTRACTID: '3', TRANSACTONTYPE });
const card = (more = {}) => new CardModel({ HASH_PAN: 'AB', ...more });
/**
 * Visible is set on the finished model, since that is the field the service reads.
 */
const hidden = Object.assign(card({ TYPE: 'Credit' }), { Visible: false });

describe('what a product offers', () => {
  const actions = new ProductAvailableActionsService();

  // Offers are joined into one string, so order counts: an account has pay before transfer, a
  // deposit has them the other way round.
  it.each<[string, ProductModel, string]>([
    ['an account', account(all), 'refill pay transfer'],
    ['a frozen account', account(), ''],
    ['a deposit', deposit(all), 'refill transfer pay'],
    ['a deposit that stays in the bank', deposit({ INTRABANK: 1 }), 'transfer'],
    ['a card', card({ PRIMARYACCOUNTNUMBER: '1' }), 'refill pay transfer'],
    ['a card without an account', card(), ''],
    ['a credit card', card({ TYPE: 'Credit' }), 'refill linked_contract secret_info'],
    ['a blocked credit card', hidden, 'refill linked_contract secret_info unblock close'],
    ['a loan', new CreditModel({ ID: '1', TYPE: 'card' }), ''],
  ])('in lists: %s', (_, product, offered) => {
    expect(actions.getAvailableActions(product).join(' ')).toBe(offered);
  });

  it('on its own page', () => {
    // The deposit has every permission here, yet is expected to offer no transfer on its own page,
    // unlike in lists.
    expect(
      [
        actions.getAvailableActionsForAccount(account(all)),
        actions.getAvailableActionsForAccount(account()),
        actions.getAvailableActionsForCard(card({ PRIMARYACCOUNTNUMBER: '1' })),
        actions.getAvailableActionsForCard(card()),
        actions.getAvailableActionsForDeposit(deposit({ ...all, INTRABANK: 1 })),
      ].map((offered) => offered.join(' ')),
    ).toEqual([
      'refill requisites pay',
      'requisites',
      'refill pay secret_info',
      'secret_info',
      'refill pay',
    ]);
  });

  it('stands in its menu by order, without actions that have no item', () => {
    // Five actions go in out of order and four titles come out: select has no menu item, and Order
    // puts refill first.
    const { transfer, select, early_pay, pay, refill } = ProductActionType;
    const product = Object.assign(account(), {
      AvailableActions: [transfer, select, early_pay, pay, refill],
    });
    expect(new ProductViewModel(product).ProductActions.map(({ Title }) => Title)).toEqual([
      'Пополнить',
      'Оплатить',
      'Перевести',
      'Погасить досрочно',
    ]);
  });
});

describe('running an action', () => {
  beforeEach(() =>
    TestBed.configureTestingModule({
      providers: [new ScriptedBank().providers, provideUiKit(), provideProducts()],
    }),
  );

  it('turns a switch the way that the action says, and fails where there is no method', () => {
    const positions: boolean[] = [];
    // With this single method the test reaches all three outcomes: block and unblock run it, show
    // has no entry in the table, and overdraft has an entry but no method here.
    class Blocking extends ProductActionHandler {
      override toggleBlock(_: ProductModel, block: boolean): void {
        positions.push(block);
      }
    }
    const handler = TestBed.runInInjectionContext(() => new Blocking());
    const { block, show, unblock, overdraft } = ProductActionType;
    for (const action of [block, show, unblock]) handler.handleProductAction(card(), action);
    // Three actions ran and two positions were noted, so show passed without a call or an error.
    expect(positions).toEqual([true, false]);
    expect(() => handler.handleProductAction(card(), overdraft)).toThrow('Method not implemented.');
  });

  // The loan goes in as 'CC1' and stands in the address as 'cc1'; the other identifiers keep their
  // case.
  it.each<[ProductModel, string]>([
    [account(), '/cabinet/main/account/1'],
    [card(), '/cabinet/main/card/AB'],
    [deposit(), '/cabinet/main/deposit/2'],
    [new CreditModel({ ID: 'CC1', TYPE: 'card' }), '/cabinet/main/credit/cc1'],
  ])('opens the page of a chosen product %#', (product, address) => {
    // Replaces the navigation, so no page has to exist, and the address can be read from the first
    // call.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    TestBed.inject(ProductActionHandler).handleProductAction(product, ProductActionType.select);
    expect(String(navigate.mock.calls[0][0])).toBe(address);
  });
});
