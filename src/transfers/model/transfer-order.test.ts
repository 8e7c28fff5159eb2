/*
 * Runs transferOrder on phone, Me2Me and Visa requests and compares the chosen service and the
 * fields sent. Each row holds a request, the module and action joined by a space, and the expected
 * fields beyond the money and fee that all rows share.
 */
import { transferOrder } from './transfer-order';

/**
 * As the Alias of a phone transfer it brings in BAI MM; the Me2Me row gets MP whatever its alias.
 */
const OWN = '79135551234';
const money = { SourceAccount: '408', Amount: '10', Currency: '810' };
const byPhone = { TransferType: 'FastPaymentSystem', AliasType: 'phone', Alias: '79501112233' };

describe('what a transfer sends', () => {
  it.each([
    [byPhone, 'payments/FpsNspk/Model server/transferExecute', { ...byPhone, MBR: '0' }],
    [
      { ...byPhone, AccountNumber: '409' },
      'models/transfers server/executeTransfer',
      { ...byPhone, TransferType: 'ToAccount', AccountNumber: '409', MBR: '0' },
    ],
    [
      { ...byPhone, Alias: OWN },
      'payments/FpsNspk/Model server/transferExecute',
      { ...byPhone, Alias: OWN, MBR: '0', BAI: 'MM' },
    ],
    [
      { TransferType: 'Me2Me', Alias: OWN, MessageToPayee: '' },
      'payments/FpsNspk/Model server/transferExecute',
      { TransferType: 'Me2Me', Alias: OWN, MBR: '0', BAI: 'MP', TokenType: 'fps-nspk-transfer' },
    ],
    [
      { TransferType: 'TransferVisa', Alias: '996555214365' },
      'payments/VisaAds/Model server/executeTransfer',
      { Alias: '996555214365', Verify: true },
    ],
  ])('%o goes to %s', (request, service, fields) => {
    const { module, action, data } = transferOrder({ ...money, ...request }, OWN, '41');
    expect(`${module} ${action}`).toBe(service);
    // Strict equality also fails on keys set to undefined, so it proves that empty fields such as
    // MessageToPayee are left out altogether.
    expect(data).toStrictEqual({ ...money, ...fields, FeeTranId: '41' });
  });
});
