/*
 * Pins how records from the bank become product models: the fields derived from a number, type or
 * status, the allowed kinds of transaction, and the reserved sums. Each case builds a model from a
 * small record and compares the result.
 */
import { ProductStatus, ProductType } from './product-enums';
import { ProductDto, ProductModel } from './product-model';
import { ProductRestrictionsModel } from './product-restrictions-model';
import { TransactionTypeModel } from './transaction-type-model';

describe('a product', () => {
  // Types and statuses are looked up by member name. `debit` names a member of `ProductTypeName`
  // but not of `ProductType`; `open:primary` is a member's value, not its name, so only the raw
  // `Status` keeps it. A number shorter than four characters is shown whole after the star.
  it.each<[ProductDto, Partial<ProductModel>]>([
    [{}, { Number: '', SmallNumber: undefined, Currency: '', Visible: true }],
    [{ number: '40817810500000004417' }, { SmallNumber: '*4417' }],
    [{ number: '123' }, { SmallNumber: '*123' }],
    [{ currency: 810 }, { Currency: '810' }],
    [
      { type: 'plastic' },
      { ProductType: ProductType.plastic, ProductTypeName: 'Пластиковая карта' },
    ],
    [{ type: 'debit' }, { ProductType: undefined, ProductTypeName: 'Дебетовая карта' }],
    [{ type: 'custom-checking' }, { ProductType: undefined, ProductTypeName: undefined }],
    [{ status: 'open' }, { ProductStatus: ProductStatus.open }],
    [{ status: 'open:primary' }, { Status: 'open:primary', ProductStatus: undefined }],
  ])('of the record %j', (dto, expected) => {
    expect(new ProductModel(dto)).toMatchObject(expected);
  });
});

it('an account allows what the bank marks with the number 1', () => {
  // The text '1' doesn't count as permission; the cast lets this mistyped record past the
  // compiler.
  const blocked = { INCOMING: 1, OUTGOING: 0, PAYMENT: '1' } as never;
  expect(new TransactionTypeModel(blocked)).toEqual({
    Incoming: true,
    Outgoing: false,
    Payment: false,
  });
  expect(new TransactionTypeModel({ INTRABANK: 1 }).Intrabank).toBe(true);
});

it('a reserved sum counts also when it comes alone', () => {
  const arrest = { DESC: 'Арест', TYPE: 'ARREST', VALUE: 1500 };
  // The bank's record may hold a bare object or an array; both must give the same list of one.
  for (const RESTRICTIONS of [arrest, [arrest]]) {
    const { Restrictions } = new ProductRestrictionsModel({ RESTRICTIONS });
    expect(Restrictions).toEqual([{ Desc: 'Арест', Type: 'ARREST', Value: 1500 }]);
  }
  expect(new ProductRestrictionsModel({}).Restrictions).toEqual([]);
});
