import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { paymentOrderCheck } from './payment-order-check';

/** The rows that the dialog draws. */
function rowsOf(fields: Partial<PaymentOrderRequestModel>): Record<string, unknown> {
  const request = Object.assign(new PaymentOrderRequestModel(), fields);
  const { Data } = paymentOrderCheck(request, {});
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

  it('names tax and direction', () => {
    expect(rowsOf({ NDS_PERCENTAGE: '20', PAYMENT_DIRECTION: 'LEGAL' })).toMatchObject({
      НДС: '20%',
      'Направление платежа': 'Платеж юридическому лицу',
    });
    expect(rowsOf({ PAYMENT_DIRECTION: 'GOVERNANCE' })).toEqual(rowsOf({}));
    expect(rowsOf({})).toMatchObject({ НДС: '0%' });
  });
});
