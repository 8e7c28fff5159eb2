/*
 * Follows data along two chains. Properties of one operation go through `OperationDetailsModel`
 * into a table of details and a printed receipt, and records of the history go through
 * `HistoryItemModel` and `HistoryStatementItemModel` into rows that `HistoryFilterModel` narrows.
 * The helpers at the top run the real models without mocks, so a change in any link can show up
 * here as a changed text, order or set of rows.
 */
import { formatIsoWithOffset } from '@bank/core/dates/iso-with-offset';
import { HistoryFilterModel } from './history-filter-model';
import { HistoryItemModel } from './history-item-model';
import { HistoryProperties, OperationProperties } from './history-records';
import { HistoryStatementItemModel } from './history-statement-item-model';
import { OperationDetailsModel } from './operation-details-model';
import { fileNameMoment, fileNameTime } from './receipt-names';
import { ReceiptPdfDocument } from './receipt-pdf-document';

/**
 * Wraps each set of properties the way the history delivers it, so the rows have passed both
 * conversions, including the turned sign.
 */
const rowsOf = (...list: HistoryProperties[]) =>
  HistoryStatementItemModel.prepareDtoTransaction(
    HistoryItemModel.prepareData(list.map((Properties) => ({ Properties }))),
  );

/** Details as a result screen prepares them for a receipt. */
function prepared(properties: OperationProperties): OperationDetailsModel {
  // The currency comes before the spread, so a case can override it.
  const details = new OperationDetailsModel({ Currency: '810', ...properties });
  // The details themselves serve as the source of the row that `setData` takes.
  details.setData(rowsOf(details)[0]);
  return details;
}

/**
 * Shows the first line of each value; a row without a value would read "undefined" and fail a
 * comparison.
 */
const table = (properties: OperationProperties) =>
  prepared(properties).OperationTable.map(({ text, value }) => `${text}: ${value[0]}`);

describe('the details of an operation', () => {
  // A fee joins the total when the currencies agree, with 810 and 643 counting as one: 1500 and 30
  // give 1530 whatever the sign of the amount. A fee in 840 stays out of a total in 810, and
  // becomes the total when there is no amount. The case of 0.1 and 0.2 expects an exact 0,30.
  it.each<[OperationProperties, string]>([
    [{ Amount: 1500, IssuerFee: 30 }, '1 530,00 ₽'],
    [{ Amount: -1500, IssuerFee: 30, IssuerFeeCurrency: '643' }, '1 530,00 ₽'],
    [{ Amount: 0.1, IssuerFee: 0.2 }, '0,30 ₽'],
    [{ Amount: 1500, IssuerFee: 2, IssuerFeeCurrency: '840' }, '1 500,00 ₽'],
    [{ IssuerFee: 2, IssuerFeeCurrency: '840' }, '2,00 $'],
  ])('total %j as %s', (properties, total) => {
    expect(table(properties)).toContain(`Итого: ${total}`);
  });

  it('lay out a transfer to a card, and never call a declined one done', () => {
    // The name "empty" must not be printed, so the payee appears as the card, *5206. There is no
    // transfer type either, and the title still has to say that the transfer goes to a card.
    const transfer = {
      TokenType: 'transfer',
      Status: 'declined',
      Amount: 1500,
      SourceAccount: '40817',
      MaskedPAN: '2200 70** **** 5206',
      PayeeName: 'empty',
      Comment: 'Долг',
      ExecutionDateTime: '2024-03-05T09:07:03',
    };
    expect(prepared(transfer).MainTitle).toBe('Перевод на карту, Долг');
    // Compares the whole table, so a moved, added or lost row fails as much as a wrong text.
    expect(table(transfer)).toEqual([
      'Статус операции: Отклонено',
      'Итого: 1 500,00 ₽',
      'Номер счета списания: 40817',
      'Сумма: 1 500,00 ₽',
      'Номер карты зачисления: *5206',
      'Сумма в валюте операции: 1 500,00 ₽',
      'Комиссия: 0 ₽',
      'Дата и время совершения операции: 05.03.24 09:07',
      'Сообщение получателю: Долг',
      'Получатель: *5206',
    ]);
  });

  it('lay out a transfer by phone number with its date first and its fee twice', () => {
    // With neither a status nor a comment in the properties, their rows have to be absent. The
    // total is 100 and 5, while the sum stays 100.
    expect(
      table({
        TokenType: 'fps-nspk-transfer',
        Amount: 100,
        IssuerFee: 5,
        SourceAccount: '40817',
        Alias: '79135557081',
        ExecutionDateTime: '2024-03-05T09:07:03',
      }),
    ).toEqual([
      'Итого: 105,00 ₽',
      'Номер счета списания / пополнения: 40817',
      'Дата и время совершения операции: 05.03.24 09:07',
      'Сумма: 100,00 ₽',
      'Комиссия: 5,00 ₽',
      'Номер телефона получателя: 79135557081',
      'Комиссия: 5,00 ₽',
    ]);
  });

  it("print a payment with its vendor's captions, and no line for what it lacks", () => {
    // The second argument has to win over the amount: the receipt shows 550,00 ₽ although `Amount`
    // is 1.
    const details = new OperationDetailsModel(
      {
        TokenType: 'vendor-payment',
        Amount: 1,
        Currency: '810',
        VendorAttributes: { MPHONE: '913' },
      },
      550,
    );
    details.setVendorData({ Title: 'Связь', Fields: [{ Name: 'MPHONE', Caption: 'Телефон' }] });
    details.setData(details);
    // The definition is searched as JSON, so these checks see the texts but not their places.
    const printed = JSON.stringify(new ReceiptPdfDocument(details).pdfContent);
    for (const text of [
      'ИТОГО',
      '550,00 ₽',
      'Реквизиты платежа',
      'Телефон:',
      'Mобильный телефон:',
    ]) {
      expect(printed).toContain(text);
    }
    // The inner quotes make "Дата" and "Время" match as whole texts only; a longer caption that
    // contains the word doesn't count. The operation has no date, hence no such lines.
    for (const text of [
      '"Дата"',
      '"Время"',
      'Итого:',
      'Реквизиты получателя',
      'в валюте операции',
    ]) {
      expect(printed).not.toContain(text);
    }
  });

  it('are saved under names with the moment in them', () => {
    // Months count from zero in `Date`, so 2 is March. The minute 7 stays unpadded in both
    // formats, while the first one pads the day, the month and the hour. No moment gives an empty
    // text.
    const moment = new Date(2024, 2, 5, 9, 7, 0);
    expect([fileNameTime(moment), fileNameMoment(moment), fileNameTime(null)]).toEqual([
      '05-03-2024_09-7-00',
      '_5_3_2024_9_7_0',
      '',
    ]);
  });
});

describe('the rows of the history', () => {
  // Taken from the clock because the filter's default period ends today; a fixed date would drop
  // out of it in time.
  const ExecutionDateTime = formatIsoWithOffset(new Date());
  // Each record has its own gap: the vendor payment lacks a comment, the phone transfer has a
  // misleading type and an initiation date alone, and the last one is too old for the default
  // period.
  const rows = rowsOf(
    {
      Id: 'vendor',
      TokenType: 'vendor-payment',
      Amount: 150,
      VendorAccount: '26727',
      ExecutionDateTime,
    },
    { Id: 'card', TokenType: 'transfer', Comment: 'За Обед', ExecutionDateTime },
    {
      Id: 'phone',
      TokenType: 'fps-nspk-transfer',
      TransferType: 'ToCard',
      InitiatorDateTime: ExecutionDateTime,
    },
    { Id: 'old', TokenType: 'transfer', ExecutionDateTime: '2020-01-01T10:00:00' },
  );

  it('name their kinds and offer what each can do', () => {
    // The sign is turned, the vendor token is renamed and the missing comment is replaced.
    expect(rows[0]).toMatchObject({ Type: 'payment', Amount: -150, Title: 'Без описания' });
    expect(rows[1]).toMatchObject({ TransferType: 'ToCard', Description: 'Перевод на карту' });
    expect(rows[2].TransferType).toBe('TransferNspk');
    expect(rows[2].additionalActions?.map(({ Title }) => Title)).toEqual(['Повторить']);
  });

  // The same type leaves one row in a list of transfers and three in a list of payments, which
  // ignores it. "обед" finds "За Обед" regardless of case.
  it.each<['payment' | 'transfer', string, string, string[]]>([
    ['transfer', 'Type', 'ToCard', ['card']],
    ['payment', 'Type', 'ToCard', ['vendor', 'card', 'phone']],
    ['transfer', 'Search', 'обед', ['card']],
    ['payment', 'Search', '2672', ['vendor']],
  ])('pass a %s filter with %s "%s", until it is reset', (list, control, value, passed) => {
    const filter = new HistoryFilterModel(list);
    filter.setFormValue(control, value);
    expect(filter.filter(rows).map(({ Id }) => Id)).toEqual(passed);
    expect([filter.IsChanged, filter.showFilterBar]).toEqual([true, true]);

    filter.resetFilter();
    // Three rows and not four: a reset brings back the default period, which still excludes the
    // one from 2020.
    expect(filter.filter(rows)).toHaveLength(3);
    expect([filter.IsChanged, filter.showFilterBar]).toEqual([false, false]);
  });
});
