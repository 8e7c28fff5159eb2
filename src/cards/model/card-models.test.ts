/*
 * Checks what becomes of a bank record once the card models are built on it: flags and wording of
 * the status, picture addresses, titles, dates, the rows to copy and the requisites. `shown` makes
 * the plain view model, and `withInfo` makes the one with details attached. The endpoints are set
 * before each test because the expected picture addresses are made from them.
 */
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { CardInfoModel } from './card-info-model';
import { CardInfoViewModel } from './card-info-view-model';
import { CardModel } from './card-model';
import { CardRecord } from './card-records';
import { CardSecretInfoModel } from './card-secret-info-model';
import { CardViewModel } from './card-view-model';

/**
 * `HASH_PAN` is the one field that a record must have, so a case names only the fields it is
 * about.
 */
const shown = (record: Partial<CardRecord>) =>
  new CardViewModel(new CardModel({ HASH_PAN: 'A', ...record }));

function withInfo(CURRENCY: string): CardInfoViewModel {
  // The expiry is 23:30 at -11:00, which is already 1 April in UTC. Only a model that keeps the
  // written day can end on 31 March.
  const record: CardRecord = {
    HASH_PAN: 'A',
    PAN: '2200 00** **** 4417',
    NAMEONCARD: 'PETR ILIN',
    EXPDATE: '2099-03-31T23:30:00-11:00',
    PCSTATE: { STATUS: '2' },
    ACCOUNT: [{ ACCOUNTNO: '408', REQUSITS: { CURRENCY, BIC: '044', KPP: '', SWIFT: 'LYVB' } }],
  };
  const card = new CardModel(record);
  card.AddCardInfoModel(new CardInfoModel(record, card));
  return new CardInfoViewModel(card);
}

beforeEach(() =>
  EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/', contentEndpoint: '/static/' }),
);

// State "7" and a missing state have no entry in the table and count as open. Filtering all four
// flags also proves that no second one is raised.
it.each([
  ['0', 'Неактивна', 'Blocked'],
  ['3', 'Украдена', 'Blocked'],
  ['4', 'Ограничена', 'Open'],
  ['6', 'Open Domestic', 'Open'],
  ['C', 'Заказана', 'Ordered'],
  ['7', 'Открыта', 'Open'],
  [undefined, 'Открыта', 'Open'],
])('a card in state %s reads "%s"', (STATUS, cause, flag) => {
  const card = shown({ PCSTATE: { STATUS } });
  expect(card.Cause).toBe(cause);
  expect((['Open', 'Blocked', 'Closed', 'Ordered'] as const).filter((name) => card[name])).toEqual([
    flag,
  ]);
});

// Only the listed fields are compared. An unknown type such as "other" drops out of the title
// together with its slash, and "plus" becomes "+" only where it is written in lower case.
it.each<[Partial<CardRecord>, Partial<CardViewModel>]>([
  [
    {},
    {
      ImageSrc: '/static/defaultImg/card-default.png',
      TypeTitle: '',
      ExpDateShort: '',
      Currency: '810',
    },
  ],
  [
    { IMAGE: { URL: 'a.png' } },
    { ImageSrc: 'https://bank.test/a.png', ImageSrcDefault: '/static/defaultImg/card-default.png' },
  ],
  [{ IMAGE_S: { URL: 'https://cdn.test/a.png' } }, { ImageSmallSrc: 'https://cdn.test/a.png' }],
  [{ TYPE: 'DEBIT', CARDTYPE: 'Virtual' }, { TypeTitle: 'Дебетовая / Виртуальная' }],
  [{ TYPE: 'other', CARDTYPE: 'plastic' }, { TypeTitle: 'Пластиковая' }],
  [{ CONTRACT: 'A1plus2' }, { Contract: 'a1+2', ContractDigits: 'a1plus2' }],
  [{ CONTRACT: 'A1PLUS2' }, { Contract: 'a1plus2' }],
  [{ REISSUE_READY: '2024-03-05 10:00:00' }, { ReissueReady: '05.03.2024' }],
])('a card of the record %j', (record, expected) => {
  expect(shown(record)).toMatchObject(expected);
});

it('a card with its details ends on the day that the bank wrote, and finds its account', () => {
  const card = withInfo('810');
  expect(card).toMatchObject({
    EndDate: '31 марта 2099',
    ExpDateString: '31.03.2099',
    FormattedNumber: '*4417',
    PrimaryAccountNumber: '408',
  });
  // State "2" is a lost card, which counts as blocked but not as closed.
  expect([card.toggleBlock.getValue(), card.toggleClose.getValue()]).toEqual([true, false]);
});

it('a card that bears no name still has its number to copy', () => {
  // There is no expiry date either, so two of the three rows are empty and get filtered out.
  const record: CardRecord = { HASH_PAN: 'A', PAN: '2200 00** **** 0932', NAMEONCARD: null };
  const card = new CardModel(record);
  card.AddCardInfoModel(new CardInfoModel(record, card));
  const { items } = new CardSecretInfoModel(new CardInfoViewModel(card));
  expect(items.map(({ title }) => title)).toEqual(['CardNumber']);
});

// Rows without a value are left out: the KPP is an empty string, and the record names no bank at
// all. Any currency other than 810 takes the foreign rows, of which only SWIFT is filled here.
it.each([
  ['810', ['Получатель: PETR ILIN', 'БИК: 044', 'Расчетный счет: 408']],
  ['643', ['SWIFT: LYVB']],
])("a card's requisites in %s are those that the bank has", (currency, rows) => {
  const card = withInfo(currency);
  expect(
    card
      .getRequisites(card)
      .getItems()
      .map(({ text, value }) => `${text}: ${value}`),
  ).toEqual(rows);
});
