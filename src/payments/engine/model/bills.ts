import { ValidatorFn } from '@angular/forms';
import { addAmounts, compareAmounts, parseAmount, roundAmount } from '@bank/core/money/kopecks';
import { HttpError } from '@bank/core/requests/http-error';
import { parseJsonSafe } from '@bank/core/utils/object-utils';
import {
  AddInfoField,
  BillEntry,
  MultiPaymentType,
  SubPaymentControlModel,
} from '@bank/forms/model/sub-payment-control-model';
import { SUMSTRS_FIELD } from './vendor-field-model';
import { VendorModel } from './vendor-model';
import { fieldValueOf } from './vendor-payment-model';

const TOO_LITTLE = 'Сумма к оплате должна быть не менее ';
const TOO_MUCH = 'Сумма к оплате должна быть не более ';

/** The amount field of one bill of a multi-payment; the vendor's extra properties say which entry is what. */
export function buildBill(
  vendor: VendorModel,
  info: BillEntry[],
  index: number,
): SubPaymentControlModel {
  const billType = vendor.MultiPaymentType;
  if (!billType) throw HttpError.create('payment type does not recognized');
  const entry = (key: string | undefined): string | undefined =>
    info.find(({ AddInfoKey }) => AddInfoKey === key)?.Value;
  const status = parseJsonSafe(vendor.extraProperty('DateStatus')) as { Text?: string } | null;

  const bill = new SubPaymentControlModel({
    info,
    index,
    billType,
    name: entry(vendor.extraProperty('ServiceName')) ?? '',
    notUpdatedLabel: status?.Text,
    ...(billType === MultiPaymentType.PRE_PAY
      ? { account: entry('PAYCODE'), balance: entry('balance'), accountLabel: entry('FIO_CHILD') }
      : {
          account: entry(vendor.extraProperty('PersonalAccount')),
          accountLabel: entry('ADR'),
          defaultValue: entry(SUMSTRS_FIELD),
        }),
    options: { required: false, showFastButton: false, inputMode: 'decimal', placeholder: '0,00' },
  });
  bill.replaceOptions({ customValidators: [withinLimits(vendor, bill)] });
  return bill;
}

export function sumOfBills(bills: readonly SubPaymentControlModel[]): number {
  return addAmounts(...bills.map((bill) => bill.CurrentValue));
}

/** The entries of a bill as a template keeps them, in a JSON text. */
export function readSavedBill(json: string): AddInfoField[] {
  const fields = parseJsonSafe(json);
  return Array.isArray(fields) ? (fields as AddInfoField[]) : [];
}

/**
 * Today's bill for one that a template keeps: by the vendor's own key or by the personal account. A
 * service that is not billed today, such as heating in summer, must not pay for another of its account:
 * where the key or a second bill leaves that open, the name has to be the same, too.
 */
export function findSavedBill(
  vendor: VendorModel,
  bills: readonly SubPaymentControlModel[],
  saved: readonly AddInfoField[],
): SubPaymentControlModel | undefined {
  const account = fieldValueOf(saved, vendor.extraProperty('PersonalAccount'));
  const name = fieldValueOf(saved, vendor.extraProperty('ServiceName'));
  const keyName = vendor.extraProperty('UniqueParam');
  const key = fieldValueOf(saved, keyName);
  const hasKey = (bill: SubPaymentControlModel): boolean =>
    !!key && fieldValueOf(bill.toTemplateInfoModel(), keyName) === key;
  const ofAccount = bills.filter((bill) => !!bill.Account && bill.Account === account);
  const isPlain = !key && ofAccount.length === 1;
  return (
    ofAccount.find(hasKey) ??
    bills.find(hasKey) ??
    ofAccount.find((bill) => isPlain || bill.SubPaymentName === name)
  );
}

/** A bill at zero, or one that is left out, is not paid and so has no limits. */
function withinLimits(vendor: VendorModel, bill: SubPaymentControlModel): ValidatorFn {
  const { MinAmount, MaxAmount } = vendor;
  const beyond = (text: string, bound: number) => ({
    pattern: { message: `${text}${roundAmount(bound)} рублей` },
  });
  return ({ value }) => {
    const amount = parseAmount(value);
    if (!amount || bill.deleted) return null;
    if (MinAmount && compareAmounts(amount, MinAmount) < 0) return beyond(TOO_LITTLE, MinAmount);
    if (MaxAmount && compareAmounts(amount, MaxAmount) > 0) return beyond(TOO_MUCH, MaxAmount);
    return null;
  };
}
