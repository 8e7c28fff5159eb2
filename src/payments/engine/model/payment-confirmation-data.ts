import { addAmounts, compareAmounts, parseAmount } from '@bank/core/money/kopecks';
import { isNil } from '@bank/core/utils/values';
import { SubPaymentControlModel } from '@bank/forms/model/sub-payment-control-model';
import { AutoPaymentType } from '@bank/templates/model/auto-payment-info-model';
import { MultiStepPaymentFormModel } from './multi-step-payment-form-model';
import { PaymentFormModel } from './payment-form-model';
import { PaymentHeaderModel } from './payment-header-model';
import { asTemplateForm } from './template-form';
import { periodIn } from './vendor-field-control';
import {
  SUMSTRS_FIELD,
  VendorFieldModel,
  VendorFieldType,
  VendorListItem,
} from './vendor-field-model';
import { VendorModel } from './vendor-model';
import { VendorAttribute } from './vendor-payment-model';
import { byOrder } from './vendor-records';

/** "edit_and_pay" saves a template's changes and then pays. */
export type PaymentAction = 'pay' | 'edit' | 'create' | 'edit_and_pay';

export interface ConfirmationRow {
  Name: string;
  Value: string;
  /** The name of the vendor's field. */
  Id?: string;
  /** What a list field offers; of a period, its dates for the vendor's text of it. */
  Choices?: readonly VendorListItem[];
  /** The value is the amount of a bill. */
  Sum?: boolean;
  DontShow?: boolean;
  DontTicket?: boolean;
}

export interface PaymentConfirmationData {
  Title: string;
  PaymentHeaderModel?: PaymentHeaderModel;
  Data: ConfirmationRow[];
  Commis: string;
  Sum: string;
  TotalSum: string;
  Currency?: string;
  /** The source holds less than the total. */
  MoneyIsTight: boolean;
  /** Set when nothing is paid now. */
  ButtonName?: string;
  /** An autopayment of whatever the vendor bills. */
  OnInvoicing?: boolean;
  IsMultiPayment?: boolean;
  TariffAlert: boolean;
}

/** What a screen needs to show the result. */
export interface PaymentSuccessEvent {
  /** Its requests bear the marks of their outcomes. */
  model: VendorModel;
  vendorAttributes: ConfirmationRow[];
  /** Of several bills: their fees, joined by "/". */
  commis: string;
  headerModel?: PaymentHeaderModel;
  autoPaymentInfo?: SavedAutoPayment;
  warning?: string;
  additionalInfo: { VxIds?: string[]; VxId?: string; action: PaymentAction };
}

export interface SavedAutoPayment {
  title: string;
  attrs: VendorAttribute[];
  amount?: number;
  onInvoicing?: boolean;
  isMultiPayment?: boolean;
}

const NotSentText = 'Не передаётся без оплаты этой услуги';

/** The header above a confirmation or a result, whose rows repeat the fields. */
export function bareHeader({ paymentHeaderModel: header }: PaymentFormModel) {
  return header && PaymentHeaderModel.withoutFields(header);
}

/** What the client is asked to agree to, and the vendor's rows of it. The form has its fee already. */
export function confirmationOf(
  form: PaymentFormModel,
  action: PaymentAction,
): { data: PaymentConfirmationData; vendorAttributes: ConfirmationRow[] } {
  const request = form.toModel(true);
  const vendorRows = vendorRowsOf(form, request.VendorAttributes);
  const ownRows = [
    { Name: 'Имя шаблона', Value: request.Comment ?? '' },
    { Name: 'Источник списания', Value: request.SourceAccount ?? '' },
  ];
  const isSave = action === 'create' || action === 'edit';
  const plan = isSave ? asTemplateForm(form)?.PlanForm : undefined;
  const OnInvoicing = plan?.PaymentType === AutoPaymentType.Debt;
  // A service that owes nothing today is paid, too, once it does.
  const paid = OnInvoicing ? form.lastingSubPayments : form.FilledSubPayments;
  const bills = paid.map((bill) => ({
    Name: bill.FullName,
    Value: String(bill.CurrentValue),
    Sum: true,
  }));
  // A template keeps them all.
  const isSent = (row: ConfirmationRow) => isSave || !isLeftOut(form, row);
  const toldRows = vendorRows.map((row) => (isSent(row) ? row : { ...row, Value: NotSentText }));
  const balance = form.SrcControl?.CurrentValue?.Balance;
  const data: PaymentConfirmationData = {
    Title: 'Проверьте введенные данные',
    PaymentHeaderModel: form.IsMultiPayment ? undefined : bareHeader(form),
    Data: form.IsMultiPayment
      ? [...ownRows, ...bills, ...toldRows.toReversed()]
      : [...toldRows, ...ownRows],
    Commis: String(form.CommissionSum),
    Sum: addAmounts(form.TotalSum, -form.CommissionSum).toFixed(2),
    TotalSum: form.TotalSum.toFixed(2),
    Currency: form.Currency,
    MoneyIsTight: !isNil(balance) && compareAmounts(parseAmount(balance), form.TotalSum) < 0,
    TariffAlert: true,
  };
  if (isSave) {
    data.Data.push(...(plan?.toCheckModel() ?? []));
    data.OnInvoicing = OnInvoicing;
    data.IsMultiPayment = form.IsMultiPayment;
    data.ButtonName = 'Сохранить';
  }
  const vendorAttributes = vendorRows.filter((row) => row.Id !== SUMSTRS_FIELD && isSent(row));
  return { data, vendorAttributes };
}

/** What the client has entered goes with the bills that ask for it: a meter's reading only with its own. */
function isLeftOut(form: PaymentFormModel, { Id, Value }: ConfirmationRow): boolean {
  const entriesIn = (bills: readonly SubPaymentControlModel[]) =>
    bills.flatMap(({ info }) => info.filter(({ AddInfoKey }) => AddInfoKey === Id));
  const asked = entriesIn(form.SubPayments);
  const isEntered = !!Value && asked.every((entry) => entry.Value !== Value);
  return isEntered && !!asked.length && !entriesIn(form.FilledSubPayments).length;
}

function vendorRowsOf(
  form: PaymentFormModel,
  attributes: readonly VendorAttribute[],
): ConfirmationRow[] {
  if (form instanceof MultiStepPaymentFormModel) {
    const fields = form.finalFiledModel.toSorted(byOrder).reverse();
    return fields.map((field) => rowOf(field, field.DefaultValue ?? ''));
  }
  return attributes.flatMap(({ Name, Value }) => {
    const field = form.OperationModel?.Fields.find((one) => one.Name === Name);
    return field && (!form.IsMultiPayment || field.ParamGroup === '1') ? rowOf(field, Value) : [];
  });
}

function rowOf(field: VendorFieldModel, value: string): ConfirmationRow {
  const { Caption, Name, DontShow, DontTicket, SelectListItems, Type } = field;
  const period = Type === VendorFieldType.DATE_RANGE && periodIn(value);
  const Choices = period ? [{ Name: period.toTitleString(false), Value: value }] : SelectListItems;
  const shown = Choices.find(({ Value }) => Value === value)?.Name ?? value;
  return { Name: Caption, Value: shown, Id: Name, Choices, DontShow, DontTicket };
}
