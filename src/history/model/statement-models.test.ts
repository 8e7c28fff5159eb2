/*
 * Checks the statement models by the texts and buttons that the user gets from them. Platform
 * operations go through `itemOf`, which builds the operation and wraps it in an item whose details
 * are read at once. Rows of the bank's statement become a `StatementRecord` first, and their
 * details exist only after `fillDetails` has run, so vendor data must be put on the record before
 * that call. The filter cases drive one filter object through changes and a reset, and the last
 * table checks the heading of the printed statement.
 */
import { DateRange } from '@bank/core/dates/date-range';
import {
  BonusOperationModel,
  BonusOperationRecord,
} from '@bank/loyalty/model/bonus-operation-model';
import { bonusOf } from './bonus-of';
import { MccModel } from './mcc-model';
import { fillDetails } from './record-details';
import { StatementFilterModel } from './statement-filter-model';
import { StatementItemModel } from './statement-item-model';
import { PlatformStatementRecord, StatementOperationModel } from './statement-operation-model';
import { StatementRecord } from './statement-record';
import { StatementProduct, StatementRequestModel } from './statement-request-model';
import { StatementRow } from './statement-row';
import { getProductTitlePdf } from './statement-titles';

type Properties = PlatformStatementRecord['Properties'];

/**
 * Builds an item from the properties a case cares about. The source defaults stand before the
 * spread, so a case can replace them; 40817 is the debit account that the expected rows name.
 */
function itemOf(properties: Properties): StatementItemModel {
  const record = {
    Pid: { Id: '1' },
    Properties: { SourceTokenType: 'account', SourceTokenId: '40817', ...properties },
  };
  // The account's currency is 810 and the dictionary knows one category. The vendor-payments case
  // needs both: its fee is shown in ₽, and its code 4814 gets the title "Связь".
  const operation = new StatementOperationModel(record, '810', [
    new MccModel({ code: 4814, title: 'Связь' }),
  ]);
  // The list of banks has one member, 7, which the QR case finds by its `MerchantMemberId`.
  return new StatementItemModel(operation, [{ Pid: { Id: '7' }, Properties: { Title: 'Берег' } }]);
}

/**
 * Keeps only the rows marked to be shown, each as its caption and first value. The result is
 * undefined, not an empty list, when the item has no details.
 */
const shown = (properties: Properties) =>
  itemOf(properties)
    .StatementDetails?.OperationTable.filter(({ show }) => show)
    .map(({ text, value }) => `${text}: ${value[0]}`);

describe("an operation of the platform's statement", () => {
  // Payment (106) and refund (108) word the same status differently: "approved" reads "Успешно
  // завершен" for the first and "Успешно" for the second. A status outside the known ones still
  // gets a text.
  it.each([
    [106, 'approved', 'Успешно завершен'],
    [108, 'approved', 'Успешно'],
    [106, 'declined', 'Отклонено'],
    [108, 'reversed', 'Реверсирован'],
    [106, 'processing', 'В процессе выполнения'],
    [108, 'unknown', 'Операция в обработке'],
  ])('by QR code %d that is %s reads "%s"', (OperCode, Status, text) => {
    // The status has to be the first visible row, so a row put above it breaks all six cases.
    expect(shown({ OperCode, Status, QRData: {} })?.[0]).toBe(`Статус: ${text}`);
  });

  it("by QR code has the merchant's words as text in its title, and the bank's name", () => {
    // The merchant's name and purpose carry markup characters on purpose: in the title they must
    // come out escaped, while the title's own line break stays real markup.
    const QRData = { MerchantName: '<b>Кафе', PaymentInformation: 'a<i', MerchantMemberId: '7' };
    const C2cServiceData = { Properties: { PayeeBankTitle: 'есть' } };
    expect(itemOf({ OperCode: 106, QRData }).StatementDetails?.MainTitle).toBe(
      'Платеж, &lt;b&gt;Кафе, <br> a&lt;i',
    );
    // The name comes from the list of banks by member 7, not from the "есть" that the transfer
    // data give as the bank's title.
    expect(shown({ OperCode: 106, QRData, C2cServiceData })).toContain('Банк получателя: Берег');
  });

  // A total drops the sign and groups the thousands, so -1500.5 reads "1 500,50 ₽", while the row
  // in the account's currency keeps both the sign and the ungrouped digits. An operation without a
  // transaction currency shows no rows at all.
  it.each<[string, Properties, string[]]>([
    [
      'in another currency',
      { Amount: -1500.5, TransactionAmount: -1200, TransactionCurrency: '840' },
      [
        'Итого: 1 500,50 ₽',
        'Счет списания: 40817',
        'Сумма: 1200,00 $',
        'Сумма в валюте счета: -1500,50 ₽',
      ],
    ],
    [
      'between accounts',
      {
        OperCode: 43,
        Amount: 5,
        TransactionAmount: 5,
        TransactionCurrency: '810',
        Description: 'с 123456789012',
      },
      ['Итого: 5,00 ₽', 'Счет списания: 12345678901', 'Сумма: 5,00 ₽'],
    ],
    [
      'through the vendor-payments service',
      {
        Amount: -5,
        IssuerFee: 1,
        IssuerFeeCurrency: '810',
        TransactionAmount: -5,
        TransactionCurrency: '810',
        IBTransactionType: 'vendor-payment',
        VendorAccount: '26727',
        VendorAttributes: { Properties: { MCC: '4814' } },
      },
      [
        'Итого: 5,00 ₽',
        'Счет списания: 40817',
        'Сумма: 5,00 ₽',
        'Комиссия: 1,00 ₽',
        'Категория: 4814 / Связь',
        'Место совершения операции: ЛЮВ-Direct / ЛЮВ-Mobile',
      ],
    ],
    ['without a currency of its own', { Amount: -5 }, []],
  ])('%s has its rows', (_, properties, rows) => {
    // Compares the whole list, so an extra row or another order fails as well as a missing one.
    expect(shown(properties)).toEqual(rows);
  });

  // The last column tells two kinds of nothing apart: '' stands for an empty list of swipe
  // actions, undefined for no list at all.
  it.each<[Properties, string, string | undefined]>([
    [
      { IBTransactionType: 'payment-order' },
      'view print receipt repeat createTemplate',
      'template repeat',
    ],
    [{ IBTransactionType: 'fps-nspk-transfer' }, 'view save print repeat', 'repeat'],
    [{ IBTransactionType: 'vendor-payment', VendorAccount: '1' }, 'view save print', ''],
    [{}, 'view save print', undefined],
  ])('%j offers its actions', (properties, menu, swipe) => {
    const item = itemOf(properties);
    expect(item.Actions.map(({ action }) => action).join(' ')).toBe(menu);
    expect(item.additionalActions?.map(({ Action }) => Action).join(' ')).toBe(swipe);
  });
});

describe("a record of the bank's statement", () => {
  // One requisite captioned like the fee row, to see which of the two is shown.
  const feeNamed = (REQUISITVALUE: string) => [{ REQUISITNAME: 'Комиссия', REQUISITVALUE }];

  // The row has no SIGN, so the minus is taken from the amount. The source must be 40817, because
  // the `AccountId` of a card is only its hashed number.
  it('keeps its amount without the sign, and the account of a card as its source', () => {
    const card = { TokenType: 'card', AccountId: 'HASH', PrimaryAccountNumber: '40817' };
    expect(new StatementRecord({ AMOUNT: '-1500.5' }, card)).toMatchObject({
      Amount: 1500.5,
      Sign: '-',
      SourceAccount: '40817',
    });
  });

  // Money in can only be shared, even for a transfer between own accounts, and an ISREPEAT of 0
  // takes the repeat away. For a PAYMENT the transaction type decides: a payment order gets all
  // three buttons, the other kinds listed only "share".
  it.each<[StatementRow, string]>([
    [{ OPERTYPE: 'OWN_TRANSFER' }, 'create-template repeat share'],
    [{ OPERTYPE: 'OWN_TRANSFER', SIGN: '+' }, 'share'],
    [{ OPERTYPE: 'SBP_TRANSFER' }, 'repeat share'],
    [{ OPERTYPE: 'PAN_TRANSFER', ISREPEAT: 0 }, 'share'],
    [{ OPERTYPE: 'PAYMENT', IBTRANSACTIONTYPE: 'payment-order' }, 'create-template repeat share'],
    [{ OPERTYPE: 'PAYMENT', IBTRANSACTIONTYPE: 'payment-VX' }, 'share'],
    [{ OPERTYPE: 'PAYMENT', IBTRANSACTIONTYPE: 'common' }, 'share'],
    [{ OPERTYPE: 'PAYMENT' }, 'share'],
    [{ OPERTYPE: 'SBERHUB' }, 'share'],
  ])('%j has the buttons: %s', (row, buttons) => {
    // The default amount makes the operation money out; a case with its own SIGN overrides that
    // direction.
    const record = new StatementRecord({ AMOUNT: -1, ...row });
    fillDetails(record);
    // An entry that has no `disabled` counts as offered; only those where it is exactly false are
    // left out.
    const offered = record.StatementDetails.Actions?.filter(({ disabled }) => disabled !== false);
    expect(offered?.map(({ action }) => action).join(' ')).toBe(buttons);
  });

  it("shows a vendor's fields by their captions and options", () => {
    const record = new StatementRecord({
      AMOUNT: -1,
      OPERTYPE: 'PAYMENT',
      IBTRANSACTIONTYPE: 'payment-VX',
    });
    const SelectListItems = [{ Name: 'Свет', Value: '1' }];
    // Each attribute takes another path: "a" matches an option, "b" has no option for its 9 and
    // keeps the raw value, "secret" is barred by `DontTicket`, "blank" is empty, and "stranger"
    // has no field to caption it.
    record.VendorAttributes = {
      Properties: { a: '1', b: '9', secret: 'x', blank: '', stranger: 'y' },
    };
    record.VxData = [
      { Name: 'a', Caption: 'Услуга', SelectListItems },
      { Name: 'b', Caption: 'Вторая', SelectListItems },
      { Name: 'secret', Caption: 'Код', DontTicket: true },
      { Name: 'blank', Caption: 'Пусто' },
    ];
    // Reads the attributes and the form's fields set above, so it has to come after them.
    fillDetails(record);
    expect(
      record.StatementDetails.AcquirerRequisitesTable?.map(({ text, value }) => [text, ...value]),
    ).toEqual([
      ['Услуга', 'Свет'],
      ['Вторая', '9'],
    ]);
  });

  // A fee can come from the row, from its requisites or from the vendor, and may appear only once.
  // A requisite with a value wins over FEE, an empty one leaves the row's 30,00 ₽, and a fee of 0
  // gives no row.
  it.each<[StatementRow, string[]]>([
    [{ OPERTYPE: 'PAYMENT', FEE: 0 }, []],
    [{ OPERTYPE: 'PAYMENT', FEE: '12.5' }, ['12,50 ₽']],
    [{ OPERTYPE: 'SBP_TRANSFER', FEE: 30 }, ['30,00 ₽']],
    [{ OPERTYPE: 'PAYMENT', FEE: 30, PAYMENTREQUISITS: feeNamed('30 ₽') }, ['30 ₽']],
    [{ OPERTYPE: 'PAYMENT', FEE: 30, PAYMENTREQUISITS: feeNamed('') }, ['30,00 ₽']],
    [{ OPERTYPE: 'PAYMENT', FEE: 30, IBTRANSACTIONTYPE: 'payment-VX' }, ["the vendor's"]],
  ])('%j names its fee once, or not at all: %j', (row, fees) => {
    const record = new StatementRecord({ AMOUNT: -100, CURRENCY: 810, ...row });
    // Every record gets the vendor's fee, though only the payment-VX case may show it; in the
    // other cases its text would give away that vendor data leaked in.
    record.VendorAttributes = { Properties: { fee: "the vendor's" } };
    record.VxData = [{ Name: 'fee', Caption: 'Комиссия' }];
    fillDetails(record);
    const { AcquirerRequisitesTable = [], ParamsTable = [] } = record.StatementDetails;
    // Both tables are searched together, since a fee repeated across them would look right in each
    // one alone.
    const shown = [...AcquirerRequisitesTable, ...ParamsTable].filter(({ show }) => show);
    const named = shown.filter(({ text }) => text === 'Комиссия');
    expect(named.map(({ value }) => value[0])).toEqual(fees);
  });

  // The front identifier decides when the row has one: 8 against 7 fails although both back
  // identifiers are 4. Without it the back identifier is enough, and numbers match texts. Two
  // missing identifiers don't count as equal, the amounts must agree (99 is not 100), and a bonus
  // of 0 is never taken.
  it.each<[StatementRow, BonusOperationRecord, boolean]>([
    [{ FRONTID: '7' }, { front_id: 7 }, true],
    [{ BACKID: 4 }, { front_id: 7, back_id: '4' }, true],
    [{ FRONTID: '8', BACKID: 4 }, { front_id: 7, back_id: 4 }, false],
    [{}, {}, false],
    [{ FRONTID: '7' }, { front_id: 7, operation_amount: 99 }, false],
    [{ FRONTID: '7' }, { front_id: 7, bonus_amount: 0 }, false],
  ])('%j takes the bonus %j: %s', (row, line, matches) => {
    const record = new StatementRecord({ AMOUNT: -100, ...row });
    // Matching has to rely on `FrontId`, which stays as the row gave it when `Id` is overwritten.
    record.Id = "the vendor's data have replaced it";
    // The spread comes last, so a case can replace the amount of 100 that agrees with the record.
    const bonus = new BonusOperationModel({ operation_amount: 100, bonus_amount: 1, ...line });
    expect(!!bonusOf(record, [bonus])).toBe(matches);
  });
});

describe('the filter of a statement', () => {
  const filterOf = (product: StatementProduct) =>
    new StatementFilterModel(new StatementRequestModel(product), false, undefined, product);
  // The titles of the visible chips only, in the order in which the filter keeps them.
  const chips = (filter: StatementFilterModel) =>
    filter.filterNameBars.filter((chip) => chip.showBarFilter).map(({ title }) => title);

  it('shows the first day of a deposit also where the phone is still in the day before', () => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    // This moment is 21:00 on 30 November in Los Angeles. Only `Date` is faked; real timers go on
    // running.
    vi.useFakeTimers({ now: new Date('2026-12-01T08:00:00+03:00'), toFake: ['Date'] });
    // Without an offset the text is read as local time, so the opening lies eleven hours after
    // "now". The period must then start and end today rather than begin in the future.
    const CreateDate = new Date('2026-12-01T08:00:00');
    const period = filterOf({ GroupName: 'deposit', CreateDate }).toModel().DateRange;
    expect(period?.toTitleString(false)).toBe('30.11.2026 - 30.11.2026');
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  it("begins a deposit's period at its opening", () => {
    // Months count from zero: this is 2 May 2023.
    const CreateDate = new Date(2023, 4, 2);
    expect(filterOf({ GroupName: 'deposit', CreateDate }).toModel().DateRange?.From).toEqual(
      CreateDate,
    );
    // The same opening date on a card is ignored; only the deposit's period starts from it.
    expect(filterOf({ GroupName: 'card', CreateDate }).toModel().DateRange).toEqual(
      DateRange.getLastMonth(),
    );
  });

  it('shows a chip for what is off its default, and drops them all at a reset', () => {
    const filter = filterOf({ GroupName: 'account' });
    const dropped = vi.fn();
    // Subscribed before the first change, so the count of 6 below covers the whole life of the
    // filter here.
    filter.OnChangeResetItemBar.subscribe(dropped);
    expect(chips(filter)).toEqual([]);

    filter.setFormValue('OperTypePURCHASE', true);
    filter.setFormValue('BalanceType', 'incoming');
    filter.setFormValue('DateRange', DateRange.getLastWeek());
    // The filter keeps writing into its one model, so without a copy the reset would empty these
    // flags too.
    const before = filter.toModel().copy();
    // The changed period gets no chip, and the order is the filter's own, not that of the changes.
    expect(chips(filter)).toEqual(['Зачисления', 'Покупка']);

    filter.setIsChange();
    filter.resetFilter();
    expect([filter.showFilterBar, dropped.mock.calls.length]).toEqual([false, 6]);
    // Only PURCHASE is a flag; the "incoming" balance type is not among them.
    expect([filter.toModel().flags, before.flags]).toEqual([[], ['PURCHASE']]);
  });
});

// A card is named by its last four digits, and only the debit type adds a word of its own. The
// credit card's case shows that "plus" in an identifier is turned back into "+".
it.each<[StatementProduct, string]>([
  [{ GroupName: 'card', Type: 'debit', Number: '2200004417' }, 'дебетовой карте ...4417'],
  [{ GroupName: 'card', Type: 'school', Number: '2200004417' }, 'карте ...4417'],
  [{ GroupName: 'account', AccountRequisites: { PersonalAccount: '40817' } }, 'счету № 40817'],
  [{ GroupName: 'deposit', Number: '42306' }, 'вкладу 42306'],
  [{ GroupName: 'credit-card', Id: 'KKplus7' }, 'кредитному договору № KK+7'],
])('the statement of %j is named "%s"', (product, name) => {
  expect(getProductTitlePdf(product)).toBe(
    `Выписка по ${name} от ${new Date().toLocaleDateString()}`,
  );
});
