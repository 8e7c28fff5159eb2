/*
 * Drives the product action service with one product and one action at a time and checks where
 * that leads: to an address in the router, to a message or order, or to nothing. The services
 * behind the actions are replaced by stubs that write what they are asked into two lists, `said`
 * and `renewed`, which start empty for each test. Navigation is real, but a catch-all route
 * accepts whatever address comes, so only the address itself is proved. Outcomes may come late, so
 * the tests wait for them instead of looking straight after the call.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of, Subject } from 'rxjs';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { ScriptedBank } from '@bank/auth/testing/scripted-bank';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { ProductCache } from '@bank/products/product-cache';
import { CardBlockService } from './actions/card-block-manager.service';
import { CardCloseService } from './actions/card-close-manager.service';
import { CardNotificationService } from './actions/card-notification-manager.service';
import { CabinetProductActionService } from './cabinet-product-action.service';
import { CardModel } from './model/card-model';

/**
 * The primary account is 408, the number of `account` below, so paying from a card is expected to
 * give `srcId=408`. The last four digits return in refill addresses as `pan=*4417`.
 */
const record = { PAN: '2200 00** **** 4417', CARDTYPE: 'Plastic', PRIMARYACCOUNTNUMBER: '408' };
const depositOf = (ACCOUNTNO: string, TRANSACTONTYPE: object) =>
  new DepositModel({ ACCOUNTFULL: ACCOUNTNO, ACCOUNTNO, CONTRACTID: '3', TRANSACTONTYPE });

/**
 * Built once for the whole run, so a test that changed one of these would change it for the tests
 * after it. `inner` and `free` differ in `OUTGOING`: a transfer from 423 goes straight to the
 * client's own accounts, one from 424 to the general transfer page. `creditCard` names its
 * contract as `CC1` while the loan's id is `cc1`, so the two match only when case is ignored.
 */
const products = {
  card: new CardModel({ ...record, HASH_PAN: 'AB', TYPE: 'Debit' }),
  creditCard: new CardModel({ ...record, HASH_PAN: 'CD', TYPE: 'Credit', CONTRACT: 'CC1' }),
  account: new AccountModel({ ACCOUNTNO: '408' }),
  inner: depositOf('423', { INTRABANK: 1 }),
  free: depositOf('424', { INTRABANK: 1, OUTGOING: 1 }),
  loan: new CreditModel({ ID: 'cr1', TYPE: 'credit' }),
  cardLoan: new CreditModel({ ID: 'cc1', TYPE: 'card' }),
  emptyLoan: new CreditModel({ ID: 'cc2', TYPE: 'card' }),
  stray: new ProductModel({ id: '9' }),
};
type Name = keyof typeof products;

/** Some actions fetch their code first. */
const until = (holds: () => unknown) => vi.waitFor(holds, 10_000);

describe('the actions on products', () => {
  let said: string[];
  let renewed: string[];

  beforeEach(() => {
    [said, renewed] = [[], []];
    // Serves as both `showInfo` and `showError`, so the tests see the words but not which of the
    // two was called.
    const say = (text: string) => void said.push(text);
    TestBed.configureTestingModule({
      providers: [
        new ScriptedBank().providers,
        provideRouter([{ path: '**', children: [] }]),
        { provide: ModalService, useValue: { showInfo: say, showError: say } },
        {
          provide: DepositService,
          useValue: { getDeposits: () => of([products.inner, products.free]) },
        },
        {
          provide: CreditService,
          useValue: {
            // Only `cc1` has a card linked to it. Refilling `cardLoan` therefore ends at the
            // address of card `CD`, and refilling `emptyLoan` ends in the message that the card is
            // closed.
            getKeptCreditInfo: (id: string) =>
              of({ LinkedCards: id === 'cc1' ? [products.creditCard] : [] }),
            // The id is pushed when the method is called, not when its result is subscribed to, so
            // `renewed` counts calls.
            getCreditInfo: (id: string) => of(renewed.push(id)),
          },
        },
        {
          provide: CardBlockService,
          useValue: { toggleBlock: (_: unknown, on: boolean) => say(`block ${on}`) },
        },
        { provide: CardCloseService, useValue: { toggleClose: () => say('close') } },
        {
          provide: CardNotificationService,
          useValue: { toggleNotification: (_: unknown, on: boolean) => say(`notices ${on}`) },
        },
      ],
    });
  });

  // Takes the action as plain text, which the tables can write without the enum, yet a misspelt
  // one still fails to compile. Within a test the injector hands out the same service, so repeated
  // runs share its state.
  function run(name: Name, action: `${ProductActionType}`): void {
    TestBed.inject(CabinetProductActionService).handleProductAction(
      products[name],
      action as ProductActionType,
    );
  }

  // Product, action, and the address expected after `/cabinet/`. A card is named by its hashed
  // number in card pages, as in `main/card/AB/rename`, but by its account in transfers, as in
  // `tgtId=408`; a credit card is refilled by its hash, `tgtId=CD`.
  it.each<[Name, `${ProductActionType}`, string]>([
    ['account', 'select', 'main/account/408'],
    ['cardLoan', 'select', 'main/credit/cc1'],
    ['card', 'statement', 'mainpage/card/AB/history'],
    ['card', 'pay', 'payment?srcId=408'],
    ['card', 'transfer', 'transfer?srcId=408'],
    ['inner', 'transfer', 'transfer/create/my-account?srcId=423'],
    ['free', 'transfer', 'transfer?srcId=424'],
    ['loan', 'payment_schedule', 'mainpage/credit/cr1/payment-schedule'],
    ['loan', 'early_pay', 'mainpage/credit/cr1/early-repayment'],
    ['loan', 'restructuring', 'mainpage/credit/cr1/restructuring'],
    ['card', 'refill', 'transfer/create/my-account?tgtId=408'],
    ['inner', 'refill', 'transfer/create/my-account?tgtId=423'],
    ['creditCard', 'refill', 'transfer/internal/to-card?tgtId=CD&pan=*4417'],
    ['cardLoan', 'refill', 'transfer/internal/to-card?tgtId=CD&pan=*4417'],
    ['account', 'product_info', 'mainpage/account/408/info'],
    ['card', 'rename', 'main/card/AB/rename'],
    ['account', 'rename', 'main/account/408/setting'],
    ['card', 'limit_card', 'main/card/plastic-AB/setting/limits'],
    ['card', 'notification', 'mainpage/card/AB/setting/notifications'],
    ['card', 'settings', 'mainpage/card/AB/setting'],
    ['card', 'requisites', 'mainpage/card/AB/requisites'],
    ['card', 'cashback', 'mainpage/card/AB/cashback'],
    ['creditCard', 'free_periods', 'main/credit/CC1/free-periods'],
    ['cardLoan', 'free_periods', 'main/credit/cc1/free-periods'],
    ['inner', 'close_deposit', 'mainpage/deposit/423/close'],
    ['account', 'operationsInquiry', 'main/account/408/operationsInquiry'],
    ['account', 'references', 'other/statments'],
    ['loan', 'credit_additional_info', 'main/credit/cr1/additional-info'],
    ['loan', 'credit_documents', 'main/credit/cr1/documents'],
    ['creditCard', 'linked_contract', 'main/credit/CC1'],
    ['card', 'change_pin', 'main/card/AB/change-pin'],
    ['card', 'secret_info', 'main/card/AB/secret-info'],
    ['card', 'reissue', 'main/card/AB/reissue'],
  ])('%s, %s: opens %s', async (name, action, address) => {
    run(name, action);
    await until(() => expect(TestBed.inject(Router).url).toBe(`/cabinet/${address}`));
  });

  it.each<[Name, `${ProductActionType}`, string]>([
    ['loan', 'payLoan', 'Кредит можно погасить в отделении банка.'],
    ['loan', 'close_contr', 'В разработке'],
    ['emptyLoan', 'refill', 'Ваша кредитная карта закрыта'],
    ['card', 'block', 'block true'],
    ['card', 'unblock', 'block false'],
    ['card', 'close', 'close'],
    ['card', 'notificationModalOn', 'notices true'],
    ['card', 'notificationModalOff', 'notices false'],
  ])('%s, %s: %s', async (name, action, words) => {
    run(name, action);
    // The list must hold exactly one entry when the wait ends, so words said before the expected
    // ones fail the test, too.
    await until(() => expect(said).toEqual([expect.stringContaining(words)]));
  });

  it("leave alone what is no card, or has no group's pages", async () => {
    for (const action of ['block', 'close', 'notificationModalOn', 'limit_card'] as const)
      run('account', action);
    for (const action of ['select', 'settings', 'reissue'] as const) run('stray', action);
    // Looked at straight after the calls, while a navigation that one of them had started would
    // still be under way.
    expect(TestBed.inject(Router).currentNavigation()).toBeNull();
    // An action that does speak, run last. If its words are the only ones in the list, the actions
    // before it had said nothing by then.
    run('card', 'unblock');
    await until(() => expect(said).toEqual(['block false']));
  });

  it('fetch nobody back who has gone to another page meanwhile', async () => {
    // Never emits, so the transfer stays waiting for the deposits for as long as the test needs.
    const deposits = new Subject<DepositModel[]>();
    vi.spyOn(TestBed.inject(DepositService), 'getDeposits').mockReturnValue(deposits);
    run('inner', 'transfer');
    expect(deposits.observed).toBe(true);
    await TestBed.inject(Router).navigateByUrl('/cabinet/other');
    // Leaving for another page has ended the subscription, so deposits that arrive later can't
    // pull the client back to the transfer.
    expect(deposits.observed).toBe(false);
  });

  it.each(['copyReq', 'create_card', 'overdraft'] as const)('%s fails', (action) => {
    // The error is thrown by the call itself, not through a stream, which is why the call is
    // wrapped in a function.
    expect(() => run('card', action)).toThrow('Method not implemented.');
  });

  it("renew a refilled card's loan once at every change, and only in this session", () => {
    run('creditCard', 'refill');
    // The second refill must not add a second renewal: one change of the products would then
    // record `cc1` twice.
    run('creditCard', 'refill');
    TestBed.inject(ProductCache).reloadStorage();
    TestBed.inject(SessionEnds).end('session');
    // Comes after the session has ended, so it must renew nothing. The one `cc1` is from the
    // reload before that.
    TestBed.inject(ProductCache).reloadStorage();
    expect(renewed).toEqual(['cc1']);
  });
});
