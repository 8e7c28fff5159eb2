/*
 * Runs the merchant payment from the code's data through the form to the request body, covering
 * the choice of the source account and when the amount can be edited.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { QrC2bPayFormModel } from './qr-c2b-pay-form-model';
import { QrC2bPaymentInfoModel } from './qr-c2b-payment-info-model';

/**
 * Builds just the members these tests need, hence the cast.
 */
const account = (Id: string, Status: string, year: number, Outgoing = true) =>
  ({
    Id,
    Status,
    Currency: '810',
    Requisites: { CreateDate: new Date(year, 0) },
    TransactonType: { Outgoing },
  }) as AccountModel;

describe("paying a merchant's code", () => {
  const info = {
    legalName: '<b>ООО</b>',
    brandName: 'Чай',
    paymentPurpose: 'Чек <img>',
    tranId: 5,
  };

  it('shows the texts of the code as text, and pays its amount from the newest primary account', () => {
    // Only "new" fits: "other" is not primary, and "locked" is the newest but has no outgoing
    // transactions. It has to drop out in prepareData, as the form picks by status and date alone.
    const data = QrC2bPaymentInfoModel.prepareData({ ...info, amount: 99.9 }, [
      account('old', 'open:primary', 2020),
      account('new', 'open:primary', 2023),
      account('other', 'open', 2024),
      account('locked', 'open:primary', 2025, false),
    ]);
    const form = new QrC2bPayFormModel(data);
    expect(data.ReceiverHTML).toBe('Чек &lt;img&gt;<br>&lt;b&gt;ООО&lt;/b&gt; Чай');
    // Valid without any input, since the source, the amount and the consent are all filled in
    // beforehand.
    expect([form.Valid, form.getControl('Amount').Readonly]).toEqual([true, true]);
    expect(QrC2bPaymentInfoModel.toDto(form.toModel(), 'link')).toEqual({
      accountno: 'new',
      amount: '99.9',
      TranId: '5',
      QRPayload: 'link',
    });
  });

  it('lets no other account pay for one that can not', () => {
    // The usual account is primary and would be the default, so an undefined source shows that a
    // given id switches that default off.
    const dollars = { ...account('dollars', 'open', 2024), Currency: '840' } as AccountModel;
    const accounts = [account('usual', 'open:primary', 2020), dollars];
    const data = QrC2bPaymentInfoModel.prepareData(info, accounts);
    expect(new QrC2bPayFormModel(data, 'dollars').toModel().Account).toBeUndefined();
  });

  it('lets the client name the amount when the code has none, and says when there is no account', () => {
    const form = new QrC2bPayFormModel(QrC2bPaymentInfoModel.prepareData(info, []));
    expect([
      form.Valid,
      form.getControl('Amount').Readonly,
      form.getControl('AccountList').Hint,
    ]).toEqual([false, false, 'Нет счетов для списания']);
  });
});
