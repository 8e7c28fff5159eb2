import { MultiStepVendorFieldModel, VendorFieldModel } from './vendor-field-model';
import { VendorModel } from './vendor-model';
import { Numeric, StepReply } from './vendor-records';

export const FIRST_STEP = '1';
export const FINAL_STEP = 'Final';

export interface VendorStep {
  Step: string;
  Fields: MultiStepVendorFieldModel[];
  /** The step has nothing to show. */
  SkipStep: boolean;
}

/** A vendor whose form comes in steps, with the steps received so far. */
export class MultiStepVendorModel extends VendorModel {
  /** The service's identifier of the payment being built. */
  PaymentId = '';
  /** The step of the last reply. */
  CurrentStep = FIRST_STEP;
  /** The amount, once the service has fixed it. */
  readonly PayInfo: { Summa?: Numeric } = { Summa: '' };
  MultiStepFieldsList: VendorStep[] = [];

  constructor(firstStep: StepReply, vendor: VendorModel) {
    super();
    this.setVendorDataAndRequisites(vendor);
    this.setData(firstStep);
  }

  prepareNewStepData(reply: StepReply): this {
    this.setData(reply);
    return this;
  }

  /** A step that comes again keeps its place and gets the new fields. */
  setData({ Id, Step, PayInfo, FormConstructor }: StepReply): void {
    // First, so that a step that can't be read changes nothing.
    const Fields = MultiStepVendorFieldModel.prepareMultiStepData(FormConstructor);
    const step = { Step: String(Step), Fields, SkipStep: this.checkIfAllFieldsInvisible(Fields) };
    const steps = this.MultiStepFieldsList;
    this.PaymentId = Id;
    this.CurrentStep = step.Step;
    if (PayInfo) this.PayInfo.Summa = PayInfo.Summa;
    this.MultiStepFieldsList = steps.some((known) => known.Step === step.Step)
      ? steps.map((known) => (known.Step === step.Step ? step : known))
      : [...steps, step];
  }

  checkIfAllFieldsInvisible(fields: readonly VendorFieldModel[]): boolean {
    return fields.every(({ Visible }) => !Visible);
  }

  setVendorDataAndRequisites(vendor: VendorModel): void {
    Object.assign(this, vendor, {
      IsSupportRequestRSTEP: true,
      MultiPayment: false,
      RequestModels: [],
      MainAttribute: '',
    });
  }
}
