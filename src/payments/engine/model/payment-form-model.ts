import { startWith } from 'rxjs';
import { addAmounts, compareAmounts, parseAmount, roundAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { AmountSource } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlType } from '@bank/forms/model/control-type';
import {
  BillEntry,
  MultiPaymentType,
  SubPaymentControlModel,
} from '@bank/forms/model/sub-payment-control-model';
import { TextAreaControlModel } from '@bank/forms/model/text-area-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import {
  accountOf,
  SourceProduct,
  TransferFormModelBase,
} from '@bank/operations/transfer-form-model-base';
import { buildBill, findSavedBill, readSavedBill, sumOfBills } from './bills';
import { FINAL_STEP, FIRST_STEP } from './multi-step-vendor-model';
import { HeaderField, PaymentHeaderModel } from './payment-header-model';
import { Bill } from './payment-replies';
import { controlOf, fieldText, headerFieldOf, setFieldText } from './vendor-field-control';
import { SUMSTRS_FIELD, VendorFieldModel } from './vendor-field-model';
import { VendorModel } from './vendor-model';
import {
  fieldValueOf,
  numberedFields,
  VendorAttribute,
  VendorPaymentModel,
  VendorPaymentRequest,
} from './vendor-payment-model';
import { byOrder } from './vendor-records';

/** In the names of the bills' controls, and of the attributes in which a template keeps them. */
const BILL_MARK = 'SubPayment';
const LONGEST_TEMPLATE_NAME = 128;
const LEAST_AMOUNT = 0.01;

/**
 * One payment to a vendor. On step one the form consists of the vendor's fields. After the vendor's
 * check (`Prefilled`) it consists of source and amount, or bills; the vendor's fields stay in
 * `GenericControls`, and those that the client has filled stand in the header.
 */
export class PaymentFormModel extends TransferFormModelBase<VendorPaymentModel, VendorModel> {
  static readonly FIRST_STEP = FIRST_STEP;
  static readonly FINAL_STEP = FINAL_STEP;
  static readonly SUMSTRS_FIELD = SUMSTRS_FIELD;

  MCC?: string;
  AccountFieldName = '';
  VendorName?: string;
  TemplateId?: string;
  isAutoPayment = false;
  /** The form moves by the service's steps, not by a check. */
  isSupportRequestRSTEP = false;
  @tracked accessor IsMultiPayment = false;
  /** The vendor's required fields. */
  fields: VendorFieldModel[] = [];
  @tracked accessor HeaderFields: HeaderField[] = [];
  @tracked accessor paymentHeaderModel: PaymentHeaderModel | undefined;
  @tracked accessor CurrentStep = '';
  /** Step one has been built. */
  @tracked accessor PreInitialized = false;
  /** Step two has been built. */
  @tracked accessor Prefilled = false;
  /** What the client has entered on each step. */
  PrefilledFields: { Step: string; Fields: VendorAttribute[] }[] = [];

  /** The service's identifier of the payment, and those of the filled bills, in their order. */
  VxId?: string;
  VxIds: string[] = [];
  /** The bank's numbers of the bills; none for a bill that was not paid. */
  TransactionIds: (string | undefined)[] = [];

  /** The amount with the fee, once that is known. */
  @tracked accessor TotalSum = 0;
  @tracked accessor CommissionSum = 0;
  /** What a scanned bill asks for. */
  SumFromQr?: string;
  /** What the vendor has asked for at its check. */
  owed?: string;
  /** The scanned bill's sum, if the vendor was asked about the bill's account. */
  billed?: string;
  /** What the form offers may have been paid since the vendor was asked, here or elsewhere. */
  mayBePaid = false;
  /** The account that the bill names. */
  private _billedAccount = '';
  /** The client's products that payments can't be made from. */
  private _unable: SourceProduct[] = [];
  /** The account that step two starts with. */
  SourceAccount?: string;
  @tracked accessor Currency: string | undefined;

  @tracked accessor SubPayments: SubPaymentControlModel[] = [];
  /** The bills to pay, as they stood when the fee was asked for. */
  FilledSubPayments: SubPaymentControlModel[] = [];
  /** The bills as they came, by which a template tells whether they were changed. */
  SumStrsInfo: { addInfo: string; addInfoWithoutSumSTrs: string }[] = [];
  @tracked accessor InvalidMultiPaymentTotalSum: string | undefined;
  @tracked accessor WarningMultiPaymentTotalSum: string | undefined;
  validateMultiPaymentTotalSum?: () => void;

  constructor(
    public TargetId = '',
    public GroupId = '',
    /** Phone fields offer the contacts. */
    readonly isMobile = false,
  ) {
    super(new VendorPaymentModel());
  }

  /** The bills that the client has not left out. */
  get AcceptedSubPayments(): SubPaymentControlModel[] {
    return this.SubPayments.filter((bill) => !bill.deleted);
  }

  /** The bills that a template made of the form keeps. */
  get lastingSubPayments(): SubPaymentControlModel[] {
    return this.AcceptedSubPayments.filter((bill) => bill.CurrentValue);
  }

  /** The sum that step two begins with, as it was written. */
  get SumStr(): string | undefined {
    return this.billed || this.owed;
  }

  override getControls(): ControlModel[] {
    return this.Prefilled ? this.MainControls : this.GenericControls;
  }

  override setSrcProducts(products: readonly SourceProduct[]): void {
    this.SrcProductsError = !products.length;
    this.SrcProducts = products.filter((product) => product.TransactonType?.Payment);
    this._unable = products.filter((product) => !product.TransactonType?.Payment);
  }

  /** Builds the vendor's fields and the operation's controls in one go, without a check between them. */
  override initialize(vendor: VendorModel): void {
    this.GenericControls = this.controlsOf(vendor.Fields);
    super.initialize(vendor);
    if (this.AmountControl) this.AmountControl.UpdateOnEnter = true;
  }

  /** Without `rebuild`, fields that exist keep their controls and values. */
  initStepOne(vendor: VendorModel, rebuild = false): void {
    this.takeVendor(vendor);
    this.IsMultiPayment = vendor.MultiPayment;
    this.setFields(vendor.Fields, rebuild);
    this.CurrentStep = FIRST_STEP;
    if (!vendor.SumFromQr) return;
    this.SumFromQr = vendor.SumFromQr;
    this._billedAccount = accountIn(this);
  }

  setFields(fields: readonly VendorFieldModel[], rebuild = false): void {
    const withoutSum = fields.filter((field) => field.Name !== SUMSTRS_FIELD);
    if (rebuild || !this.GenericControls.length) this.GenericControls = this.controlsOf(withoutSum);
    this.fields = withoutSum.filter(({ Required }) => Required);
    this.initializeFormBase();
    this.setHeaderFields(this.HeaderFields);
  }

  mapFormControls(field: VendorFieldModel): ControlModel | undefined {
    return controlOf(field, this.SrcProducts, this.isMobile);
  }

  /** Takes what the vendor's check has told. */
  addInfo(items: Rows<BillEntry>): void {
    // Asked first: what has been told may write the account in another way.
    const isBilled = !this._billedAccount || accountIn(this) === this._billedAccount;
    this.billed = isBilled ? this.SumFromQr : undefined;
    for (const { AddInfoKey: name, Value } of rowsOf(items)) {
      if (this.DefModel) {
        this.DefModel.VendorAttributes = this.DefModel.VendorAttributes.map((attribute) =>
          attribute.Name === name ? { Name: name, Value } : attribute,
        );
      }
      if (name === SUMSTRS_FIELD) this.owed = Value;
      else setFieldText(this.getControl(name), Value);
    }
  }

  initMultiPayment(bills: Rows<Bill>): void {
    this.SubPayments = rowsOf(bills).map(({ AddInfo }, index) =>
      this.billViewModelBuilder(rowsOf(AddInfo), index),
    );
    this.SumStrsInfo = this.SubPayments.map((bill) => {
      const info = bill.toTemplateInfoModel();
      const withoutSum = info.filter(({ FIELDNAME }) => FIELDNAME !== SUMSTRS_FIELD);
      return { addInfo: JSON.stringify(info), addInfoWithoutSumSTrs: JSON.stringify(withoutSum) };
    });
    for (const bill of this.SubPayments) {
      bill.ValueChanges.subscribe(() => this.updateMultiPaymentTotalSum());
    }
    this.TotalSum = sumOfBills(this.SubPayments);
    this.setMultiPaymentTotalSumValidator(0, this._mostPayable);
    this.validateMultiPaymentTotalSum?.();
  }

  billViewModelBuilder(items: BillEntry[], index: number): SubPaymentControlModel {
    return buildBill(this.vendor, items, index);
  }

  initStepTwo(): void {
    for (const control of this.GenericControls) {
      const hasSomethingToShow = control.Visible || !control.Readonly || !!fieldText(control);
      control.Visible = hasSomethingToShow && !control.IsRequired;
    }
    this.initializeOperationForm(this.vendor);
    this.startAmountStep();
    this.setHeaderFields([
      ...this.GenericControls.filter(({ IsRequired }) => IsRequired).map(headerFieldOf),
      ...this._billsHeader(),
    ]);
  }

  initializeOperationForm(vendor: VendorModel): void {
    // The controls are built anew after a step back: the client's choice of a source outlives them.
    const chosen = this.SrcControl?.CurrentValue;
    if (chosen) this.SourceAccount = accountOf(chosen);
    const CommentControl = new TextAreaControlModel(Name.Comment, '', {
      label: 'Имя шаблона',
      maxLength: LONGEST_TEMPLATE_NAME,
      showSymbolsCount: false,
      customValidators: [FormValidators.minMaxLength(0, LONGEST_TEMPLATE_NAME)],
    });
    const SubPayments = this.IsMultiPayment ? this.SubPayments : undefined;
    super.initialize(vendor, { CommentControl, SubPayments }, this.SumStr);
  }

  override setAmountParams(): void {
    this.valueChanges<SourceProduct | null>(Name.SrcProduct)
      .pipe(startWith(this.getFormValue<SourceProduct | null>(Name.SrcProduct)))
      .subscribe((source) => (this.Currency = source?.Currency));
    super.setAmountParams();
  }

  override updateTotalSum(amount: number | string | undefined): void {
    this.TotalSum = addAmounts(parseAmount(amount), this.CommissionSum);
  }

  /** The total of the bills is shown without their fees. */
  updateMultiPaymentTotalSum(): void {
    this.TotalSum = sumOfBills(this.AcceptedSubPayments);
    this.validateMultiPaymentTotalSum?.();
    this.changedControls$.next();
  }

  updateCommission(fee: number | string | null | undefined): void {
    this.CommissionSum = parseAmount(fee);
    this.updateTotalSum(this.payable);
  }

  setMultiPaymentTotalSumValidator(min: number | undefined, max: number | undefined): void {
    const message = (): string | undefined => {
      // Without the fees, which are in the total while the client looks at the confirmation.
      const total = sumOfBills(this.AcceptedSubPayments);
      if (!isNil(max) && compareAmounts(total, max) > 0) return totalText('более', max);
      if (!isNil(min) && compareAmounts(total, min) < 0) return totalText('менее', min);
      return undefined;
    };
    this.validateMultiPaymentTotalSum = () => {
      this.InvalidMultiPaymentTotalSum = message();
      this.WarningMultiPaymentTotalSum = undefined;
    };
  }

  setPrefilledFormByStep(Step: string): void {
    this.PrefilledFields = [
      ...this.PrefilledFields.filter((known) => known.Step !== Step),
      { Step, Fields: this._attributes() },
    ];
  }

  fillPrefilledFormByStep(step: string): void {
    const entered = this.PrefilledFields.find(({ Step }) => Step === step)?.Fields ?? [];
    for (const field of entered) setFieldText(this.getGenericControl(field.Name), field.Value);
  }

  /** The sum of the former check goes: the next one may be about another account. */
  revertFormToInitStep(): void {
    this.CurrentStep = FIRST_STEP;
    this.Prefilled = false;
    this.PreInitialized = true;
    this.mayBePaid = false;
    this.CommissionSum = 0;
    this.owed = this.billed = undefined;
    for (const control of this.GenericControls) control.Visible = !!control.IsRequired;
    this.initializeFormBase();
  }

  resetHeaderFields(): void {
    this.setHeaderFields([]);
  }

  /**
   * Loads a template or a past payment. Without `keepAmount` the form's own amount stays, and is
   * written into the model. `toFieldControls` also reaches the vendor's fields on step two.
   */
  override fromModel(
    model: VendorPaymentModel | null | undefined,
    keepAmount = false,
    fromHistory = false,
    toFieldControls = false,
  ): void {
    if (!model) return;
    if (!keepAmount) model.Amount = this.typedAmount?.toString();
    // On step one the form has none of the operation's controls, but a vendor may use their names.
    if (this.Prefilled) super.fromModel(model);
    else this.DefModel = { ...model };

    const isBill = (attribute: VendorAttribute): boolean => attribute.Name.includes(BILL_MARK);
    const accountName =
      fromHistory && this.IsMultiPayment && this.OperationModel?.extraProperty('PersonalAccount');
    for (const { Name: name, Value } of model.VendorAttributes.filter((one) => !isBill(one))) {
      const control = toFieldControls ? this.getGenericControl(name) : null;
      // The history knows one bill's account: the common one, a hyphen and the number of the service.
      const text = name === accountName ? Value.split('-')[0] : Value;
      setFieldText(control ?? this.getControl(name), text);
    }
    this._loadBills(model.VendorAttributes.filter(isBill));
    this.SourceAccount = model.SourceAccount;
  }

  getSubPaymentFromTemplate(json: string): SubPaymentControlModel | undefined {
    return findSavedBill(this.vendor, this.SubPayments, readSavedBill(json));
  }

  /** Like `Valid`, but a template may be saved above the balance. */
  isTemplateValid(): boolean {
    const isAcceptable = (control: ControlModel): boolean =>
      control === this.AmountControl || !control.errors;
    return this.Controls.every(isAcceptable) && this.isTaken(this.keptSum);
  }

  override updateModel(request: VendorPaymentModel | null | undefined): void {
    if (!request) return;
    request.MCC = this.MCC;
    request.ANYWAY_ID = this.VxId;
    request.AccountFieldName = this.AccountFieldName;
    request.VendorName = this.VendorName;
    super.updateModel(request);
    request.VendorAccount = this.OperationModel?.VendorAccount;
    request.VendorAttributes = this._attributes();
  }

  /** The form's one request object; without `keepAmount` its amount is the total with the fee. */
  override toModel(keepAmount = false): VendorPaymentModel {
    const request = super.toModel();
    if (!keepAmount) request.Amount = this.TotalSum.toFixed(2);
    return request;
  }

  /** For forms that keep more than the vendor's fields in their request. */
  enrichModel(request: VendorPaymentModel): VendorPaymentModel {
    return request;
  }

  toVXModel(): VendorPaymentRequest {
    return {
      vendorId: this.TargetId,
      sum: sumText(this.typedAmount),
      commis: String(this.CommissionSum),
      fields: numberedFields(this._attributes()),
      isAutoPayment: this.isAutoPayment,
      isMultiPayment: this.IsMultiPayment,
      PaymentType: 0,
    };
  }

  /** A template keeps each of its bills as one more field. */
  toTemplateMultiPaymentVXModel(): VendorPaymentRequest {
    const request = this.toVXModel();
    const bills = this.lastingSubPayments.map((bill) => ({
      FIELDID: '0',
      FIELDNAME: bill.Name,
      FIELDVALUE: JSON.stringify(bill.toTemplateInfoModel()),
    }));
    return { ...request, sum: sumText(this.keptSum), fields: [...request.fields, ...bills] };
  }

  /** One bill's entries, with what the client has entered beside the bills laid over them. */
  toMultiPaymentVXModel(bill: SubPaymentControlModel): VendorPaymentRequest {
    const entered = (name: string): string => {
      const control = this.getGenericControl<ControlModel>(name);
      return control && !control.IsRequired && control.CurrentValue ? fieldText(control) : '';
    };
    const entries = bill
      .toVendorAttributes()
      .filter((entry) => entry.Name !== SUMSTRS_FIELD)
      .map((entry) => ({ ...entry, Value: entered(entry.Name) || entry.Value }));
    const fixed = this.vendor.ExtraProperties.filter(
      ({ Code }) => Code === 'ServiceInformation',
    ).map((property) => ({ Name: property.Name ?? '', Value: property.Value }));
    return {
      vendorId: this.TargetId,
      sum: String(bill.CurrentValue),
      commis: String(parseAmount(bill.Commis)),
      fields: numberedFields([...entries, ...fixed]),
      isAutoPayment: this.isAutoPayment,
      isMultiPayment: this.IsMultiPayment,
      PaymentType: 0,
    };
  }

  /** A request for each filled bill. None has a number or an outcome yet, also in a repeat. */
  toMultiPaymentModels(): VendorPaymentModel[] {
    const request = this.toModel(true);
    return (this.vendor.RequestModels = this.FilledSubPayments.map((bill, index) =>
      Object.assign(new VendorPaymentModel(), structuredClone(request), {
        Amount: String(addAmounts(bill.CurrentValue, parseAmount(bill.Commis))),
        AmountWithoutCommis: bill.CurrentValue,
        ANYWAY_ID: this.VxIds[index],
        TransactionId: undefined,
        Failed: undefined,
        Waiting: undefined,
        OutcomeUnknown: undefined,
      }),
    ));
  }

  protected get vendor(): VendorModel {
    if (!this.OperationModel) throw new Error('The form has no vendor yet');
    return this.OperationModel;
  }

  /** None on step one and among bills. */
  protected get typedAmount(): number | undefined {
    return this.Prefilled ? this.getFormValue<number>(Name.Amount) : undefined;
  }

  /** What the vendor is to get, without the fee. */
  protected get payable(): number | undefined {
    return this.IsMultiPayment ? sumOfBills(this.AcceptedSubPayments) : this.typedAmount;
  }

  /** What a template of the payment is saved with. */
  protected get keptSum(): number {
    return this.payable ?? 0;
  }

  protected get leastPayable(): number {
    return this.OperationModel?.MinAmount || LEAST_AMOUNT;
  }

  /** Whether the vendor takes so much at once. */
  protected isTaken(sum: number): boolean {
    const isAbove = !!this._mostPayable && compareAmounts(sum, this._mostPayable) > 0;
    return !isAbove && compareAmounts(sum, this.leastPayable) >= 0;
  }

  protected takeVendor(vendor: VendorModel): void {
    this.PreInitialized = true;
    this.MCC = vendor.MCC;
    this.AccountFieldName = vendor.AccountFieldName;
    this.VendorName = vendor.VendorName;
    this.OperationModel = vendor;
  }

  protected controlsOf(fields: readonly VendorFieldModel[]): ControlModel[] {
    return [...fields].sort(byOrder).flatMap((field) => {
      const control = this.mapFormControls(field);
      if (control && field.DontShow) control.Type = ControlType.Hidden;
      return control ?? [];
    });
  }

  protected setHeaderFields(fields: HeaderField[]): void {
    this.HeaderFields = fields;
    this.paymentHeaderModel = PaymentHeaderModel.fromPaymentFormViewModel(this);
  }

  /** Sets total, limits and source of operation controls that have just been built. */
  protected startAmountStep(): void {
    if (this.AmountControl) this.AmountControl.UpdateOnEnter = true;
    if (!this.IsMultiPayment) this.updateTotalSum(this.typedAmount);
    this.setAmountParams();
    const source = this.findSource(this.SourceAccount);
    if (source) this.setFormValue(Name.SrcProduct, source);
    // No other account may pass for one that can't pay, such as a dollar card's, or has not come yet.
    else if (
      this.isSourceAwaited ||
      (!this.IsTemplate && this.findByAccount(this._unable, this.SourceAccount))
    )
      this.SrcControl?.resetValue();
  }

  protected override get ownSource(): string | undefined {
    return this.SourceAccount;
  }

  /** Bills are bounded together, by their total. */
  protected override limitAmount(funds: AmountSource | null): void {
    if (!this.IsMultiPayment) {
      super.limitAmount(funds);
      return;
    }
    for (const bill of this.SubPayments) bill.setProduct(funds);
    const balance = isNil(funds?.Balance) ? undefined : Math.max(0, parseAmount(funds.Balance));
    const bounds = [balance, this._mostPayable].filter((bound) => bound !== undefined);
    const most = bounds.length ? Math.min(...bounds) : undefined;
    this.setMultiPaymentTotalSumValidator(this.vendor.MinAmount, most);
    this.validateMultiPaymentTotalSum?.();
  }

  private get _mostPayable(): number | undefined {
    return this.OperationModel?.MaxAmount || undefined;
  }

  private _attributes(): VendorAttribute[] {
    return this.GenericControls.map((control) => ({
      Name: control.Name,
      Value: fieldText(control),
    }));
  }

  private _billsHeader(): HeaderField[] {
    const labels = this.IsMultiPayment ? this.SubPayments.map((bill) => bill.getHeaderLabel()) : [];
    const value = labels.find(Boolean);
    return value ? [{ name: this.vendor.extraProperty('SecondHeaderField') ?? '', value }] : [];
  }

  /** Of debts only those that the template keeps are paid; balances all stay on offer. */
  private _loadBills(saved: readonly VendorAttribute[]): void {
    if (!saved.length || !this.SubPayments.length) return;
    for (const bill of this.SubPayments) {
      bill.deleted = bill.SubPaymentType !== MultiPaymentType.PRE_PAY;
    }
    for (const { Value } of saved) {
      const bill = this.getSubPaymentFromTemplate(Value);
      if (!bill) continue;
      bill.setValue(parseAmount(fieldValueOf(readSavedBill(Value), SUMSTRS_FIELD)));
      bill.deleted = false;
    }
  }
}

/** The payer's account with the vendor, as it stands in the form. */
export function accountIn(form: PaymentFormModel): string {
  const field = form.getGenericControl(form.AccountFieldName);
  return field ? fieldText(field).trim() : '';
}

/** The vendor and the payer's account with it, to which a debt belongs; nothing without the account. */
export function payerIn(form: PaymentFormModel): string {
  const account = accountIn(form);
  return account && `${form.TargetId} ${account}`;
}

function sumText(amount: number | undefined): string {
  return amount ? amount.toFixed(2) : '0';
}

function totalText(side: 'более' | 'менее', bound: number): string {
  return `Значение в поле "Итого" может быть не ${side} ${roundAmount(bound)} рублей`;
}
