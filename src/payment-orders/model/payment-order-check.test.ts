import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { FeeAnswer } from '@bank/transfers/ask-fee';
import { OrderCheckOptions, paymentOrderCheck } from './payment-order-check';

/** The rows that the dialog draws. */
function rowsOf(
  fields: Partial<PaymentOrderRequestModel>,
  fee: FeeAnswer = {},
  options?: OrderCheckOptions,
): Record<string, unknown> {
  const request = Object.assign(new PaymentOrderRequestModel(), fields);
  const { Data } = paymentOrderCheck(request, fee, options);
  return Object.fromEntries(
    Data.filter(({ Value }) => Value).map(({ Name, Value }) => [Name, Value]),
  );
}

describe('the check of a payment order', () => {
  it.each([
    ['ТР;15', 'ТР', '15'],
    ['15', undefined, '15'],
    ['0', undefined, '0'],
    ['48/26-1', undefined, '48/26-1'],
    ['', undefined, undefined],
    [undefined, undefined, undefined],
  ])('reads the document "%s" as the forms write it', (FIELD_108, type, number) => {
    const rows = rowsOf({ IS_BUDGET_PAYMENT: true, FIELD_108 });
    expect([rows['Тип документа'], rows['Номер документа']]).toEqual([type, number]);
  });

  it('shows no field of the budget that is not sent', () => {
    const budget = { FIELD_104: '18210601020041000110', FIELD_106: 'ТП', FIELD_108: 'ТР;15' };
    expect(rowsOf(budget)).toEqual(rowsOf({}));
    expect(rowsOf({ ...budget, IS_BUDGET_PAYMENT: true })).toMatchObject({
      'Код бюджетной классификации': budget.FIELD_104,
      'Показатель основания платежа': 'ТП',
    });
  });

  it('names sum, tax, fee and direction', () => {
    const request = { Amount: '1234.5', NDS_PERCENTAGE: '20', PAYMENT_DIRECTION: 'LEGAL' };
    const shown = (row: unknown): string => String(row).replace(/\s/g, ' ');
    const rows = rowsOf(request, { IssuerFee: '30' }, { amountName: 'Сумма' });
    expect([rows['Сумма'], rows['Комиссия']].map(shown)).toEqual(['1 234,50 ₽', '30,00 ₽']);
    expect(rows).toMatchObject({
      НДС: '20\u00a0%',
      'Направление платежа': 'Платеж юридическому лицу',
    });
    expect(rowsOf({ PAYMENT_DIRECTION: 'GOVERNANCE' })).toEqual(rowsOf({}));
    expect(rowsOf({}, { IssuerFee: '0.00' })).toMatchObject({ НДС: '0\u00a0%', Комиссия: '0 ₽' });
  });
});
