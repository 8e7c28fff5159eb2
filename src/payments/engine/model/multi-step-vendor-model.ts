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
  /** The amount, if the service has fixed it by then. */
  Summa?: Numeric;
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

  /** The reply follows the step `answered`: what came after that one before was another way. */
  prepareNewStepData(reply: StepReply, answered?: string): this {
    this.setData(reply, answered);
    return this;
  }

  /** A step that comes again keeps its place and gets the new fields. */
  setData({ Id, Step, PayInfo, FormConstructor }: StepReply, answered?: string): void {
    // First, so that a step that can't be read changes nothing.
    const Fields = MultiStepVendorFieldModel.prepareMultiStepData(FormConstructor);
    const last = this.MultiStepFieldsList.findIndex((known) => known.Step === answered);
    const steps = this.MultiStepFieldsList.slice(0, last < 0 ? undefined : last + 1);
    const Summa = PayInfo ? PayInfo.Summa : steps.at(-1)?.Summa;
    const SkipStep = this.checkIfAllFieldsInvisible(Fields);
    const step = { Step: String(Step), Fields, SkipStep, Summa };
    this.PaymentId = Id;
    this.CurrentStep = step.Step;
    this.PayInfo.Summa = Summa;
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
