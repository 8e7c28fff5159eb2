/*
 * Builds the read-only form of one authorisation from its entry and the products that the page
 * hands over. Fields the bank left empty are omitted, except the maximum amount, which then says
 * that none is set. The source account is shown as the product that `findProduct` matches to it.
 */
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { NonAcceptModel } from '../../model/non-accept-model';

const readonly = true;
const ROUBLES = '810';

/** What is known of a standing authorisation, in fields that can only be read. */
export class NonAcceptFormModel extends FormModel {
  constructor(
    private readonly _entry: NonAcceptModel,
    private readonly _products: readonly SourceProduct[],
  ) {
    // `getControls` reads `_entry` and `_products`, which are assigned only once `super()` has
    // returned, so `initialize()` has to come after it.
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    const { PERSONAL_ACCOUNT, ADDRESS, ACCOUNT_NO, MAX_VALUE } = this._entry;
    const most = { label: 'Максимальная сумма', readonly };
    // An empty value leaves itself in the array instead of a control, and the filter at the end
    // removes it. A maximum of 0 counts as not set.
    return [
      PERSONAL_ACCOUNT &&
        new TextControlModel('PERSONAL_ACCOUNT', PERSONAL_ACCOUNT, {
          label: 'Номер лицевого счета',
          readonly,
        }),
      ADDRESS &&
        new TextAreaControlModel('ADDRESS', ADDRESS, {
          label: 'Адрес',
          showSymbolsCount: false,
          readonly,
        }),
      ACCOUNT_NO &&
        new SelectProductControlModel(
          'ACCOUNT_NO',
          findProduct(this._products, ACCOUNT_NO),
          [...this._products],
          { label: 'Источник списания', readonly },
        ),
      MAX_VALUE
        ? new AmountControlModel('MAX_VALUE', MAX_VALUE, {
            ...most,
            currency: ROUBLES,
            showFastButton: false,
            disabled: true,
          })
        : new TextControlModel('MAX_VALUE', 'Не установлена', most),
    ].filter((control) => control instanceof ControlModel);
  }
}

/** A card stands for its account. A short number may also stand inside another product's long one. */
function findProduct(products: readonly SourceProduct[], account: string): SourceProduct | null {
  // Exact matches are tried over all products before partial ones: for "123" a product numbered
  // "123" wins over "4512399", even if that one comes first. Null leaves the field without a
  // product.
  return (
    products.find(({ Number }) => Number === account) ??
    products.find(({ PrimaryAccountNumber }) => PrimaryAccountNumber === account) ??
    products.find(({ Number }) => Number.includes(account)) ??
    null
  );
}
