/*
 * Describes the fields of a payment to the budget and converts between them and the numbered
 * fields of a payment request. Two getters, read from the form's current values, decide which
 * budget fields apply: one follows the tax switch, the other the prefix of the classification
 * code. Writing packs several controls into one request field, as with the period and the
 * document, and filling splits them again. Filling sets the switch and the code before the period,
 * since the period's target depends on both. A tax receipt, when given, bypasses the form's values
 * on writing.
 */
import { Subject } from 'rxjs';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { RequisiteRegExps } from '@bank/operations/requisite-reg-exps';
import {
  fillTaxPaymentOrderModel,
  PaymentOrderRequestModel,
  TaxReceipt,
} from '@bank/payments/engine/model/payment-order-request-model';
import { FixedOrderFormModel } from './fixed-order-form-model';
import { CodeRecord, OrderReasonRecord } from './payment-order-records';
import { zeroUinValidator } from './zero-uin-validator';

const { NotSet, Monthly, Quarterly, Semiannual, Annual } = CoreConstants.tax1Types;

/**
 * Two-digit texts from '01' to '31': index 0 gives '01', index 30 gives '31'.
 */
const days = Array.from({ length: 31 }, (_, index) => String(index + 1).padStart(2, '0'));

/**
 * The value chosen here becomes the first part of the tax period, before the month and the year,
 * so a day must keep its leading zero. Each call builds new items.
 */
export const tax1Items = (): SelectItemModel<string>[] => [
  new SelectItemModel<string>(NotSet, NotSet, 'Не задан'),
  ...days.map((day) => new SelectItemModel(day, day)),
  new SelectItemModel<string>(Monthly, 'Ежемесячный'),
  new SelectItemModel<string>(Quarterly, 'Ежеквартальный'),
  new SelectItemModel<string>(Semiannual, 'Полугодовой'),
  new SelectItemModel<string>(Annual, 'Годовой'),
];

/** The bank may write a code of digits as a number. */
export const codeItem = ({ Code, Title }: CodeRecord): SelectItemModel<string> =>
  new SelectItemModel(String(Code), String(Code), Title);

/** Only digits can be typed. */
const digitsOnly: TextControlModelOptions = { regexpReplaceMask: /\D/g, inputMode: 'numeric' };

/** A payment to the budget: taxes, customs duties, and whatever else a budget organisation is paid for. */
export class PaymentOrderTaxFormModel extends FixedOrderFormModel {
  /**
   * The value '1' stays within the form: the request gets 'legal' instead, and filling sets '1'
   * again whatever the request holds.
   */
  readonly recipientTypes = [
    new SelectItemModel('1', 'Юридическое лицо или индивидуальный предприниматель'),
  ];
  readonly tax1Types = tax1Items();
  kbkList: CodeRecord[] = [];
  groundList: OrderReasonRecord[] = [];
  /**
   * Offered by `Ground` once the form is filled, so it has to be set before `fill` runs. While it
   * is empty, the control keeps the items it has.
   */
  groundListSelect: SelectItemModel<string>[] = [];
  payerStatusList: SelectItemModel<string>[] = [];

  /** The form is being filled: what the fields demand of each other waits until it is. */
  isFilling = false;
  /** The form has been filled from a template or a past order. */
  readonly filled$ = new Subject<void>();

  /** With the tax receipt of a self-employed client, every requisite is the receipt's. */
  constructor(
    isPhone = false,
    public document?: TaxReceipt,
  ) {
    super(isPhone);
  }

  /** The client pays a tax. */
  get TaxPay(): boolean {
    return !!this.getFormValue('TaxPay');
  }

  /** The classification code is one of the customs. */
  get TamozhPay(): boolean {
    // An unset code makes the chain undefined, which the double negation turns into false.
    return !!this.getFormValue<string | null>('Kbk')?.startsWith('153');
  }

  /**
   * The validator of `Uin` also reads the payer's INN, the document's number and the tax switch,
   * but Angular reruns it by itself only when `Uin` changes. So a change of those three triggers
   * it here. If all the numbers turn out to be '0', the field is marked as touched, though the
   * client may never have entered it.
   */
  override initialize(): void {
    super.initialize();
    const uin = this.getControl('Uin');
    for (const name of ['Inn', 'DocNumber', 'TaxPay']) {
      this.valueChanges(name).subscribe(() => {
        uin?.Control.updateValueAndValidity();
        if (uin?.Control.hasError('zeroUinWithInnAndDocNum')) uin.Control.markAsTouched();
      });
    }
  }

  refreshAmountOptions(): void {
    this.setMaxValue();
  }

  /**
   * The helpers may give undefined in place of a control, and the filter at the end removes those
   * gaps. The values are set and read by the names given here, so renaming a control means
   * changing `fill` and the writing methods too.
   */
  override getControls(): ControlModel[] {
    const taxToggle = new ToggleControlModel('TaxPay', false, {
      type: ToggleType.Once,
      label: 'Уплата налогов',
    });
    return [
      this.SrcControl,
      this.AmountControl,
      taxToggle,
      this.nameControl(),
      this.currencyControl(),
      this.innControl('Inn', {
        label: 'ИНН плательщика (60)',
        hint: 'ИНН состоит максимум из 12 цифр',
        regexp: RequisiteRegExps.innRegexpDefault,
        customValidators: [FormValidators.innValidator],
      }),
      new SelectControlModel('RecipientType', '1', this.recipientTypes, {
        label: 'Тип получателя',
        hint: 'Для данного типа платежа получатель может быть только юридическим лицом или ИП',
        readonly: true,
      }),
      this.recipientNameControl(
        'Наименование юр. лица или ИП (16)',
        'Укажите полное или сокращенное наименование организации-получателя. Для ИП укажите его ФИО и правовой статус.',
      ),
      this.accountControl(),
      this.innControl('InnRecipient', {
        label: 'ИНН получателя платежа (61)',
        hint: 'ИНН получателя платежа должен состоять максимум из 12 цифр',
        regexp: RequisiteRegExps.innRecipientTaxRegexpDefault,
        customValidators: [FormValidators.innValidator],
      }),
      this.kppControl(),
      ...this.bankControls(),
      this.purposeControl(),
      ...this.vatControls(),
      ...this._budgetControls(),
      ...this._taxControls(),
    ].filter((control) => control !== undefined);
  }

  /**
   * With a receipt the method ends early: neither the base class's requisites nor the form's
   * values are written here.
   */
  protected override writeRequisites(request: PaymentOrderRequestModel): void {
    if (this.document) {
      fillTaxPaymentOrderModel(request, this.document);
      return;
    }
    super.writeRequisites(request);
    request.RECIPIENT_TYPE = 'legal';
    request.FIELD_22 = this.getFormValue('Uin');
    request.FIELD_60 = this.getFormValue('Inn');
    // When `vat()` gives nothing, `Object.assign` copies nothing and the request's tax fields stay
    // as they were.
    Object.assign(request, this.vat());
    // A payment that is neither a tax nor a customs one gets no classification code, period or
    // document from this method, even if those controls hold values.
    if (this.TaxPay || this.TamozhPay) this._writeBudgetFields(request);
  }

  /**
   * The order matters. `TaxPay` and `Kbk` come before `_fillPeriod`, which reads both through the
   * getters, and the items of `Ground` come before its value. `isFilling` is lowered before
   * `filled$` emits, so subscribers already see the form as complete.
   */
  protected override fill(request: PaymentOrderRequestModel): void {
    this.isFilling = true;
    super.fill(request);
    this.setFormValue('TaxPay', !!request.IS_BUDGET_PAYMENT);
    this.setFormValue('Inn', request.FIELD_60);
    this.setFormValue('RecipientType', '1');
    this.setFormValue('Kbk', request.FIELD_104);
    // A missing or empty UIN becomes '0', the value the field's hint gives for an unknown one.
    this.setFormValue('Uin', request.FIELD_22 || '0');
    this.setFormValue('Oktmo', request.FIELD_105);
    this.setFormValue('PayerStatus', request.FIELD_101);
    if (this.groundListSelect.length) {
      this.getControl<SelectControlModel>('Ground')?.setItems(this.groundListSelect);
    }
    this.setFormValue('Ground', request.FIELD_106);
    this._fillPeriod(request.FIELD_107);
    this._fillDocument(request.FIELD_108);
    this.setFormValue('DocDate', request.FIELD_109);
    this.isFilling = false;
    this.filled$.next();
  }

  /**
   * Customs are checked first, so with a customs code the saved text goes whole into `taxTamozh`,
   * even when the tax switch is on. For a tax, '05.03.2024' is split into '05', '03' and '2024'. A
   * text without dots sets the type alone, and the month and the year receive undefined. For other
   * payments the period's fields are left untouched.
   */
  private _fillPeriod(saved: string | null | undefined): void {
    const period = saved || NotSet;
    if (this.TamozhPay) return this.setFormValue('taxTamozh', period);
    if (!this.TaxPay) return;
    const [type, month, year] = period.split('.');
    this.setFormValue('Tax1', type);
    this.setFormValue('Tax2', month);
    this.setFormValue('Tax3', year);
  }

  /** A type stands only before a semicolon. */
  private _fillDocument(document: string | undefined): void {
    // Nothing saved leaves both fields with the values they had, such as the starting '0' of the
    // number.
    if (!document) return;
    // Reversing puts the number first whether or not there is a type: 'AB;123' gives '123' and
    // 'AB', while '123' gives the number and an undefined type.
    const [number, type] = document.split(';').reverse();
    this.setFormValue('PayerDocumentType', type);
    this.setFormValue('DocNumber', number);
  }

  /**
   * Called when the payment is a tax or a customs one; if it is both, customs decide the period
   * and its role. The role has to change together with `FIELD_107`, because the same field carries
   * either an office's code or a tax period.
   */
  private _writeBudgetFields(request: PaymentOrderRequestModel): void {
    const type: string | undefined = this.getFormValue('PayerDocumentType');
    const number: string | undefined = this.getFormValue('DocNumber');
    request.IS_BUDGET_PAYMENT = true;
    request.FIELD_101 = this.getFormValue('PayerStatus');
    request.FIELD_104 = this.getFormValue('Kbk');
    request.FIELD_105 = this.getFormValue('Oktmo');
    request.FIELD_106 = this.getFormValue('Ground');
    request.FIELD_107 = this.TamozhPay ? this.getFormValue('taxTamozh') : this._period();
    request.FIELD_107_ROLE = this.TamozhPay ? 'CUSTOMS_OFFICE_CODE' : 'TAX_PERIOD';
    // The type is written only beside a number: 'AB' and '123' give 'AB;123', and 'AB' with an
    // empty number gives undefined. The text '0' is not empty, so it counts as a number here and
    // 'AB' gives 'AB;0'. `_fillDocument` relies on this order and on the semicolon.
    request.FIELD_108 = type && number ? `${type};${number}` : number || undefined;
    request.FIELD_109 = this.getFormValue('DocDate');
  }

  private _period(): string | undefined {
    const [type, month, year] = ['Tax1', 'Tax2', 'Tax3'].map((name) =>
      this.getFormValue<string | null>(name),
    );
    // The month may be typed as one digit and is padded: '05', '3' and '2024' give '05.03.2024'.
    // With neither month nor year, the type alone is the period, and null becomes undefined.
    if (month && year) return `${type}.${month.padStart(2, '0')}.${year}`;
    return (month || year ? this.getFormValue('taxTamozh') : type) ?? undefined;
  }

  private _budgetControls(): ControlModel[] {
    const codePlaceholder = this.isPhone
      ? 'Начните ввод кода или наименования'
      : 'Начните вводить код или наименование';
    // The code's pattern takes '0' or twenty digits that are not all zeros: the lookahead rejects
    // a row of zeros before the digits are counted. The second validator of `Uin` gets a function,
    // not values, so it reads the INN and the document's number afresh on each check. With the tax
    // switch off that function gives false, which lifts the rule. `PayerStatus` starts with no
    // items and has to be given them from outside this method.
    return [
      new StringAutocompleteInputControlModel('Kbk', '', undefined, {
        label: 'Код бюджетной классификации (104)',
        placeholder: codePlaceholder,
        hint: 'КБК состоит из 20 цифр',
        required: true,
        regexp: /^(?:0|(?!0+$)\d{20})$/,
      }),
      new TextControlModel('Uin', '', {
        ...digitsOnly,
        label: 'Код УИН (22)',
        placeholder: 'Введите код УИН',
        hint: 'УИН состоит из 20 или 25 цифр. \nЕсли не знаете - укажите "0"\n',
        required: true,
        maxLength: 25,
        customValidators: [
          FormValidators.checkUin(),
          zeroUinValidator(
            () => this.TaxPay && [this.getFormValue('Inn'), this.getFormValue('DocNumber')],
          ),
        ],
      }),
      new StringAutocompleteInputControlModel('Oktmo', '', undefined, {
        label: 'Код ОКТМО (105)',
        placeholder: codePlaceholder,
        hint: 'ОКТМО состоит максимум из 11 цифр',
        required: true,
        offDefaultSearch: true,
        regexp: RequisiteRegExps.oktmoRegexpDefault,
        customValidators: [FormValidators.notAllZero],
      }),
      new SelectControlModel<string>('PayerStatus', null, [], {
        label: 'Статус плательщика (101)',
        placeholder: 'Выберите статус плательщика',
        hint: 'Выберите статус, идентифицирующий плательщика денежных средств',
        required: true,
      }),
    ];
  }

  private _taxControls(): ControlModel[] {
    // `DocNumber` starts as '0', which the check of `Uin` counts as no number at all: with '0' in
    // the INN and the UIN as well, a tax payment is refused. The year's pattern admits 1900 to
    // 2199. `Ground` has no items until they are set, by `fill` or from outside.
    return [
      new SelectControlModel<string>('Ground', null, [], {
        label: 'Показатель основания платежа (106)',
        placeholder: 'Выберите показатель основания платежа',
        hint: 'Выберите основание платежа из списка. Если подходящее основание отсутствует, укажите "0"',
        required: true,
      }),
      new SelectControlModel<string>('Tax1', NotSet, this.tax1Types, {
        label: 'Тип налогового периода',
        placeholder: 'Выберите показатель основания платежа',
        hint: 'Укажите налоговый период.\nЕсли он неизвестен, укажите "0"\n',
        required: true,
      }),
      new TextControlModel('Tax2', '', {
        ...digitsOnly,
        label: 'Месяц',
        hint: 'Укажите месяц налогового периода (должен состоять из двух цифр, к примеру 05)',
        required: true,
        maxLength: 2,
      }),
      new TextControlModel('Tax3', '', {
        ...digitsOnly,
        label: 'Год',
        hint: 'Укажите год налогового периода (должен состоять из четырех цифр)',
        required: true,
        maxLength: 4,
        regexp: /^(?:19|20|21)\d\d$/,
      }),
      new TextControlModel('taxTamozh', '0', {
        ...digitsOnly,
        label: 'Код таможенного органа',
        placeholder: this.isPhone ? 'Начните ввод кода' : 'Введите код таможенного органа',
        required: true,
      }),
      new StringAutocompleteInputControlModel('PayerDocumentType', null, undefined, {
        label: 'Тип документа',
        placeholder: 'Выберите тип документа',
        hint: 'Выберите тип документа, на основании которого совершается платеж',
        allowInput: false,
      }),
      new TextControlModel('DocNumber', '0', {
        label: 'Номер документа (108)',
        placeholder: this.isPhone ? 'Введите номер документа' : ' ',
        hint: 'Для таможенного и налогового платежа  введите номер документа, являющегося основанием платежа. Для иных платежей введите номер документа, удостоверяющего личность плательщика',
        minLength: 1,
        maxLength: 15,
      }),
      new TextControlModel('DocDate', '0', {
        label: 'Дата документа (109)',
        placeholder: this.isPhone ? 'ДД.ММ.ГГГГ' : 'дд.мм.гггг',
        hint: 'Введите дату документа, являющегося основанием платежа. Если в поле "Показатель основания платежа" указано значение "ЗД", "БФ", "ЗТ", то укажите "0"',
        tvMask: { mask: '99.99.9999' },
        inputMode: 'numeric',
      }),
    ];
  }
}
