import { AutoPaymentInfoModel } from '@bank/templates/model/auto-payment-info-model';
import { PaymentFormModel } from './payment-form-model';

/** What the form of a template adds to that of a payment. */
export interface TemplateForm extends PaymentFormModel {
  /** The template's name. */
  Comment?: string;
  /** It was an autopayment when it was loaded. */
  isAutoPaymentDef?: boolean;
  IsChange?: boolean;
  PlanForm?: { PaymentType?: number; toCheckModel(): { Name: string; Value: string }[] };
  fromModelPlanned?(plan: AutoPaymentInfoModel): void;
}

export function asTemplateForm(form: PaymentFormModel): TemplateForm | undefined {
  return form.IsTemplate ? form : undefined;
}
