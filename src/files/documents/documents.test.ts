/*
 * Checks the printed documents by their texts alone: a definition is built, its content is
 * flattened into strings in printing order, and these are compared. Styles and layout thus play no
 * part, while a missing, repeated or misplaced row shows at once.
 */
import { PrintableRow } from './info-row';
import {
  OperationReceiptPdfDocument,
  ReceiptTransaction,
  ReceiptViewModel,
} from './operation-receipt-pdf-document';
import { RequisitesPdfDocument } from './requisites-pdf-document';

const rows = (values: Record<string, string>): PrintableRow[] =>
  Object.entries(values).map(([text, value]) => ({ text, value: [value], show: true }));

/** The texts of a definition's content, in the order of printing. */
function texts(node: unknown): string[] {
  if (typeof node !== 'object' || !node) return [];
  // A node with `text` ends the descent, and an empty text adds nothing. Trimming lets the
  // expected strings ignore blanks around a label.
  if ('text' in node) return node.text ? [String(node.text).trim()] : [];
  return Object.values(node).flatMap(texts);
}

/**
 * One joined string lets a test check both the texts and their order in a single comparison.
 */
const receipt = (model: ReceiptViewModel, transaction?: ReceiptTransaction): string =>
  texts(new OperationReceiptPdfDocument(model, transaction).pdfContent.content).join(' | ');

describe("an operation's receipt", () => {
  const OperationTable = rows({ Счёт: '40817', 'Статус операции': 'Принято' });

  it('takes from the transaction what the rows do not say', () => {
    const model = {
      OperationTable,
      AcquirerRequisitesTable: [{ text: 'Терминал', value: ['7'], show: false }],
      VendorRequisites: rows({ ИНН: '77' }),
    };
    // The amount is negative but prints without its sign, and month 2 is March. The operation type
    // supplies the heading, so `Title` does not appear, and the transaction's status replaces the
    // one in the table.
    const transaction = {
      DocDate: new Date(2026, 2, 9, 14, 5),
      Amount: -2500.5,
      Currency: '810',
      Status: 'InProcess',
      OperType: 'SBP_TRANSFER',
      Title: 'Ивану',
    };
    // Amounts may hold non-breaking spaces, which `\s` matches too; all become plain ones before
    // the comparison.
    expect(receipt(model, transaction).replace(/\s/g, ' ')).toBe(
      'Перевод СБП | Дата | 09.03.2026 | Время | 14:05 | Статус | В процессе | ИТОГО | 2 500,50 ₽' +
        ' | Счёт: | 40817 | Реквизиты получателя | ИНН: | 77',
    );
  });

  // Whichever sum row comes first gives the total. "Итого" is listed as well only when it comes
  // later and differs in amount or currency: 1 030,00 ₽ after 1 000,00 ₽ is listed, and so is
  // 10,00 ₽ after 10,00 $. Other spacing, a point for a comma or absent kopecks make no
  // difference.
  it.each([
    [{ Сумма: '1 000,00 ₽', Итого: '1 030,00 ₽' }, '1 000,00 ₽', true],
    [{ 'Сумма в валюте операции': '10,00 $', Итого: '10,00 ₽' }, '10,00 $', true],
    [{ Сумма: '1 000,00 ₽', Итого: '1000,00\u00a0₽' }, '1 000,00 ₽', false],
    [{ Сумма: '1 000 ₽', Итого: '1 000.00 ₽' }, '1 000 ₽', false],
    [{ Итого: '1 030,00 ₽', Сумма: '1 000,00 ₽' }, '1 030,00 ₽', false],
  ])('of %j names %s as its total, and lists "Итого": %s', (values, total, isListed) => {
    const printed = receipt({ OperationTable: rows(values) });
    expect(printed).toContain(`ИТОГО | ${total}`);
    expect(printed.includes(`Итого: | ${values.Итого}`)).toBe(isListed);
  });

  it.each([
    ['-', 'ИТОГО | 1 530,00 ₽ | Сумма: | 1 500,00 ₽'],
    ['+', 'ИТОГО | 1 500,00 ₽'],
  ])('holds the fee in the total of what has left the account: %s %s', (Sign, sums) => {
    // With "-" the total is 1500 + 30 = 1530, and the bare sum gets a row of its own. With "+" the
    // total stays 1500. The fee's row is printed either way.
    const transaction = { Amount: 1500, IssuerFee: 30, Currency: '810', Sign };
    const printed = receipt({ ParamsTable: rows({ Комиссия: '30,00 ₽' }) }, transaction);
    expect(printed.replace(/\s/g, ' ')).toBe(`${sums} | Комиссия: | 30,00 ₽`);
  });

  it("prefers a payment order's attributes to parameters, and these to the table", () => {
    const withParameters = { OperationTable, ParamsTable: rows({ Телефон: '913' }) };
    const PaymentOrderAttributes = [{ Name: 'КБК', Value: '182' }];
    // The sources are not merged here: once there are parameters, the account and status from the
    // table are gone.
    expect(receipt(withParameters)).toBe('Телефон: | 913');
    expect(receipt({ ...withParameters, PaymentOrderAttributes })).toBe('КБК: | 182');
  });

  it.each([
    [{ Name: 'КБК', Value: '182' }, 'КБК: | 182 | Комиссия: | 30,00 ₽'],
    [{ Name: 'Комиссия', Value: '30 ₽' }, 'Комиссия: | 30 ₽'],
  ])("names a payment's fee once beside %j", (attribute, printed) => {
    // Of the parameters only the fee joins the attributes, and only if they have none; the
    // attribute's own "30 ₽" then stands. The transaction number is dropped in both cases.
    const ParamsTable = rows({ Комиссия: '30,00 ₽', 'Номер транзакции': '7' });
    expect(receipt({ ParamsTable, PaymentOrderAttributes: [attribute] })).toBe(printed);
  });

  it('is empty without operation rows', () => {
    // Neither the recipient's requisites nor a title is enough to make a receipt.
    expect(receipt({ VendorRequisites: rows({ ИНН: '77' }) }, { Title: 'Оплата' })).toBe('');
  });
});

describe('a sheet of requisites', () => {
  it('prints the shown rows, each by its printable value or all its values', () => {
    const sheet = new RequisitesPdfDocument([
      { text: 'Счёт', value: ['<b>1</b>'], printableValue: '1', show: true },
      { text: 'КПП', value: ['2'], show: false },
      { text: 'Банки', value: ['А', 'Б'], show: true },
    ]);
    // The hidden row leaves no label behind, the printable value wins over the marked-up one, and
    // several values share one text with a blank line between them.
    expect(texts(sheet.pdfContent.content)).toEqual([
      'Реквизиты',
      'Счёт:',
      '1',
      'Банки:',
      'А\n\nБ',
    ]);
  });

  it('has no table without rows, which the builder would refuse', () => {
    const { content } = new RequisitesPdfDocument([], 'Счёт').pdfContent;
    expect(JSON.stringify(content)).not.toContain('table');
  });
});
