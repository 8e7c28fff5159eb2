import { parseAmount } from '@bank/core/money/kopecks';
import { ControlModel } from '@bank/forms/model/control-model';
import { ControlType, FieldDisplayType } from '@bank/forms/model/control-type';
import { FINAL_STEP, MultiStepVendorModel, VendorStep } from './multi-step-vendor-model';
import { PaymentFormModel } from './payment-form-model';
import { HeaderField } from './payment-header-model';
import { headerFieldOf, setFieldText } from './vendor-field-control';
import { SUMSTRS_FIELD, VendorFieldModel } from './vendor-field-model';
import { VendorPaymentRequest } from './vendor-payment-model';

/**
 * The form of a vendor that sends it step by step. `GenericControls` are the fields of the current
 * step; source and amount join them on the step that holds the sum to pay.
 */
export class MultiStepPaymentFormModel extends PaymentFormModel {
  /** The fields of the final step, for the confirmation. */
  finalFiledModel: VendorFieldModel[] = [];
  /** What the client has entered on step one. */
  MultiStepHeaderFields: HeaderField[] = [];
  /** The sum that the service has fixed; it beats the typed amount. */
  Summa?: number;
  private _sumField?: VendorFieldModel;
  /** The vendor's, for a sum that comes without any. */
  private _ownLimits: Pick<MultiStepVendorModel, 'MinAmount' | 'MaxAmount'> = {};

  constructor(targetId: string) {
    super(targetId);
  }

  /** This form's own steps, whatever other form has been opened since. */
  get stepModel(): MultiStepVendorModel {
    return this.vendor as MultiStepVendorModel;
  }

  static getMultiStepFieldsList(form: MultiStepPaymentFormModel): VendorStep[] {
    return form.stepModel.MultiStepFieldsList;
  }

  static isNeedSkipCurrentStep(form: MultiStepPaymentFormModel): boolean {
    return !!stepOf(form.stepModel, form.CurrentStep)?.SkipStep;
  }

  initFormConstructorByStep(stepModel: MultiStepVendorModel, step: string): void {
    this.takeVendor(stepModel);
    this._ownLimits = { MinAmount: stepModel.MinAmount, MaxAmount: stepModel.MaxAmount };
    this.isSupportRequestRSTEP = true;
    this.CurrentStep = step;
    this.VxId = stepModel.PaymentId;
    this.setFieldsByStep(this.getFieldsByStep(stepModel, step));
    this.setHeaderFields(this.HeaderFields);
  }

  /** Builds a later step, or an earlier one on the way back. */
  initMultiStepFormByStep(stepModel: MultiStepVendorModel, step: string): void {
    const fields = this.getFieldsByStep(stepModel, step);
    this.CurrentStep = step;
    this.VxId = stepModel.PaymentId;
    // A sum that was fixed for what the client has gone back from and changed must not stay.
    this.Summa = parseAmount(stepModel.PayInfo.Summa) || undefined;
    if (this.Summa) this.updateTotalSum(this.Summa);
    if (step === FINAL_STEP) this.finalFiledModel = fields;
    this.setFieldsByStep(fields);
  }

  setFieldsByStep(fields: readonly VendorFieldModel[]): void {
    this.GenericControls = this.controlsOf(fields);
    this.fields = fields.filter(({ Required }) => Required);
    this._sumField = fields.find(({ Name }) => Name === SUMSTRS_FIELD);
    const sum = this.getGenericControl<ControlModel>(SUMSTRS_FIELD);
    if (sum) {
      sum.Visible = false;
      sum.Type = ControlType.Hidden;
      // Its bounds are those of the amount, not of a text: the amount's own control checks them.
      sum.setValidators([]);
      this.owed = this._sumField?.DefaultValue;
    }
    this.initializeFormBase();
  }

  getFieldsByStep(stepModel: MultiStepVendorModel, step: string): VendorFieldModel[] {
    return stepOf(stepModel, step)?.Fields ?? [];
  }

  hasAttributeInFields(fields: readonly VendorFieldModel[], name: string): boolean {
    return fields.some(({ Name }) => Name === name);
  }

  checkIfPreFinalStep(stepModel: MultiStepVendorModel, step: string): boolean {
    return this.hasAttributeInFields(this.getFieldsByStep(stepModel, step), SUMSTRS_FIELD);
  }

  /** Adds source and amount to the step that holds the sum. The final step keeps those that the client has filled. */
  initPreFinalStep(): void {
    if (this.CurrentStep === FINAL_STEP && this.AmountControl) return;
    const { vendor, _sumField: sum, _ownLimits: own } = this;
    vendor.MinAmount = sum?.MinLength || own.MinAmount;
    vendor.MaxAmount = sum?.MaxLength || own.MaxAmount;
    this.initializeOperationForm(vendor);
    const isFixed = sum?.DisplayType === FieldDisplayType.READ_ONLY;
    this.AmountControl?.replaceOptions({
      readonly: isFixed,
      showFastButton: !isFixed,
      // A fixed sum above the balance must say why it can't be paid.
      validationReadonly: true,
      hint: sum?.Hint,
    });
    this.AmountControl?.ValueChanges.subscribe((amount) =>
      setFieldText(this.getGenericControl(SUMSTRS_FIELD), String(amount)),
    );
    this.startAmountStep();
  }

  saveHeaderFields(): void {
    this.MultiStepHeaderFields = this.GenericControls.filter(({ Visible }) => Visible).map(
      headerFieldOf,
    );
  }

  setupHeaderFields(clear = false): void {
    this.setHeaderFields(clear ? [] : this.MultiStepHeaderFields);
  }

  override toVXModel(): VendorPaymentRequest {
    const request = super.toVXModel();
    const amount = this.typedAmount;
    return {
      ...request,
      // What the service has fixed is what the client confirms and is debited.
      sum: this.Summa?.toFixed(2) ?? request.sum,
      fields: request.fields.map((field) =>
        field.FIELDNAME === SUMSTRS_FIELD && amount !== undefined
          ? { ...field, FIELDVALUE: String(amount) }
          : field,
      ),
      PaymentId: this.VxId,
      NextStep: this.CurrentStep === FINAL_STEP ? undefined : String(Number(this.CurrentStep) + 1),
    };
  }

  protected override get payable(): number | undefined {
    return this.Summa ?? super.payable;
  }
}

function stepOf(stepModel: MultiStepVendorModel, step: string): VendorStep | undefined {
  return stepModel.MultiStepFieldsList.find(({ Step }) => Step === step);
}
