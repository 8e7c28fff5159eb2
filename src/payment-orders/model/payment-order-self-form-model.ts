/*
 * Describes the fields of a transfer by full requisites, writes their values into a payment
 * request and fills them back from a saved one. The base class contributes the shared requisites,
 * and the overrides here call it first, then add the recipient's type, the VAT and the own-account
 * switch. A separate subscription compares the form with its template and publishes the outcome in
 * a tracked flag.
 */
import { debounceTime, Subscription } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { RequisiteRegExps } from '@bank/operations/requisite-reg-exps';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { FixedOrderFormModel } from './fixed-order-form-model';

/**
 * In milliseconds. Filling the form changes many fields in a row, so the comparison waits for this
 * pause and runs once for the burst.
 */
const QUIET_TIME = 100;

/** A payment to an account by its full requisites: a person's, a company's, an entrepreneur's, or the client's own. */
export class PaymentOrderSelfFormModel extends FixedOrderFormModel {
  readonly recipientTypes = [
    new SelectItemModel('physical', 'Физическое лицо'),
    new SelectItemModel('legal', 'Юридическое лицо или индивидуальный предприниматель'),
  ];
  /** The client's full name. */
  userFIO = '';
  /** The form differs from its template; known once `formChangesSubscribe` has been called. */
  @tracked accessor IsChange = false;
  private _changes?: Subscription;

  constructor(isPhone = false) {
    super(isPhone);
  }

  /**
   * A repeated call drops the former subscription first, so a change is not compared twice.
   * Without `DefModel` there is nothing to differ from, and the flag stays false.
   */
  formChangesSubscribe(): void {
    this._changes?.unsubscribe();
    this._changes = this.Form.valueChanges.pipe(debounceTime(QUIET_TIME)).subscribe(() => {
      this.IsChange = !!this.DefModel && this.differsFrom(this.DefModel);
    });
  }

  override getControls(): ControlModel[] {
    return [
      this.SrcControl,
      this.AmountControl,
      new CheckboxControlModel('ToSelf', false, { label: 'Платёж на собственный счет' }),
      this.nameControl(),
      this.currencyControl(),
      new SelectControlModel('RecipientType', 'physical', this.recipientTypes, {
        label: 'Тип получателя',
        required: true,
      }),
      this.recipientNameControl(
        'ФИО получателя / Наименование юр. лица или ИП (16)',
        'Введите ФИО получателя или наименование юр.лица или ИП в зависимости от выбранного значения в поле "Тип получателя"',
      ),
      this.accountControl(),
      this.innControl('InnRecipient', {
        label: 'ИНН получателя платежа (61)',
        hint: 'При выполнении перевода на физ.лицо необходимо указывать ИНН банка-получателя',
        regexp: RequisiteRegExps.innRecipientSelfRegexpDefault,
      }),
      this.kppControl(),
      ...this.bankControls(),
      this.purposeControl(),
      ...this.vatControls(),
    ].filter((control) => control !== undefined);
  }

  /**
   * Where `vat()` gives null or undefined, zeros are written, so the request still carries both
   * tax fields.
   */
  protected override writeRequisites(request: PaymentOrderRequestModel): void {
    super.writeRequisites(request);
    request.RECIPIENT_TYPE = this.getFormValue('RecipientType');
    request.FIELD_22 = '';
    request.FIELD_60 = '';
    Object.assign(request, this.vat() ?? { NDS_AMOUNT: '0', NDS_PERCENTAGE: '0' });
  }

  /**
   * The request has no field for `ToSelf`: the switch is inferred from the recipient's name
   * equalling the client's. `userFIO` must therefore be set before filling; while it is empty, the
   * switch is left alone.
   */
  protected override fill(request: PaymentOrderRequestModel): void {
    super.fill(request);
    this.setFormValue('RecipientType', request.RECIPIENT_TYPE);
    if (this.userFIO && this.userFIO === request.FIELD_16) this.setFormValue('ToSelf', true);
  }
}
