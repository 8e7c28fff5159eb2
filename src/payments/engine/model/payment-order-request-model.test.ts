/*
 * Checks which fields a tax receipt's order sends, with the budget flag on and off.
 */
import { createTaxPaymentOrderModel } from './payment-order-request-model';

describe('a payment order for a tax receipt', () => {
  const receipt = {
    amount: 120.5,
    documentIndex: '18209',
    kbk: '182',
    createTime: '2024-03-05T13:20:30+03:00',
  };
  // A JSON round trip drops members that are undefined, as sending does; otherwise Object.keys
  // below would list unset requisites too.
  const wire = (body: object) => JSON.parse(JSON.stringify(body)) as object;

  // The time is sent in UTC, so 13:20:30 at +03:00 becomes 10:20:30.
  it('carries the budget fields, the index twice, and the fee that was asked for', () => {
    expect(wire(createTaxPaymentOrderModel(receipt).toDto('77'))).toMatchObject({
      Amount: '120.5',
      FIELD_24: expect.stringMatching(/№18209$/),
      FIELD_60: '0',
      FIELD_104: '182',
      FIELD_108: '18209',
      FIELD_109: '2024-03-05T10:20:30.000Z',
      FeeTranId: '77',
    });
  });

  it('leaves them out of an order that is not for the budget', () => {
    const order = Object.assign(createTaxPaymentOrderModel(receipt), { IS_BUDGET_PAYMENT: false });
    expect(Object.keys(wire(order.toDto()))).toEqual([
      'Amount',
      'RECIPIENT_TYPE',
      'FIELD_22_ROLE',
      'FIELD_24',
      'FIELD_60',
    ]);
  });
});
