/*
 * Checks how bank records become account models and which requisites rows each currency shows.
 */
import { AccountInfoViewModel } from './account-info-view-model';
import { AccountModel, AccountRecord } from './account-model';

it.each<[Partial<AccountRecord>, object]>([
  [{}, { Currency: '810', LinkedCardsId: null, Balance: null }],
  [
    { CURRENCY: '840', TYPE: 'Расчетный' },
    { Currency: '840', Type: 'checking', ProductTypeName: 'Расчетный счет' },
  ],
  [
    { TYPE: 'Кредитный', STATUS: 'Арестован' },
    { Type: 'Кредитный', Status: 'Арестован' },
  ],
  [{ STATUS: 'Первичный открытый' }, { Status: 'open:primary', ProductStatus: 'open' }],
  [
    { CARD: [{}], REQUSITS: null },
    { LinkedCardsId: null, Requisites: { CloseDate: null } },
  ],
  [{ CARD: { HASH_PAN: 'A' } }, { LinkedCardsId: ['A'] }],
])('an account of the record %j', (record, expected) => {
  // `toMatchObject` compares only the properties that a case lists.
  expect(new AccountModel({ ACCOUNTNO: '1', ...record })).toMatchObject(expected);
});

// Both currencies get the same record, so the difference comes from the choice of list alone:
// `CORRBANK` shows up only for 840.
it.each([
  [
    '810',
    [
      ['PersonalAccount', ['408'], true],
      ['CorNamber', ['301'], false],
      ['CloseDate', ['05.03.2024'], false],
    ],
  ],
  ['840', [['CorrBank', ['One', 'Two'], false]]],
])("an account's requisites in %s are those that the bank has", (CURRENCY, rows) => {
  // The empty `KPP` must produce no row, and the closing date must come out as 05.03.2024.
  const REQUSITS = {
    PERSONALACCOUNT: '408',
    CORRACC: '301',
    KPP: '',
    CLOSEDATE: '2024-03-05 00:00:00',
    CORRBANK: ['One', 'Two'],
  };
  const account = new AccountInfoViewModel(
    new AccountModel({ ACCOUNTNO: '1', CURRENCY, REQUSITS }),
  );
  // Row values are arrays even for a single text, hence `['408']`.
  expect(
    account.getRequisites(account).Items.map((row) => [row.title, row.value, row.canCopy]),
  ).toEqual(rows);
});
