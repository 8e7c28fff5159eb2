import { distinctUntilChanged } from 'rxjs';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { toArray } from '@bank/core/utils/object-utils';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { RequisiteRegExps } from '@bank/operations/requisite-reg-exps';
import { PaymentOrderTaxFormModel } from './payment-order-tax-form-model';
import { checkInnRecipient } from './recipient-kpp';

const NONE = '0';
const { Quarterly, Semiannual, Annual } = CoreConstants.tax1Types;

/** Grounds of payment, in Cyrillic letters. */
const withoutPeriod = ['АП', 'АР'];
const withoutNumber = ['ТП', 'ЗД'];
const withoutDate = ['ЗД', 'БФ', 'ЗТ'];
const withDate = ['ТР', 'РС', 'ОТ', 'РТ', 'ПБ', 'ПР', 'ИН'];

const month = /^(?:0?[1-9]|1[0-2])$/;
/** What the second part of the period may be, by its first part. */
const periodParts: Partial<Record<string, RegExp>> = {
  [Quarterly]: /^0[1-4]$/,
  [Semiannual]: /^0[12]$/,
  [Annual]: /^00$/,
};

/**
 * What the requisites of a payment to the budget demand of each other. A rule that is told to keep
 * the values only says what can be edited: what a template or a past order has brought stays until
 * the client changes something.
 */
export class BudgetRules {
  constructor(private readonly _form: PaymentOrderTaxFormModel) {}

  /** For as long as the form lives. */
  follow(): void {
    this._on(['Kbk'], () => this.taxTypeValidate());
    this._on(['TaxPay', 'Kbk'], () => this.checkGround());
    this._on(['TaxPay', 'Kbk', 'Ground'], () => {
      this.check107();
      this.checkDocNumber();
      this.checkDocDate();
    });
    this._on(['Tax1'], () => this.checkTax1());
    this._on(['Tax2', 'Tax3'], () => this.checkHalves());
    this._on(['PayerDocumentType'], () => this.checkDocumentType());
    this._on(['InnRecipient'], () => this._checkKpp());
    this._form.filled$.subscribe(() => this.checkAll(true));
  }

  checkAll(keepsValues = false): void {
    this.checkGround(keepsValues);
    this.check107(keepsValues);
    this.checkTax1(keepsValues);
    this.checkDocNumber(keepsValues);
    this.checkDocDate(keepsValues);
    this._checkKpp(keepsValues);
  }

  /** A code of the customs or of the tax service makes the payment a tax payment. Nothing takes that back. */
  taxTypeValidate(): void {
    const isTax = /^(?:153|182)/.test(this._value('Kbk'));
    if (isTax && !this._form.TaxPay) this._form.getControl('TaxPay')?.setValue(true, true, false);
  }

  /** Which grounds can be chosen. */
  checkGround(keepsValue = false): void {
    const { TaxPay, TamozhPay, groundList, groundListSelect } = this._form;
    if (!groundList.length || (TamozhPay && !TaxPay)) return;
    const tag = TamozhPay ? 'customs' : 'tax';
    const codes = groundList
      .filter(({ Code, Tags }) => (TaxPay ? toArray(Tags).includes(tag) : Code === NONE))
      .map(({ Code }) => Code);
    const chosen = this._value('Ground');
    if (keepsValue) codes.push(chosen);

    const ground = this._control<SelectControlModel>('Ground');
    ground.setItems(groundListSelect.filter(({ Value }) => codes.includes(Value)));
    if (codes.includes(chosen)) return;
    const usual = TamozhPay ? '00' : 'ТП';
    ground.setValue(TaxPay ? usual : NONE, true, false);
  }

  /** Period or customs office. */
  check107(keepsValues = false): void {
    const { TaxPay, TamozhPay } = this._form;
    // What is not shown must not be wrong.
    if (!TamozhPay || (!TaxPay && !this._value('taxTamozh'))) this._set('taxTamozh', NONE);
    if (!TaxPay) return this._set('Tax1', NONE);
    const isWithoutPeriod = TamozhPay || withoutPeriod.includes(this._value('Ground'));
    this._control('Tax1').setReadonly(isWithoutPeriod);
    this._control('taxTamozh').setReadonly(!TamozhPay);
    if (isWithoutPeriod && !keepsValues) this._set('Tax1', NONE);
  }

  /** The parts of the period. */
  checkTax1(keepsValues = false): void {
    const type = this._value('Tax1') || NONE;
    const readonly = type === NONE;
    const regexp = readonly ? undefined : (periodParts[type] ?? month);
    this._control<TextControlModel>('Tax2').replaceOptions({ readonly, regexp });
    this._control('Tax3').replaceOptions({ readonly });
    if (readonly && !keepsValues) {
      this._set('Tax2', '');
      this._set('Tax3', '');
    }
    this.checkHalves();
  }

  /** Month and year: both or neither. */
  checkHalves(): void {
    const [part, year] = [this._control('Tax2'), this._control('Tax3')];
    part.replaceOptions({ required: !!year.CurrentValue });
    year.replaceOptions({ required: !!part.CurrentValue });
  }

  checkDocNumber(keepsValue = false): void {
    const { TaxPay, TamozhPay } = this._form;
    const readonly = withoutNumber.includes(this._value('Ground'));
    if (!keepsValue && (readonly || !(TaxPay || TamozhPay))) this._set('DocNumber', NONE);
    this._control('DocNumber').setReadonly(readonly);
  }

  checkDocDate(keepsValue = false): void {
    const { TaxPay, TamozhPay } = this._form;
    const ground = this._value('Ground');
    const followsGround = (TaxPay && !TamozhPay) || this._value('DocDate') === NONE;
    const readonly = followsGround && withoutDate.includes(ground);
    if (!keepsValue && (readonly || !followsGround)) this._set('DocDate', NONE);
    this._control<TextControlModel>('DocDate').replaceOptions({
      readonly,
      regexp:
        followsGround && withDate.includes(ground)
          ? RequisiteRegExps.docDateRegexpWithoutZero
          : RequisiteRegExps.docDateRegexpDefault,
    });
  }

  /** No document, no number and no date, unless the ground demands one. */
  checkDocumentType(): void {
    const isNone = !this._value('PayerDocumentType');
    for (const name of ['DocNumber', 'DocDate']) {
      if (isNone) this._set(name, NONE);
      this._control(name).setReadonly(isNone);
    }
    if (withDate.includes(this._value('Ground'))) this._control('DocDate').setReadonly(false);
  }

  private _checkKpp(keepsValue = false): void {
    checkInnRecipient(this._control('InnRecipient'), this._control('Kpp'), keepsValue);
  }

  private _on(names: readonly string[], rule: () => void): void {
    for (const name of names) {
      // A list announces its choice once more when it is drawn: that is no change.
      const changes$ = this._form.valueChanges<unknown>(name).pipe(distinctUntilChanged());
      changes$.subscribe(() => {
        if (!this._form.isFilling) rule();
      });
    }
  }

  private _value(name: string): string {
    return this._form.getFormValue<string | null>(name) ?? '';
  }

  /** The form always has them. */
  private _control<Model extends ControlModel = ControlModel>(name: string): Model {
    return this._form.getControl<Model>(name) as Model;
  }

  private _set(name: string, value: string): void {
    if (this._value(name) !== value) this._control(name).setValue(value, true, false);
  }
}
