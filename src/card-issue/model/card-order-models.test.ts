/*
 * Checks the models behind a card order without any request: which accounts are offered, which
 * steps an order has, and what the client is told of the card, its fees and the final summary.
 * Nearly all cases vary one plastic product by spreading changes over it, so a change to that
 * product reaches most of the expectations. Replies are written as plain arrays in place of the
 * bank's rows.
 */
import {
  accountsForCard,
  accountTile,
  CardAccountKindRecord,
  CardAccountRecord,
  newAccount,
} from './card-accounts';
import { CardCreateConfirmModel, designFee } from './card-create-confirm-model';
import { CardCreateFormModel } from './card-create-form-model';
import { CardCreateInfoModel } from './card-create-info-model';
import { stepsOf } from './card-create-step';
import { CardOrderProduct } from './card-order-product';
import { CardProductDetailModel } from './card-product-detail-model';

const plastic: CardOrderProduct = {
  CARD_PRODUCT_CODE: '1',
  CARD_TYPE: 'plastic',
  CURRENCY: '810',
  DESIGNS: [{ ID: 1 }],
};
/**
 * Keeps the design of the plastic card on purpose of the type alone: the missing design step below
 * then follows from `CARD_TYPE`, not from an empty list.
 */
const virtual = { ...plastic, CARD_TYPE: 'virtual' };

describe('the accounts for a new card', () => {
  // `more` is spread last, so even an explicit `REMAIN: undefined` replaces the default balance.
  const account = (ACCOUNT_NO: string, more: Partial<CardAccountRecord> = {}) => ({
    ACCOUNT_NO,
    CURRENCY: '810',
    ACCOUNT_TYPE: 'A',
    REMAIN: '5,00',
    ...more,
  });
  // Fits the product's currency and can be opened, so a case that gets no new account owes it to
  // the agreement, to the number of accounts or to their type.
  const kind: CardAccountKindRecord = { CURRENCY: '810', ACCOUNT_TYPE: 'A', IS_NEW_ACC: 'true' };
  const dollars = { CURRENCY: '840' };

  // The last column holds account numbers, where '' is the new account. Two plastic accounts are
  // fewer than three, so a new one follows; with three it does not. For a virtual card the number
  // is not asked: an account of type "A" already covers the kind, while one of type "B" leaves it
  // missing.
  it.each<[string, CardOrderProduct, object[], object[], boolean, unknown[]]>([
    ['two and a new one', plastic, [account('1'), account('2')], [kind], true, ['1', '2', '']],
    [
      'enough of their own',
      plastic,
      ['1', '2', '3'].map((n) => account(n)),
      [kind],
      true,
      ['1', '2', '3'],
    ],
    ['no agreement', plastic, [account('1')], [kind], false, ['1']],
    ['only a new one', plastic, [account('1', dollars)], [kind], true, ['']],
    [
      'one in an unknown currency',
      plastic,
      [account('1', { CURRENCY: null as never }), account('2')],
      [kind],
      false,
      ['2'],
    ],
    ['none to open', plastic, [], [{ ...kind, IS_NEW_ACC: 'false' }], true, []],
    ['no kind for the card', plastic, [account('1')], [{ ...kind, ...dollars }], true, []],
    ['the kind is there', virtual, [account('1')], [kind], true, ['1']],
    [
      'the kind is missing',
      virtual,
      [account('1', { ACCOUNT_TYPE: 'B' })],
      [kind],
      true,
      ['1', ''],
    ],
  ])('with %s', (_, product, CLIENT_ACCOUNTS, CARD_ACCOUNTS, ISDKBOCONNECTED, expected) => {
    // The cast lets a row leave the declared types, as the account whose currency is null does.
    const reply = { CLIENT_ACCOUNTS, CARD_ACCOUNTS, ISDKBOCONNECTED } as never;
    expect(accountsForCard(reply, product).map(({ ACCOUNT_NO }) => ACCOUNT_NO)).toEqual(expected);
  });

  it('of one name also show the end of their number', () => {
    const NAME = 'Текущий счёт';
    const CLIENT_ACCOUNTS = [account('4417', { NAME }), account('4425', { NAME })];
    // Without `ISDKBOCONNECTED` no new account is added, so only the client's two are compared.
    const accounts = accountsForCard({ CLIENT_ACCOUNTS, CARD_ACCOUNTS: [kind] }, plastic);
    expect(accounts.map((one) => one.NAME)).toEqual([`${NAME} *4417`, `${NAME} *4425`]);
  });

  it('are one tile each, with the sign of the first currency that the card can have', () => {
    const accounts = accountsForCard(
      {
        CLIENT_ACCOUNTS: [
          account('1', { CURRENCY: '978,840,810' }),
          account('2', { CURRENCY: '643' }),
          account('3', { REMAIN: undefined }),
        ],
        CARD_ACCOUNTS: [kind],
      },
      { ...plastic, CURRENCY: '643,810,840' },
    );
    // The account's own order of codes decides: in "978,840,810" the card cannot have 978, so 840
    // gives "$", although the product names 810 first. The second account matches by 643, which
    // has no sign, and the third has no balance; neither shows a sum.
    expect(accounts.map(accountTile).map(({ Description }) => Description)).toEqual([
      '5,00 $',
      '',
      '',
    ]);
    // The tile is recognised by identity, so this has to be the exported object itself; a copy
    // would get an ordinary tile.
    expect(accountTile(newAccount).Label).toBe('Открыть новый счет и привязать к нему карту');
  });
});

// The school card here is plastic and has a design, yet stops after the first step, because that
// check comes before the others.
it.each<[string, CardOrderProduct, string]>([
  ['a plastic card', plastic, 'info design account branch confirmation'],
  ['one without designs', { ...plastic, DESIGNS: [] }, 'info account branch confirmation'],
  ['a virtual card', virtual, 'info account confirmation'],
  ['a school card', { ...plastic, IS_SCHOOL_CARD: 'true' }, 'info'],
])('%s is ordered in its own steps', (_, product, steps) => {
  expect(
    stepsOf(product)
      .map(({ url }) => url)
      .join(' '),
  ).toBe(steps);
});

describe('what is told of a card', () => {
  const fees = { FEE_ISSUE: '500', FEE_SERVICE: '0', ISSUE_TARIF: 'один раз' };

  it('has only the terms that the bank names, and no "undefined" behind a fee', () => {
    const terms = (product: Partial<CardOrderProduct>) =>
      new CardCreateInfoModel({ ...plastic, ...product }).items.map(({ value }) => value);
    // The service fee "0" stays as a term, while the advantages, which are absent here, leave no
    // gap in the list.
    expect(terms({ ...fees, CASHBACK: '1%' })).toEqual(['500 ₽ один раз', '1%', 'Бесплатно']);
    expect(terms({ FEE_ISSUE: '500', FEE_SERVICE: '' })).toEqual(['500 ₽']);
  });

  it.each([
    ['1 500', '1 500 ₽'],
    ['0,00', 'Бесплатно'],
    ['', 'Бесплатно'],
  ])('has the price of a design with the fee "%s": %s', (FEE, price) => {
    // The fee is compared as an amount but shown as it was written, so "0,00" is free and "1 500"
    // keeps its blank.
    expect(designFee(plastic, { FEE })).toBe(price);
  });

  it('lists daily limits before monthly ones, and opens no address that is not a site', () => {
    const { limits, loyality, cardTariffUrl } = new CardProductDetailModel({
      ...plastic,
      LIMITS: [
        { PERIOD: 'MONTH', TITLE: 'b', VALUE: 1_000_000 },
        { PERIOD: 'YEAR', TITLE: 'c', VALUE: 1 },
        { PERIOD: 'DAY', TITLE: 'a', VALUE: '1500.5' },
      ],
      GRANT_PROG: 'Бонусы',
      LOAL_PROG: 'javascript:alert(1)',
      TARIF_URL: 'https://bank.example/tariff.pdf',
    });
    // The input is in another order on purpose: the daily limit has to move ahead of the monthly
    // one, and the yearly one has to disappear.
    expect(limits).toEqual([
      { name: 'a', value: '1 500.5' },
      { name: 'b', value: '1 000 000' },
    ]);
    // The programme keeps its name when its address is refused; only `url` becomes undefined.
    expect([loyality, cardTariffUrl]).toEqual([
      { name: 'Программа лояльности', value: 'Бонусы', url: undefined },
      'https://bank.example/tariff.pdf',
    ]);
  });

  it.each<[string, Partial<CardOrderProduct>, string, object]>([
    ['810', { CARD_TYPE: 'plastic' }, 'Рубли', { 'Стоимость дизайна карты': '150 ₽' }],
    ['643', { CARD_TYPE: 'virtual' }, '', { 'Тип карты': 'Виртуальная' }],
  ])('is summed up for an account in %s', (CURRENCY, product, currency, more) => {
    const { items } = new CardCreateConfirmModel(
      { ...plastic, ...product },
      { account: { ACCOUNT_NO: '1', CURRENCY, NAME: 'Счёт' }, designCard: { FEE: 150 } },
    );
    const rows = Object.fromEntries(items.map(({ name, value }) => [name, value]));
    // No name is known for 643, but the account does have a currency, so the row is there with an
    // empty value.
    expect(rows).toMatchObject({ Валюта: currency, Счет: 'Счёт', ...more });
    // Both cases pass a design with a fee, so the row's absence for the virtual card comes from
    // its type.
    expect('Стоимость дизайна карты' in rows).toBe(product.CARD_TYPE === 'plastic');
  });
});

it('an order in one form knows its currencies by their codes', () => {
  const form = new CardCreateFormModel();
  const currencies = form.getControl('Currency').Items as { Model: { name: string } }[];
  expect(currencies.map(({ Model }) => Model.name)).toEqual(['810', '840', '978']);
  // Nothing has been chosen yet in the required controls.
  expect(form.Valid).toBe(false);
});
