import { TestBed } from '@angular/core/testing';
import { firstValueFrom as first, forkJoin } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { AccountInfoViewModel } from '@bank/accounts-deposits/model/account-info-view-model';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { DepositPayout } from '@bank/accounts-deposits/model/deposit-payout-account-model';
import { DepositViewModel } from '@bank/accounts-deposits/model/deposit-view-model';
import { CardService } from '@bank/cards/card.service';
import { addAmounts, toKopecks } from '@bank/core/money/kopecks';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { CreditService } from '@bank/loans/credit.service';
import { CreditViewModel } from '@bank/loans/model/credit-view-model';
import { CabinetProductOptions } from './cabinet-product-options';
import { balanceOf } from './model/balance-info';
import { ProductGroupSummary } from './model/product-group-summary';
import { ProductService } from './product.service';
import { ProductCache } from './product-cache';

/** Sums are in kopecks. */
interface Line {
  available: number;
  balance: number;
  /**
   * Not part of `balance`: the ledger balance of an account is expected to be `balance + held`.
   */
  held: number;
}
/**
 * The order of each list counts, since the tests compare it with the services' lists place by
 * place.
 */
interface Books {
  accounts: (Line & { number: string; currency: string; title: string })[];
  /**
   * `hash` is what the services give as the card's `Id`; `loan` is set just for a card that spends
   * borrowed money.
   */
  cards: (Line & { hash: string; account: string; loan?: string })[];
  deposits: (Line & { account: string; shortNumber: string })[];
  /**
   * `owed` is checked against the loan's `Summary`, `principal` against its `CurrentDebt`.
   */
  loans: { id: string; no: string; kind: string; sum: number; principal: number; owed: number }[];
}

/**
 * An absent amount goes in as NaN, not 0, so that a balance that never came isn't taken for an
 * empty one. With its single parameter it can be handed straight to `map`, which would otherwise
 * pass the index on as well.
 */
const kopecks = (amount?: number | null) => toKopecks(amount ?? NaN);

describe('products, against the books of the bank', { timeout: 30_000 }, () => {
  const bank = new StandInBank();
  const books = (login = 'demo') => bank.look<Books>(`books/${login}`);
  // In whole currency units, not kopecks. `cache` is read when this is called, so it has to wait
  // for `beforeEach`.
  const available = async (account = '', currency = '810') =>
    balanceOf(await first(cache.getBalanceInfo(account, currency))).AvailableBalance;
  let cache: ProductCache;
  let accounts: AccountService;
  let cards: CardService;
  let deposits: DepositService;
  let credits: CreditService;

  // The services are injected after the sign-in, so nothing that they do on creation comes before
  // it.
  beforeEach(async () => {
    await bank.signIn('demo');
    cache = TestBed.inject(ProductCache);
    accounts = TestBed.inject(AccountService);
    cards = TestBed.inject(CardService);
    deposits = TestBed.inject(DepositService);
    credits = TestBed.inject(CreditService);
  });

  it('shows every account with its cards, its balance and the totals to the kopeck', async () => {
    const kept = await books();
    const shown = AccountViewModel.prepareData(await first(accounts.getAccounts()));
    // Has to run before the summary below, which adds up these very balances.
    for (const account of shown) account.Balance = await available(account.Id, account.Currency);

    expect(shown).toHaveLength(3);
    expect(
      shown.map((one) => [
        one.Id,
        one.Title,
        kopecks(one.Balance),
        one.LinkedCards?.map(({ Id }) => Id) ?? [],
      ]),
    ).toEqual(
      kept.accounts.map((one) => [
        one.number,
        one.title,
        one.available,
        kept.cards.filter((card) => card.account === one.number).map(({ hash }) => hash),
      ]),
    );
    // Kept in kopecks until the end: 150 000 and 50 come to 150 050, which is shown as 1500.5.
    const total = (code: string) =>
      kept.accounts.reduce((sum, one) => sum + (one.currency === code ? one.available : 0), 0);
    expect(new ProductGroupSummary(shown).Balances).toEqual([
      { Currency: '810', Amount: total('810') / 100 },
      { Currency: '840', Amount: total('840') / 100 },
    ]);
  });

  it('tells pickers the kind of each product, and what can be spent beside what is reserved', async () => {
    const options = TestBed.inject(CabinetProductOptions);
    const [account] = (await books()).accounts;
    const list = await first(TestBed.inject(ProductService).getList());
    const [credit] = await first(credits.getCredits());
    // The empty object stands for something that is no product: its kind is null, not an error.
    expect(
      [list.Accounts[0], list.Cards[0], list.Deposits[0], credit, {}].map((one) =>
        options.kindOf(one),
      ),
    ).toEqual(['account', 'card', 'deposit', 'loan', null]);

    const { Balance, LedgerBalance } = await first(options.getBalanceInfo(account.number, '810'));
    const { Restrictions } = await first(cache.getRestrictions(list.Accounts[0]));
    // With a balance of 90 000 and 10 000 held, the ledger balance has to be 100 000.
    expect([Balance, LedgerBalance].map(kopecks)).toEqual([
      account.available,
      account.balance + account.held,
    ]);
    expect(kopecks(addAmounts(...Restrictions.map(({ Value }) => Value ?? NaN)))).toBe(
      account.held,
    );
    // An account that isn't the client's gives neither an error nor a zero, just the currency that
    // was asked for.
    expect(await first(options.getBalanceInfo('1', '810'))).toEqual({ Currency: '810' });
  });

  it("names the client's accounts and deposits by their numbers, and nobody else's", async () => {
    const options = TestBed.inject(CabinetProductOptions);
    // These are lists from the books; within this test they hide the services of the same names.
    const { accounts, deposits } = await books();
    const [{ ContractNo }] = (await first(TestBed.inject(ProductService).getList())).Deposits;
    const [{ account, shortNumber }] = deposits;
    // Ends in the same six digits as the client's second account: a search by the ending alone
    // would give a stranger's account the client's title.
    const namesake = `40817810600000${accounts[1].number.slice(-6)}`;
    const numbers = [accounts[1].number, account, shortNumber, namesake];
    expect(await Promise.all(numbers.map((number) => first(options.nameOf(number))))).toEqual([
      accounts[1].title,
      ContractNo,
      ContractNo,
      undefined,
    ]);
  });

  it('shows what each card can spend, and what is owed on each loan', async () => {
    const kept = await books();
    const own = await first(cards.getCards());
    // A card's money is looked up by the number of its account, not by the card's own `Id`.
    const spendable = own.map((card) => available(card.PrimaryAccountNumber, card.Currency));
    expect((await Promise.all(spendable)).map(kopecks)).toEqual(
      kept.cards.map((card) => card.available),
    );

    const loans = CreditViewModel.prepareData(await first(credits.getCredits()));
    const details = await first(forkJoin(loans.map(({ Id }) => credits.getCreditInfo(Id))));
    const owed = kept.loans.map((loan) => [loan.owed, loan.principal]);
    expect(loans).toHaveLength(3);
    // The list and the separately read details have to agree on both sums, so that a loan doesn't
    // change its debt when it is opened.
    for (const shown of [loans, details]) {
      expect(shown.map((one) => [one?.Summary?.VALUE, one?.CurrentDebt].map(kopecks))).toEqual(
        owed,
      );
    }

    const card = kept.cards.find(({ loan }) => loan);
    const loan = loans.find(({ IsCard }) => IsCard);
    // Exactly one card, tied to the loan in both directions: the loan lists the card, and the
    // card's `Contract` is the loan's `Id`.
    expect(loan?.LinkedCards?.map(({ Id, Contract }) => [Id, Contract])).toEqual([
      [card?.hash, loan?.Id],
    ]);
    expect(kopecks(loan?.AvailableBalance)).toBe(card?.available);
    expect((await first(credits.doGetCredits()))?.CONTRACTS).toHaveLength(3);
  });

  it('marks every payment of a loan that has been made, however long ago', async () => {
    const kept = (await books()).loans[1];
    const { Schedule = [], Account } = await first(credits.getCreditWithDetail(kept.no));
    const made = Schedule.filter(({ Type }) => Type === 'fact');
    const repaid = addAmounts(...made.map(({ DecrSum }) => DecrSum?.VALUE ?? NaN));
    // What the payments took off the debt: of 100 000 borrowed with 60 000 still outstanding, 40
    // 000 must have been repaid.
    expect(kopecks(repaid)).toBe(kept.sum - kept.principal);
    // With five payments made, the next one stands at index 5, right behind them. A schedule
    // without a next payment gives -1 and fails.
    expect(Schedule.findIndex(({ Type }) => Type === 'next')).toBe(made.length);
    expect(Account?.Status).toBe('open:primary');
  });

  it('shows each deposit with its sum, which its operations come to', async () => {
    const kept = (await books()).deposits;
    const shown = DepositViewModel.prepareData(await first(deposits.getDepositFullInfo()));
    expect(shown).toHaveLength(2);
    expect(shown.map((one) => [one.Id, one.AccountNo, kopecks(one.LegerBalance)])).toEqual(
      kept.map((one) => [one.account, one.shortNumber, one.balance]),
    );
    const { Operation = [] } =
      (await first(deposits.getDepositWithOperation(kept[0].shortNumber))) ?? {};
    expect(kopecks(addAmounts(...Operation.map(({ Amount }) => Amount)))).toBe(kept[0].balance);

    // Asked a second time for the same deposit, so that the count below shows whether the first
    // answer was kept.
    await first(deposits.getDepositWithOperation(kept[0].shortNumber));
    expect(await bank.received('CB_GETDEPOSITOPERATIONHIST')).toBe(1);
  });

  it('follows the money when a deposit is opened and another is closed', async () => {
    const [{ number }] = (await books()).accounts;
    // Reads without `force`: after an order the service itself has to know that its lists are out
    // of date. The account is checked too, as the money comes from there or goes there.
    const expectAsInTheBooks = async () => {
      const kept = await books();
      const shown = await first(deposits.getDepositFullInfo());
      expect(shown.map((one) => kopecks(one.LegerBalance))).toEqual(
        kept.deposits.map((one) => one.balance),
      );
      expect(kopecks(await available(number))).toBe(kept.accounts[0].available);
      return shown;
    };
    const [oldest] = await expectAsInTheBooks();

    // Read before the closing, while there is still a deposit to ask about.
    const payout = (await first(accounts.getAccListForDeposit(oldest.Number))) as DepositPayout;
    const before = await available(number);
    await first(deposits.closeDeposit(number, oldest.AccountNo));
    expect(await expectAsInTheBooks()).toHaveLength(1);
    // In currency units here: 1000 before, 50 000 of deposit and 120.5 of interest make 51 120.5.
    // `addAmounts` does the sum because `toBe` forgives no rounding error.
    expect(await available(number)).toBe(
      addAmounts(before ?? NaN, payout.DepositSum.Value ?? NaN, payout.PrcSum.Value ?? NaN),
    );

    await first(deposits.createDeposit('NADEZHNY', 50_000.1, number, '1'));
    const [, opened] = await expectAsInTheBooks();
    expect(opened).toMatchObject({ LegerBalance: 50_000.1, NewMoneys: { NEWMONEYPERSENT: 15 } });
    expect(deposits.getDepositCreated()?.Value?.ACCOUNTNO).toBe(opened.Number);

    // The bank carries out the order, but its reply is lost. The client must hear that the outcome
    // is unknown, not that the order failed.
    await bank.next({ match: 'CB_CREATEDEPOSIT', answer: 'lose-reply' });
    await expect(
      first(deposits.createDeposit('NAKOPI', 10_000, number, '1')),
    ).rejects.toMatchObject({
      OutcomeUnknown: true,
    });
    // Two at first, one closed, one opened, and one opened without a reply: 2 - 1 + 1 + 1 = 3.
    expect(await expectAsInTheBooks()).toHaveLength(3);
  });

  it('answers questions about different products that are asked side by side', async () => {
    const numbers = (await books()).accounts.map(({ number }) => number);
    // `forkJoin` keeps the order of the questions, whichever answer comes first, so swapped
    // replies would show up as numbers out of place.
    const requisites = await first(
      forkJoin(numbers.map((one) => accounts.getAccountRequisites(one))),
    );
    expect(requisites.map(({ PersonalAccount }) => PersonalAccount)).toEqual(numbers);

    const offered = (await first(deposits.getDepositProducts())) ?? [];
    // Without any offers `forkJoin` would complete empty and `first` would reject, so the test
    // can't pass on an empty list.
    const conditions = await first(
      forkJoin(offered.map((one) => deposits.getDeposit(one.ContractType ?? ''))),
    );
    expect(conditions.map((one) => one.DEPOSITNAME)).toEqual(offered.map((one) => one.Name));
  });

  it('shows an account under its new name, with a new card and its details', async () => {
    const [, { Id }] = await first(accounts.getAccounts());
    // Quotes, a backslash and Cyrillic letters have to survive the way to the bank and back.
    await first(accounts.setProductTitle(Id, 'На "море" \\ горы'));
    expect((await first(accounts.getAccounts()))[1].Title).toBe('На "море" \\ горы');

    // Months count from 0, so this is 31 January 2099, shown as 01/99.
    await first(accounts.createVirtualCard('Для подписок', new Date(2099, 0, 31), 1000, Id));
    const [, account] = await first(accounts.getAccounts());
    expect(new AccountInfoViewModel(account).LinkedCards).toMatchObject([
      { Title: 'Для подписок', ExpDateShort: '01/99' },
    ]);
    expect(new AccountInfoViewModel(await first(accounts.getAccountWithInfo(Id)))).toMatchObject({
      TypeTitle: 'Расчётный счёт',
      statusTitle: 'Открыт',
    });
    // Unlike the question about a balance, this one rejects for an unknown account, with the text
    // of the error.
    await expect(first(accounts.getAccountWithInfo('1'))).rejects.toMatchObject({
      ErrorText: 'Счет не найден',
    });
  });

  it('finds the account that was opened though the answer was lost', async () => {
    await bank.signIn('novice');
    // Reading the empty list first matters: the last step must not be answered with it once the
    // account exists.
    expect(await first(accounts.getAccounts())).toEqual([]);
    await bank.next({ match: 'CB_GETCHECKINACCOUNTS', answer: 'lose-reply' });
    await expect(first(accounts.createAccount())).rejects.toMatchObject({ OutcomeUnknown: true });
    expect((await first(accounts.getAccounts())).map(({ Id }) => Id)).toEqual([
      (await books('novice')).accounts[0].number,
    ]);
  });

  it('asks once for each list, and shows the next client nothing of the former one', async () => {
    const products = TestBed.inject(ProductService);
    // Three readers at once, two of them with `force`; they have to share one request for each
    // list.
    await first(
      forkJoin([
        products.refreshProducts(),
        products.getList(),
        products.getListForOperation(true),
      ]),
    );
    // Nothing has been ordered in between, so even this refresh has to build its models from the
    // replies already stored.
    await first(products.refreshProducts());
    const lists = [
      'CB_GETCHECKINGACCOUNT',
      'CB_GETCLIENTCARDLIST_V2',
      'CB_GETDEPOSIT_BASE',
      'CB_GETCREDITINFO_BASE',
    ];
    expect(await Promise.all(lists.map((name) => bank.received(name)))).toEqual([1, 1, 1, 1]);

    await bank.signIn('second');
    // Checked before the new client's lists are read, as those may fill the storage again.
    expect(Object.keys(sessionStorage).filter((key) => !key.includes('ID_STORAGE'))).toEqual([]);
    const kept = await books('second');
    // Asked of the same service instance as before, so lists left over in memory would show up
    // too.
    const { AllProducts } = await first(products.getListForOperation());
    expect(AllProducts.map(({ Id }) => Id)).toEqual([kept.cards[0].hash, kept.accounts[0].number]);
    expect(await first(credits.getCredits())).toEqual([]);
    expect(await first(credits.getCreditCaseList())).toEqual([]);
    expect(await first(credits.getConcludeContractList())).toEqual([]);
  });

  it('gives a form the accounts at hand, and then the deposits that are slow to come', async () => {
    const products = TestBed.inject(ProductService);
    await bank.next({ match: 'CB_GETDEPOSIT_BASE', answer: 'held' });
    const { Accounts, Deposits, missing } = await first(products.getListForOperation());
    // The deposits are held back, so this list comes from the timer, after about a second.
    // `isComing` tells that `retry$` continues the reading under way.
    expect([Accounts.length > 0, Deposits, missing?.isComing]).toEqual([true, [], true]);
    // Must precede the wait for `retry$`, which can't emit while the bank holds the reply.
    await bank.tell('release');
    const whole = await first(missing!.retry$);
    expect(whole.Deposits).not.toEqual([]);
    // The very accounts: one that is chosen by then is still among the options, with its balance.
    expect(whole.Accounts.every((account, index) => account === Accounts[index])).toBe(true);
  });

  it("reads the bank's published files", async () => {
    expect((await first(cards.getCardTypes()))?.[0].img).toMatch(
      /^url\(http.*\/api\/resources\/Cards\//,
    );
    expect(await first(cards.getCardReleaseTime())).toHaveLength(3);
    expect(await first(cards.getCardDictionary())).toBeTruthy();
    // `toMatchObject` is strict about an array's length: exactly two offers, both to be shown.
    expect(await first(credits.getCreditOffers())).toMatchObject([{ Show: true }, { Show: true }]);
    expect(await first(accounts.getLimitC2B())).toEqual({ MinAmount: 1, MaxAmount: 1_000_000 });
  });
});
