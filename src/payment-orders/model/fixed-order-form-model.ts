import { startWith, Subject } from 'rxjs';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { AmountControlModel, AmountSource } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlModelOptions } from '@bank/forms/model/control-model-options';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import {
  StringAutocompleteInputControlModel,
  StringAutocompleteInputControlModelOptions,
} from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { LEAST_AMOUNT } from '@bank/transfers/model/transfer-form-model';
import { accountKeyValidator } from './account-key-validator';
import { PaymentOrderFormBase } from './payment-order-form-base';
import { BankRecord } from './payment-order-records';
import { vatAmount, vatItem } from './vat';

const ROUBLES = '810';
const NO_VAT = '0';
const LONGEST_NAME = 160;
const LONGEST_PURPOSE = 210;

const digits = (option: TextControlModelOptions): TextControlModelOptions => ({
  required: true,
  inputMode: 'numeric',
  ...option,
});

/** What the payment to an account and the payment to the budget share: the fields that never change, and their rules. */
export abstract class FixedOrderFormModel extends PaymentOrderFormBase {
  currency: SelectItemModel<string>[] = [];
  ndsTypes: SelectItemModel<string>[] = [];
  bankList: BankRecord[] = [];
  /** Whose name and account stand in the form. They go when the client enters another BIK. */
  bank?: BankRecord;
  /** Once it has emitted, the amount is bounded by the balance no longer, until `initializeValueChanges`. */
  readonly amountChanges$ = new Subject<void>();
  /** The same amount outside the form, always bounded: whether a template can be paid while its own amount has no bound. */
  shadowAmountControl: AmountControlModel | undefined;
  private _isAmountBound = true;

  /** Phones have shorter placeholders. */
  constructor(protected readonly isPhone: boolean) {
    super(TransferType.PaymentOrder);
    this.amountChanges$.subscribe(() => (this._isAmountBound = false));
  }

  override initialize(): void {
    super.initialize();
    this.AmountControl?.replaceOptions({ showFastButton: false });
    const account = this.getControl('BeneficiaryAccNumber');
    for (const name of ['Bik', 'CorrAccNumber']) {
      this.valueChanges(name).subscribe(() => {
        if (account?.CurrentValue) account.Control.markAsTouched();
        account?.Control.updateValueAndValidity();
      });
    }
    this.valueChanges<string | null>('Bik').subscribe((bik) => this._dropFormerBank(bik));
    const amount = this.AmountControl;
    const shadow = new AmountControlModel('Amount', undefined, {
      required: true,
      minValue: LEAST_AMOUNT,
    });
    this.shadowAmountControl = shadow;
    amount?.ValueChanges.pipe(startWith(amount.CurrentValue)).subscribe((value) =>
      shadow.setValue(value, true, false),
    );
    this.setAmountParams();
  }

  /** Bounds the amount by the balance of the source, once. */
  setMaxValue(): void {
    this.boundAmount();
  }

  /** From now on the balance bounds the amount again. */
  initializeValueChanges(): void {
    this._isAmountBound = true;
    this.boundAmount();
  }

  /** The first of these is chosen, if it is the rouble. */
  setCurrencies(codes: readonly string[]): void {
    this.currency = codes.map(
      (code) => new SelectItemModel(code, CoreConstants.NameByCode[code] ?? code),
    );
    const control = this.getControl<SelectControlModel>('Currency');
    control?.setItems(this.currency);
    if (!control?.CurrentValue) control?.setValue(ROUBLES, true, false);
  }

  /** A rate that has been chosen before stays. */
  setVatRates(rates: readonly string[]): void {
    this.ndsTypes = rates.map(vatItem);
    const control = this.getControl<SelectControlModel>('Nds');
    control?.setItems(this.ndsTypes);
    if (!control?.CurrentValue) control?.setValue(NO_VAT, true, false);
  }

  override updateModel(request: PaymentOrderRequestModel): void {
    super.updateModel(request);
    this.writeRequisites(request);
  }

  protected writeRequisites(request: PaymentOrderRequestModel): void {
    request.FIELD_13 = this.getFormValue('BankName');
    request.FIELD_14 = this.getFormValue('Bik');
    request.FIELD_15 = this.getFormValue('CorrAccNumber');
    request.FIELD_16 = this.getFormValue('UlName');
    request.FIELD_17 = this.getFormValue('BeneficiaryAccNumber');
    request.FIELD_24 = this.getFormValue('Description');
    request.FIELD_61 = this.getFormValue('InnRecipient');
    request.FIELD_103 = this.getFormValue('Kpp');
    request.Comment = this.getFormValue('Name') || 'Без описания';
  }

  protected override fill(request: PaymentOrderRequestModel): void {
    this.bank = { Bic: request.FIELD_14, Name: request.FIELD_13, Account: request.FIELD_15 };
    super.fill(request);
    this.setFormValue('Name', request.Comment);
    this.setFormValue('InnRecipient', request.FIELD_61);
    this.setFormValue('UlName', request.FIELD_16);
    this.setFormValue('BeneficiaryAccNumber', request.FIELD_17);
    this.setFormValue('Kpp', request.FIELD_103);
    this.setFormValue('BankName', request.FIELD_13);
    this.setFormValue('Bik', request.FIELD_14);
    this.setFormValue('CorrAccNumber', request.FIELD_15);
    this.setFormValue('Description', request.FIELD_24);
    const rate = request.NDS_PERCENTAGE;
    const hasVat = !!rate && vatAmount(1, rate) !== NO_VAT;
    this.setFormValue('WithNds', hasVat);
    if (hasVat) this._chooseVat(rate);
  }

  /** Amount and rate of the tax, or nothing without one. */
  protected vat(): Pick<PaymentOrderRequestModel, 'NDS_AMOUNT' | 'NDS_PERCENTAGE'> | undefined {
    const rate = this.getFormValue<string | null>('Nds');
    if (!rate || vatAmount(1, rate) === NO_VAT) return undefined;
    return {
      NDS_AMOUNT: vatAmount(this.AmountControl?.CurrentValue ?? 0, rate),
      NDS_PERCENTAGE: rate,
    };
  }

  protected override limitAmount(funds: AmountSource | null): void {
    const shadow = this.shadowAmountControl;
    shadow?.setProduct(funds, true);
    shadow?.Control.updateValueAndValidity();
    this.AmountControl?.setProduct(funds);
    if (this._isAmountBound) this.boundAmount();
  }

  protected nameControl(): ControlModel {
    return new TextControlModel('Name', '', {
      label: 'Наименование',
      placeholder: 'Введите наименование',
      hint: 'Наименование платежного поручения для отображения в списке шаблонов',
    });
  }

  protected currencyControl(): ControlModel {
    return new SelectControlModel<string>('Currency', null, [], {
      label: 'Валюта',
      required: true,
    });
  }

  protected recipientNameControl(label: string, hint: string): ControlModel {
    return new TextControlModel('UlName', '', {
      label,
      placeholder: this.isPhone ? 'Введите наименование' : '',
      hint,
      required: true,
      maxLength: LONGEST_NAME,
    });
  }

  protected accountControl(): ControlModel {
    return new TextControlModel(
      'BeneficiaryAccNumber',
      '',
      digits({
        label: 'Счёт получателя платежа (17)',
        placeholder: this.isPhone ? 'Введите счет получателя' : 'Введите счет получателя платежа',
        hint: 'Счет получателя должен состоять из 20 цифр',
        tvMask: InputMaskOptions.AccNumberMask,
        regexp: /^\d{20}$/,
        customValidators: [
          accountKeyValidator(() => ({
            bik: this.getFormValue('Bik'),
            corrAccount: this.getFormValue('CorrAccNumber'),
          })),
        ],
      }),
    );
  }

  protected innControl(name: string, options: TextControlModelOptions): ControlModel {
    return new TextControlModel(
      name,
      '',
      digits({
        placeholder: this.isPhone ? 'Введите ИНН' : 'Введите значение ИНН',
        tvMask: InputMaskOptions.InnMaskOptions,
        ...options,
      }),
    );
  }

  protected kppControl(): ControlModel {
    return new TextControlModel(
      'Kpp',
      '',
      digits({
        label: 'КПП получателя платежа (103)',
        placeholder: this.isPhone ? 'Введите КПП' : 'Введите значение КПП',
        hint: 'КПП  состоит из 9 цифр. \nЕсли не знаете - укажите "0"\n',
        required: false,
        tvMask: InputMaskOptions.KppMaskMaskOptions,
        regexp: /^(?:0|(?!00)\d{9})$/,
      }),
    );
  }

  protected bankControls(): ControlModel[] {
    return [
      this._bankControl('BankName', {
        label: 'Название банка (13)',
        placeholder: this.isPhone
          ? 'Начните ввод наименования'
          : 'Начните вводить наименование банка или название города',
        hint: 'Выберите банк, в котором открыт счет получателя',
      }),
      this._bankControl('Bik', {
        label: 'БИК (14)',
        placeholder: this.isPhone ? 'Начните ввод БИК' : 'Начните вводить номер БИК',
        hint: 'БИК состоит из 9 цифр',
        tvMask: InputMaskOptions.BikMaskMaskOptions,
        regexp: /^(?:0|\d{9})$/,
        inputMode: 'numeric',
      }),
      this._bankControl('CorrAccNumber', {
        label: 'Корреспондентский счет (15)',
        placeholder: this.isPhone
          ? 'Начните ввод корр. счета'
          : 'Введите номер корреспондентского счета',
        hint: 'Состоит максимум из 20 цифр',
        tvMask: InputMaskOptions.AccNumberMask,
        regexp: /^(?:0|\d{20})$/,
        inputMode: 'numeric',
      }),
    ];
  }

  protected purposeControl(): ControlModel {
    return new TextAreaControlModel('Description', '', {
      label: 'Назначение платежа (24)',
      placeholder: 'Введите назначение платежа',
      hint: 'Введите назначение платежа (не более 210 символов, включая пробелы и знаки препинания) - например, "налог на землю" или "платеж за детский сад"',
      required: true,
      showSymbolsCount: true,
      customValidators: [FormValidators.minMaxLength(0, LONGEST_PURPOSE)],
    });
  }

  protected vatControls(): ControlModel[] {
    const label: ControlModelOptions = { label: 'НДС' };
    return [
      new CheckboxControlModel('WithNds', false, label),
      new SelectControlModel<string>('Nds', null, [], { ...label, required: true, readonly: true }),
    ];
  }

  private _bankControl(
    name: string,
    options: StringAutocompleteInputControlModelOptions,
  ): ControlModel {
    return new StringAutocompleteInputControlModel(name, '', undefined, {
      required: true,
      offDefaultSearch: true,
      showDescription: false,
      ...options,
    });
  }

  private _dropFormerBank(bik: string | null): void {
    const former = this.bank;
    if (!former || former.Bic === bik) return;
    this.bank = undefined;
    const own = { BankName: former.Name, CorrAccNumber: former.Account || '0' };
    for (const [name, value] of Object.entries(own)) {
      if (this.getFormValue(name) === value) this.getControl(name)?.setValue('', true, false);
    }
  }

  /** A past order keeps its rate, also one that is no longer offered. */
  private _chooseVat(rate: string): void {
    const control = this.getControl<SelectControlModel>('Nds');
    if (!this.ndsTypes.some(({ Value }) => Value === rate)) {
      this.ndsTypes = [...this.ndsTypes, vatItem(rate)];
      control?.setItems(this.ndsTypes);
    }
    control?.setValue(rate);
  }
}
