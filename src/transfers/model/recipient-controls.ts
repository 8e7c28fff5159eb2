import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { SourceProduct } from '@bank/operations/transfer-form-model-base';
import { OutsideForm, TransferType } from '@bank/operations/transfer-type';
import { BankOption, bankOption, OWN_BANK_TITLE, ownBankId } from './banks';
import { SelectBankControlModel } from './select-bank-control-model';

/** The fields that say who gets the money; each kind of transfer has some of them. */
export interface RecipientControls {
  Fio?: TextControlModel;
  TgtControl?: TextControlModel | SelectProductControlModel<SourceProduct>;
  PhoneControl?: PhoneControlModel;
  /** The other side's bank. */
  TgtControl1?: SelectProductControlModel<BankOption>;
}

export interface RecipientFacts {
  /** The client's products that can receive money. */
  targets: SourceProduct[];
  /** The card comes from a past operation, a template or a refill, and is only shown. */
  isCardFixed: boolean;
}

export const NoTargetsHint = 'Нет счетов для зачисления';

export const typedCardOptions = (): TextControlModelOptions => ({
  readonly: false,
  tvMask: { mask: '9999 9999 9999 9999 9999', unMask: true },
  customValidators: [FormValidators.creditCardLuhnAlgorithmValidator],
});

export const shownCardOptions = (): TextControlModelOptions => ({
  readonly: true,
  tvMask: null,
  customValidators: [],
});

export const russianPhoneOptions = (): TextControlModelOptions => ({
  required: true,
  tvMask: { mask: '+7 (999) 999-99-99', unMask: true, printMask: '+7' },
  customValidators: [FormValidators.validatePhone(true, 7, '+7')],
});

export function recipientControls(
  kind: TransferType | undefined,
  { targets, isCardFixed }: RecipientFacts,
): RecipientControls {
  const disabled = !targets.length;
  const phone = { label: 'Телефон получателя', placeholder: '', showContactsIcon: true, disabled };
  const bank = {
    required: true,
    label: 'Банк получателя',
    placeholder: 'Выберите банк получателя',
    searchMode: true,
  };

  switch (kind) {
    case TransferType.FastPaymentSystem:
      return {
        PhoneControl: new PhoneControlModel(Name.Phone, '', {
          ...phone,
          ...russianPhoneOptions(),
          showLastTransfers: true,
        }),
        TgtControl1: new SelectBankControlModel(Name.TgtProduct, null, [], bank),
      };
    case TransferType.Me2Me:
      return {
        TgtControl1: new SelectProductControlModel<BankOption>(Name.TgtProduct, null, [], {
          ...bank,
          readonly: true,
          label: 'Из банка',
          placeholder: 'Выберите банк списания',
        }),
      };
    case TransferType.ToMyAccount:
      return {
        TgtControl: new SelectProductControlModel(Name.TgtProduct, null, targets, {
          required: true,
          label: 'Счет зачисления',
          placeholder: 'Выберите счет зачисления',
        }),
      };
    case TransferType.LyvAccount:
      return {
        Fio: new TextControlModel(Name.Fio, '', {
          required: true,
          readonly: true,
          label: 'Получатель',
          placeholder: '',
        }),
        TgtControl: accountControl({ label: 'Счет получателя', readonly: true }),
        TgtControl1: new SelectProductControlModel(
          'BankName',
          bankOption(ownBankId(), OWN_BANK_TITLE),
          [],
          {
            ...bank,
            readonly: true,
            disabled: true,
            cssClass: 'form__group_short',
          },
        ),
      };
    case TransferType.ToAccount:
      return {
        TgtControl: accountControl({
          label: 'Счет зачисления:',
          hint: 'Короткий номер счета',
          disabled,
        }),
      };
    case TransferType.ToCard:
      return {
        TgtControl: new TextControlModel(Name.TgtProduct, '', {
          required: true,
          label: 'Карта зачисления',
          inputMode: 'numeric',
          disabled,
          ...(isCardFixed ? shownCardOptions() : typedCardOptions()),
        }),
      };
    case TransferType.TransferVisa:
      return {
        TgtControl: new TextControlModel(Name.Phone, '', {
          ...phone,
          required: true,
          inputMode: 'tel',
          tvMask: { mask: '+999999999999999', unMask: true, printMask: '', isPhone: false },
          hint: 'Введите номер телефона в формате <код страны><номер телефона>.\nНапример, если номер телефона в России (код страны «7»), то вы должны ввести его следующим образом: 79501112233',
        }),
      };
    default:
      kind satisfies OutsideForm | undefined;
      return {};
  }
}

function accountControl(options: TextControlModelOptions): TextControlModel {
  return new TextControlModel(Name.TgtProduct, '', {
    required: true,
    maxLength: 20,
    regexpReplaceMask: /\D/,
    placeholder: '',
    inputType: 'number',
    inputMode: 'numeric',
    ...options,
  });
}
