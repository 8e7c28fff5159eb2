import { Subscription } from 'rxjs';
import { inKopecks, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { isNil } from '@bank/core/utils/values';
import { AmountControlModel, AmountSource } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import {
  BillEntry,
  MultiPaymentType,
  SubPaymentControlModel,
} from '@bank/forms/model/sub-payment-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { accountOf, SourceProduct } from '@bank/operations/transfer-form-model-base';
import { readSavedBill } from '@bank/payments/engine/model/bills';
import { PaymentFormModel } from '@bank/payments/engine/model/payment-form-model';
import { TemplateForm } from '@bank/payments/engine/model/template-form';
import { SUMSTRS_FIELD } from '@bank/payments/engine/model/vendor-field-model';
import {
  VendorAttribute,
  VendorPaymentModel,
  VendorPaymentRequest,
} from '@bank/payments/engine/model/vendor-payment-model';
import { AutoPaymentInfoModel, AutoPaymentType } from './auto-payment-info-model';
import { AutopaymentFormModel } from './autopayment-form-model';

const PLAN = 'PlanForm';
const NOTIFICATION = 'Notification';
const BILL_MARK = 'SubPayment';

/** What a save would keep, beside the autopayment. */
interface Content {
  amount: string;
  name: string;
  source?: string;
  attributes: string;
}

/** A payment to a vendor that is kept as a template, perhaps with an autopayment. */
export class PaymentTemplateFormModel extends PaymentFormModel implements TemplateForm {
  override IsTemplate = true;
  @tracked accessor TemplateName: string | undefined;
  /** The template's name as it was loaded. */
  Comment?: string;
  @tracked accessor IsChange = false;

  readonly IsPlanned = new ToggleControlModel('IsPlanned', false, {
    label: 'Автоплатеж',
    hint: 'Автоплатеж обеспечивает регулярное выполнение платежа с выбранной периодичностью.\n\nВ случае невозможности выполнения платежа в выбранную дату / день недели, в последующие дни будет осуществлено ещё несколько попыток',
  });
  /** There while the switch is on. */
  @tracked accessor PlanForm: AutopaymentFormModel | undefined;
  /** The autopayment that the bank keeps. */
  DefPlan?: AutoPaymentInfoModel;
  isAutoPaymentDef = false;
  /** The wish for messages about the account; there while they can be ordered. */
  @tracked accessor Notification: CheckboxControlModel | undefined;

  /** The fixed sums, while today's debts stand in their place. */
  private _fixedSums?: number[];
  private _saved?: Content;
  private _watch?: Subscription;

  constructor(public canAddNotification?: (account: string) => boolean) {
    super();
    this.IsPlanned.ValueChanges.subscribe((isOn) => this._switch(!!isOn));
  }

  get CanAddNotification(): boolean {
    const account = this._account;
    return !!account && !!this.canAddNotification?.(account);
  }

  /** Why today's debt can't be paid by hand. An autopayment of it can be saved all the same. */
  get debtNote(): string | undefined {
    const debt = super.keptSum;
    if (!this.Prefilled || !this._isOfDebt || this.isTaken(debt)) return undefined;
    return debt
      ? `Сейчас задолженность ${formatMoneyText(debt, '810')}: столько получатель не принимает`
      : 'Сейчас задолженности нет';
  }

  /** An autopayment of a fixed sum keeps its own; any other template follows the vendor, if that names one. */
  override get SumStr(): string | undefined {
    const { owed, billed, DefModel } = this;
    const kept = DefModel?.Amount;
    if (this._isFixed) return kept;
    if (this.TemplateId) return owed || kept;
    // A new one is made of a payment: a debt that has just been paid is nothing by now.
    return !billed && parseAmount(owed) > 0 ? owed : kept;
  }

  /** Unless a fixed sum is to be paid by itself, a service stays also in a month without a debt. */
  override get lastingSubPayments(): SubPaymentControlModel[] {
    const isOfDebt = this._isOfDebt;
    if (this._isFixed) return super.lastingSubPayments;
    const saved = this._savedBills.map((json) => this.getSubPaymentFromTemplate(json));
    const accepted = this.AcceptedSubPayments.filter(
      (bill) => isOfDebt || bill.CurrentValue || saved.includes(bill),
    );
    return [...accepted, ...this._unbilled];
  }

  override initStepTwo(): void {
    this._watch?.unsubscribe();
    this._fixedSums = undefined;
    super.initStepTwo();
    this.AddControl(this.IsPlanned);
    if (this.AmountControl) this.AmountControl.ignoreEnableValidation = true;
    this.setFormValue(Name.Comment, this.Comment);
    this._attachPlan();
    this.resetForm(true);
    // What nobody has named is not called missing before the client has been in the field.
    if (!this.PlanForm && this.AmountControl?.IsEmpty) this.AmountControl.Control.markAsUntouched();
    this._watch = this.formChanges().subscribe(() => this._followChange());
    this._offerNotification();
  }

  /** The amounts of a payment of the debt are not the client's to choose. */
  onPaymentTypeChanged(type?: AutoPaymentType): void {
    const isFixed = type !== AutoPaymentType.Debt;
    this._changeSums(isFixed);
    for (const amount of this._amounts) {
      amount.setEnableState(isFixed, { emitEvent: false });
      // Nobody can go into a locked field to learn what is wrong with it.
      if (!isFixed) amount.Control.markAsTouched();
    }
    if (this.IsMultiPayment || !this.AmountControl) return;
    this.AmountControl.replaceOptions({ showFastButton: isFixed });
    this.AmountControl.BottomHint = this.debtNote;
    this.AmountControl.ShowMessage = !this.debtNote;
  }

  /** Switches the autopayment on: the given one, else the one that the bank keeps, else a new one. */
  fromModelPlanned(plan?: AutoPaymentInfoModel): void {
    if (plan) {
      this.DefPlan = plan;
      this.isAutoPaymentDef = true;
    }
    const { CanChangePaymentType, MinAmount, MaxAmount } = this.vendor;
    const form = new AutopaymentFormModel(
      CanChangePaymentType,
      (type) => this.onPaymentTypeChanged(type),
      MinAmount,
      MaxAmount || undefined,
    );
    if (this.DefPlan) form.fromModel(this.DefPlan);
    this.PlanForm = form;
    this.isAutoPayment = true;
    this.IsPlanned.setValue(true, false, false);
    this._attachPlan();
  }

  /** Returns to what the bank keeps, but for the sums of today's bills. */
  override resetForm(toFieldControls = false): void {
    const kept = this.DefModel;
    if (!kept) return;
    const model = {
      ...kept,
      Amount: this.SumStr,
      SourceAccount: kept.SourceAccount ?? this._account,
      VendorAttributes: kept.VendorAttributes.map((one) =>
        this._isFixed ? one : this._withTodaysSum(one),
      ),
    };
    this.fromModel(model, true, false, toFieldControls);
    if (this.isAutoPaymentDef) this.fromModelPlanned(this.DefPlan);
    else if (this.PlanForm) this.IsPlanned.setValue(false);
    this._takeAsSaved();
  }

  override fromModel(
    model: VendorPaymentModel | null | undefined,
    keepAmount = false,
    fromHistory = false,
    toFieldControls = false,
  ): void {
    if (!model) return;
    super.fromModel(model, keepAmount, fromHistory, toFieldControls);
    this.TemplateId = model.TemplateId || this.TemplateId;
    if (this.TemplateId) this.TemplateName = model.Comment || 'Без описания';
    this._takeAsSaved();
  }

  override updateModel(request: VendorPaymentModel | null | undefined): void {
    super.updateModel(request);
    if (request) request.TemplateId = this.TemplateId;
  }

  /** A template may be saved above the balance, but is not paid above it. One not known bounds nothing. */
  countMaxAmount(funds: AmountSource | null): number | undefined {
    const most = this.vendor.MaxAmount || undefined;
    if (!this.TemplateId || isNil(funds?.Balance)) return most;
    return Math.min(Math.max(0, parseAmount(funds.Balance)), most ?? Infinity);
  }

  isTemplateAdditionalControlsValid(): boolean {
    return this.GenericControls.every(({ errors }) => !errors);
  }

  override isTemplateValid(): boolean {
    return (
      super.isTemplateValid() &&
      this.isTemplateAdditionalControlsValid() &&
      (!this.IsMultiPayment || !!this.AcceptedSubPayments.length) &&
      (!this.PlanForm || (this.PlanForm.Valid && this.PlanForm.payNumber !== 0))
    );
  }

  /** What has been saved is what the form is held against from now on. */
  override enrichModel(request: VendorPaymentModel): VendorPaymentModel {
    this.isAutoPaymentDef = !!this.PlanForm;
    this.DefPlan = this.PlanForm?.toModel();
    // The messages are ordered once.
    this.Notification?.setValue(false, false);
    const bills = [...this.AcceptedSubPayments, ...this._unbilled].map((bill) => ({
      Name: bill.Name,
      Value: JSON.stringify(bill.toTemplateInfoModel()),
    }));
    const saved = structuredClone({ ...request });
    return { ...saved, VendorAttributes: [...saved.VendorAttributes, ...bills] };
  }

  override toVXModel(): VendorPaymentRequest {
    const request = super.toVXModel();
    if (!this.PlanForm) return request;
    const { PaymentPeriod, PaymentDay, ExpireDate, PaymentType, MaxAmount } =
      this.PlanForm.toModel();
    const sum = this.debtNote ? this.keptSum.toFixed(2) : request.sum;
    return { ...request, sum, PaymentPeriod, PaymentDay, ExpireDate, PaymentType, MaxAmount };
  }

  /** No autopayment is kept without a sum that the vendor takes, though one of the debt never pays that. */
  protected override get keptSum(): number {
    return this.debtNote ? this.leastPayable : super.keptSum;
  }

  protected override limitAmount(funds: AmountSource | null): void {
    const { MinAmount } = this.vendor;
    const most = this.countMaxAmount(funds);
    if (this.IsMultiPayment) {
      for (const bill of this.SubPayments) bill.setProduct(funds);
      this.setMultiPaymentTotalSumValidator(MinAmount, most);
      this.validateMultiPaymentTotalSum?.();
    } else {
      this.AmountControl?.setProduct(funds);
      this.AmountControl?.replaceOptions({ minValue: MinAmount, maxValue: most });
    }
    this.Form.updateValueAndValidity();
  }

  /** It is an autopayment of a fixed sum. */
  private get _isFixed(): boolean {
    return !!this.PlanForm && !this._isOfDebt;
  }

  private get _isOfDebt(): boolean {
    return this.PlanForm?.PaymentType === AutoPaymentType.Debt;
  }

  private get _savedBills(): string[] {
    const attributes = this.DefModel?.VendorAttributes ?? [];
    return attributes.filter(({ Name }) => Name.includes(BILL_MARK)).map(({ Value }) => Value);
  }

  /** The template's services that are not billed today, such as heating in summer: they owe nothing. */
  private get _unbilled(): SubPaymentControlModel[] {
    return this._savedBills
      .filter((json) => !this.getSubPaymentFromTemplate(json))
      .map((json, at) => {
        const info = readSavedBill(json)
          .filter(({ FIELDNAME }) => FIELDNAME !== SUMSTRS_FIELD)
          // All but the sum are texts.
          .map((one) => ({ AddInfoKey: one.FIELDNAME, Value: one.FIELDVALUE as string }));
        return this.billViewModelBuilder(info, this.SubPayments.length + at);
      });
  }

  private get _amounts(): AmountControlModel[] {
    if (this.IsMultiPayment) return this.SubPayments;
    return this.AmountControl ? [this.AmountControl] : [];
  }

  private get _account(): string | undefined {
    const source = this.SrcControl?.CurrentValue as SourceProduct | null | undefined;
    return source ? accountOf(source) : undefined;
  }

  private get _content(): Content {
    const fields = this.OperationModel?.Fields ?? [];
    const shown = this.GenericControls.filter(
      (control) => !fields.some((field) => field.Name === control.Name && field.DontShow),
    );
    return {
      amount: this.IsMultiPayment
        ? JSON.stringify(this.AcceptedSubPayments.map((bill) => [bill.Name, bill.CurrentValue]))
        : String(inKopecks(this.typedAmount ?? 0)),
      name: this.getFormValue<string>(Name.Comment) ?? '',
      source: this._account,
      attributes: JSON.stringify(shown.map((control) => control.Control.value as unknown)),
    };
  }

  /** Locked fields show what is owed today: "К оплате" would take the fixed sums in its place. */
  private _changeSums(isFixed: boolean): void {
    if (!this.Prefilled || isFixed === !this._fixedSums) return;
    const amounts = this._amounts;
    const sums = this._fixedSums ?? amounts.map((amount) => this._debtOf(amount));
    this._fixedSums = isFixed ? undefined : amounts.map(({ CurrentValue }) => CurrentValue);
    amounts.forEach((amount, index) => amount.setValue(sums[index]));
  }

  /** Where the vendor names none, the sum stays. */
  private _debtOf(amount: AmountControlModel): number {
    const debt = amount instanceof SubPaymentControlModel ? debtIn(amount.info) : this.owed;
    return isNamed(debt) ? Math.max(0, parseAmount(debt)) : amount.CurrentValue;
  }

  private _switch(isOn: boolean): void {
    if (isOn === !!this.PlanForm) return;
    if (isOn) return this.fromModelPlanned();
    this.PlanForm = undefined;
    this.isAutoPayment = false;
    this.onPaymentTypeChanged();
    this.Form.removeControl(PLAN);
  }

  private _attachPlan(): void {
    if (!this.PlanForm || !this.Prefilled) return;
    this.Form.setControl(PLAN, this.PlanForm.Form);
    this.onPaymentTypeChanged(this.PlanForm.PaymentType);
  }

  private _takeAsSaved(): void {
    this.IsChange = false;
    this._saved = { ...this._content, source: this.DefModel?.SourceAccount ?? this._account };
  }

  private _followChange(): void {
    this._offerNotification();
    if (this.TemplateId) this.IsChange = this._isChanged();
  }

  private _isChanged(): boolean {
    const { PlanForm: plan, DefPlan: savedPlan, _content: now, _saved: before } = this;
    return (
      !!plan !== this.isAutoPaymentDef ||
      !!(plan && savedPlan && plan.differsFrom(savedPlan)) ||
      !!this.Notification?.CurrentValue ||
      now.amount !== before?.amount ||
      now.name !== before.name ||
      now.source !== this.sourceNumber(before.source) ||
      (!plan && now.attributes !== before.attributes)
    );
  }

  private _offerNotification(): void {
    const isOffered = !!this.PlanForm && this.CanAddNotification;
    if (isOffered === !!this.Notification) return;
    this.Notification = isOffered ? notificationBox() : undefined;
    if (this.Notification) this.AddControl(this.Notification);
    else this.RemoveControls([NOTIFICATION]);
  }

  /** Of a bill that a template keeps, today's debt is paid, and nothing when there is none. */
  private _withTodaysSum(attribute: VendorAttribute): VendorAttribute {
    if (!attribute.Name.includes(BILL_MARK)) return attribute;
    const bill = this.getSubPaymentFromTemplate(attribute.Value);
    const today = bill && this.SumStrsInfo[this.SubPayments.indexOf(bill)];
    const isTold = !!bill && (!!bill.CurrentValue || owesNothing(bill));
    return isTold && today ? { ...attribute, Value: today.addInfo } : attribute;
  }
}

/** The vendor names the debt, and it has been paid. Of a balance to top up, only the client names a sum. */
function owesNothing({ SubPaymentType, info }: SubPaymentControlModel): boolean {
  const debt = debtIn(info);
  return SubPaymentType === MultiPaymentType.POST_PAY && isNamed(debt) && parseAmount(debt) <= 0;
}

function debtIn(bill: readonly BillEntry[]): string | undefined {
  return bill.find(({ AddInfoKey }) => AddInfoKey === SUMSTRS_FIELD)?.Value;
}

function isNamed(debt: string | undefined): boolean {
  return !isNil(debt) && debt !== '';
}

function notificationBox(): CheckboxControlModel {
  return new CheckboxControlModel(NOTIFICATION, false, {
    label: 'Подключить смс-информирование. Стоимость услуг согласно',
    isCaptionLink: true,
    captionLink: bankAddress('resources/Documents/Tariff.pdf'),
    captionLinkText: 'тарифам банка',
  });
}
