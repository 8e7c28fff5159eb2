import { ProductModel } from '@bank/core/products/product-model';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { VendorFieldRecord, VendorRecord } from '../model/vendor-records';

/** For tests: a required text field, unless `more` says otherwise. */
export function fieldRecord(
  Name: string,
  more: VendorFieldRecord['Properties'] = {},
): VendorFieldRecord {
  return { Pid: { Name }, Properties: { Title: Name, Type: 'String', Required: true, ...more } };
}

/** For tests: a vendor that takes 10 to 5 000 roubles. */
export function vendorRecord(
  FormConstructor: VendorFieldRecord[],
  properties: Partial<VendorRecord['Properties']> = {},
  extras: Record<string, string> = {},
): VendorRecord {
  return {
    Pid: { Id: 'Direct||water' },
    Properties: { Name_RU: 'Водоканал', MinSumma: '10', MaxSumma: 5000, ...properties },
    ExtraProperties: Object.entries(extras).map(([Code, Value]) => ({ Code, Name: Code, Value })),
    FormConstructor,
  };
}

/** For tests: an open rouble account that payments may be made from. */
export function payingAccount(number: string, balance: number | null): ProductModel {
  const account = new ProductModel({ id: number, number, balance, currency: 810, status: 'open' });
  account.TransactonType = new TransactionTypeModel({ PAYMENT: 1 });
  return account;
}
