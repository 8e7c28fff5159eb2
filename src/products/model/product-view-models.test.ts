/*
 * Checks product models, view models and forms by what they show: the joined list, the newest
 * operation, an account's cards and picture, group totals, a new name and a repeated PIN. The
 * account helper serves the account cases, and the other tests build what they need themselves.
 * Two tests read their results through computed() before and after a change, which also proves
 * that the change reaches a value that has already been read.
 */
import { computed } from '@angular/core';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { LinkedCardsViewModel } from '@bank/accounts-deposits/model/linked-cards-view-model';
import { CardModel } from '@bank/cards/model/card-model';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { PinChangeFormModel } from './pin-change-form-model';
import { ProductAliasFormModel } from './product-alias-form-model';
import { ProductGroupSummary } from './product-group-summary';
import { ProductListModel } from './product-list-model';
import { ProductViewModel } from './product-view-model';

/**
 * The cases below switch off a single permission by spreading this and overriding one key.
 */
const everything = { INCOMING: 1, OUTGOING: 1, PAYMENT: 1, INTRABANK: 1 };

/**
 * The same card rows go into the account and, as models, into linkCards, so every card that the
 * account lists has its model.
 */
function account(cards: number, TRANSACTONTYPE: object = everything, CURRENCY?: string) {
  // Ids start at 1: three cards are '1', '2' and '3', which the tile cases join into '123'.
  const CARD = Array.from({ length: cards }, (_, at) => ({ HASH_PAN: String(at + 1) }));
  const model = new AccountModel({ ACCOUNTNO: '1', CURRENCY, CARD, TRANSACTONTYPE });
  model.linkCards(CardModel.prepareData(CARD));
  return new AccountViewModel(model);
}

it('a list of products takes lone rows, and keeps loans apart', () => {
  // Three shapes at once: an array, lone rows, and a string that holds no rows and must give no
  // deposits.
  const list = new ProductListModel({
    accounts: [{ ACCOUNTNO: 'account' }],
    cards: { HASH_PAN: 'card' },
    credits: { ID: 'loan' },
    deposits: 'none' as never,
  });
  expect(list.AllProducts.map(({ Id }) => Id)).toEqual(['card', 'account']);
  expect(list.Credits).toHaveLength(1);
});

it('a product shows its newest operation', () => {
  // The balance of 0 is deliberate: the view model is expected to show null for it.
  const product = new ProductViewModel(new ProductModel({ balance: 0 }));
  product.initLastOperation([
    { Title: 'Старая', ExecutionDateTime: '2024-03-01 10:00:00' },
    {
      MCCTitle: 'Кафе',
      OperCode: 31,
      ExecutionDateTime: '2024-03-05 09:05:00',
      SourceTokenType: 'card',
      CardPANMasked: '2200 **** 4417',
    },
  ]);
  // An empty answer must not wipe out the operation found before.
  product.initLastOperation([]);
  // The newest operation has neither amount nor currency, so 0 and '810' are what the model fills
  // in. '*4417' is the end of the masked number.
  expect(product).toMatchObject({
    Title: 'Без названия',
    Balance: null,
    LastOperation: {
      Description: 'Кафе',
      Amount: 0,
      Currency: '810',
      Date: '09:05, 05 Марта 2024',
      ImageType: 'buy',
      OperationSource: '*4417',
    },
  });
});

describe('an account', () => {
  // The word follows the Russian plural: 0 and 12 take 'карт', 21 takes 'карта'. A missing
  // currency and 643 both get the rouble picture.
  it.each([
    [0, undefined, '0 карт', 'account-rub.svg'],
    [12, '643', '12 карт', 'account-rub.svg'],
    [21, '978', '21 карта', 'account-euro.svg'],
  ])('with %i cards in %s', (cards, currency, count, picture) => {
    const shown = account(cards, everything, currency);
    expect(shown.CountLinkedCardsString).toBe(count);
    expect(shown.ImageSrc).toContain(picture);
  });

  // Of seven cards three are viewed, and the counter says 7 - 3 = 4, while the rest draws just two
  // of those four. With no cards, the permissions decide between the offer of a new card and the
  // note that there are none.
  it.each([
    [0, everything, { viewed: '', rest: '', more: 0, offer: true, none: false }],
    [0, {}, { viewed: '', rest: '', more: 0, offer: false, none: true }],
    [3, everything, { viewed: '123', rest: '', more: 0, offer: true, none: false }],
    [
      1,
      { ...everything, PAYMENT: 0 },
      { viewed: '1', rest: '', more: 0, offer: false, none: false },
    ],
    [7, everything, { viewed: '123', rest: '45', more: 4, offer: false, none: false }],
  ])('draws %i cards on its tile, allowing %j', (cards, allowed, expected) => {
    const tile = new LinkedCardsViewModel(account(cards, allowed));
    const drawn = computed(() => ({
      viewed: tile.viewedCards.map(({ Id }) => Id).join(''),
      rest: tile.restCard.map(({ Id }) => Id).join(''),
      more: tile.countRestCards,
      offer: tile.showCreateNewCard,
      none: tile.noAvailableCards,
    }));
    // The tile is first read with a limit of 2 and then put back to the default: a tile that
    // missed the second change would still draw two cards.
    tile.setMaxCountViewedCards(2);
    drawn();
    tile.setMaxCountViewedCards();
    expect(drawn()).toEqual(expected);
  });
});

it('a group adds up in kopecks, roubles first, and leaves unknown balances out', () => {
  // Kept in a variable so that its balance can arrive after the group has been built.
  const late: { Currency: string; Balance?: number } = { Currency: '810' };
  const group = new ProductGroupSummary(
    [
      { Currency: '978', Balance: 0.1 },
      late,
      { Currency: '978', Balance: '0.2' },
      { Currency: '810', Balance: null },
    ],
    ProductGroup.account,
  );
  const totals = computed(() =>
    group.Balances.map(({ Amount, Currency }) => `${Amount} ${Currency}`),
  );
  // Plain addition would give 0.30000000000000004 for the euros, one of which is a string. Roubles
  // are listed with 0 although neither balance is known yet.
  expect(totals()).toEqual(['0 810', '0.3 978']);
  late.Balance = -5.05;
  group.recalculate();
  expect(totals()).toEqual(['-5.05 810', '0.3 978']);
  expect(group).toMatchObject({ ItemsCount: '4 счета на ', Show: true });
});

// Refused are the old name, even with a space after it, two letters, 31 letters, a leading hyphen
// and a dot inside.
it.each([
  ['Моя карта 1', true],
  ['«Ёлки+палки»', true],
  ['Старое имя', false],
  ['-карта', false],
  // Picked from the words that a phone suggests.
  ['Моя карта ', true],
  ['Старое имя ', false],
  ['ка', false],
  ['ка.рта', false],
  ['', false],
  ['я'.repeat(31), false],
])('a product can be renamed to "%s": %s', (name, can) => {
  const form = new ProductAliasFormModel('card');
  form.fromModel('Старое имя');
  expect(form.CanSubmit).toBe(false);
  form.getControl('Alias').Control.setValue(name);
  expect([form.CanSubmit, form.toModel()]).toEqual([can, name.trimEnd()]);
});

it('says that a repeated PIN differs as soon as it is full', () => {
  const form = new PinChangeFormModel();
  const repeated = form.getControl<TextControlModel>('RepeatNewPin');
  form.setFormValue('NewPin', '7305');
  // Three digits are still too few to judge, four wrong ones bring the message, and the right four
  // take it away.
  const says = ['730', '7350', '7305'].map((pin) => {
    repeated?.Control.setValue(pin);
    return repeated?.showErrorMessage;
  });
  expect(says).toEqual([false, true, false]);
});
