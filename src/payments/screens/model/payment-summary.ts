import { formatPaymentMoment } from '@bank/core/dates/date-format-utils';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';
import { UnknownOutcomeText } from '@bank/core/requests/lost-answer';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { OperationFact } from '@bank/operations/check/operation-facts';
import {
  ConfirmationRow,
  PaymentSuccessEvent,
  SavedAutoPayment,
} from '../../engine/model/payment-confirmation-data';
import { isPaid, PaymentStatus, statusOf } from '../../engine/model/payment-outcome';
import { VendorAttribute, VendorPaymentModel } from '../../engine/model/vendor-payment-model';

/** What became of a payment or a saved autopayment, in the figures that the client has confirmed. */
export class PaymentSummary {
  /** None for an autopayment. */
  readonly status?: PaymentStatus;
  readonly warning?: string;
  /** What the vendor gets and what the bank takes; of bills, only the paid ones count. */
  readonly amount: number;
  readonly fee: number;
  /** The bank's numbers of all operations that it has, and of the first that was paid. */
  readonly ids: string[];
  readonly paidId?: string;
  /** As at the confirmation, until the vendor's own values are known. */
  attributes: readonly ConfirmationRow[];

  private readonly _request: VendorPaymentModel;
  private readonly _bills: VendorPaymentModel[];

  constructor(readonly event: PaymentSuccessEvent) {
    const { model, commis, autoPaymentInfo: auto } = event;
    const request = (this._request = model.RequestModel ?? new VendorPaymentModel());
    const fees = commis.split('/').map(parseAmount);
    this._bills = model.MultiPayment && !auto ? model.RequestModels : [];
    const sent = auto ? [] : model.MultiPayment ? this._bills : [request];
    this.attributes = event.vendorAttributes;
    this.status = auto ? undefined : statusOf(sent);
    this.warning = sent.some((one) => one.OutcomeUnknown) ? UnknownOutcomeText : event.warning;
    this.ids = sent.flatMap(({ TransactionId }) => TransactionId || []);
    this.paidId = sent.find((one) => isPaid(one) && one.TransactionId)?.TransactionId;

    if (this._bills.length) {
      this.amount = addAmounts(...this._paidBills.map((bill) => bill.AmountWithoutCommis ?? 0));
      this.fee = addAmounts(...this._bills.map((bill, at) => (isPaid(bill) && fees[at]) || 0));
    } else {
      this.fee = addAmounts(...fees);
      // A template's request keeps the fee in its amount.
      const within = request.TemplateId && !auto ? this.fee : 0;
      this.amount = auto?.amount ?? Math.abs(addAmounts(parseAmount(request.Amount), -within));
    }
  }

  /** "В шаблоны" needs an operation to read the template from. */
  get canBecomeTemplate(): boolean {
    return (
      !this.event.model.IsSupportRequestRSTEP && !this._request.TemplateId && !!this.ids.length
    );
  }

  /** The requisites that a certificate prints, and its line for each paid bill. */
  get printedRows(): VendorAttribute[] {
    return [
      ...this.attributes.filter(({ DontTicket }) => !DontTicket),
      ...this._paidBills.map((bill) => this._billRow(bill)),
    ];
  }

  /** Takes what the vendor has made of the fields, such as a number that it has given the payment. */
  takeValues(values: Readonly<Record<string, string>>): void {
    this.attributes = this.attributes.map((row) => {
      const value = values[row.Id ?? ''];
      // The service keeps a choice from a list by its code.
      const choice = row.Choices?.find(({ Value }) => Value === value);
      return { ...row, Value: choice?.Name || value || row.Value };
    });
  }

  /** `operation` is the history's record, where there is one. */
  rows(operation?: OperationDetailsModel): OperationFact[] {
    const { autoPaymentInfo: auto, model } = this.event;
    if (auto) return this._autoRows(auto);
    return model.MultiPayment ? this._billRows(operation) : this._paymentRows(operation);
  }

  /** What has left the account. */
  private get _total(): string {
    return this._money(addAmounts(this.amount, this.fee));
  }

  private get _paidBills(): VendorPaymentModel[] {
    return this._bills.filter(isPaid);
  }

  private _paymentRows(operation?: OperationDetailsModel): OperationFact[] {
    const { ParentTitle } = this.event.model;
    return [
      row('Получатель платежа', ParentTitle),
      row('Дата и время операции', formatPaymentMoment(operation?.ExecutionDateTime)),
      // The history calls a payment without a name by its vendor.
      row('Имя шаблона', operation?.Comment === ParentTitle ? '' : operation?.Comment),
      ...this.attributes.filter(({ DontTicket }) => !DontTicket),
      row('Счет списания', operation?.SourceAccount ?? this._request.SourceAccount),
      row('Сумма', this._money(this.amount)),
      row('Комиссия', this._money(this.fee, operation?.IssuerFeeCurrency)),
    ];
  }

  private _billRows(operation?: OperationDetailsModel): OperationFact[] {
    // Any of the bills may have been paid by now.
    const isUnknown = this.status === 'waiting' && !this.amount;
    return [
      ...this._bills.map((bill) => this._billRow(bill)),
      ...this.attributes,
      row('Источник списания', operation?.SourceAccount ?? this._request.SourceAccount),
      ...(isUnknown ? [] : [row('Комиссия', this._money(this.fee)), row('Оплачено', this._total)]),
    ];
  }

  private _autoRows({ attrs, onInvoicing }: SavedAutoPayment): OperationFact[] {
    const { ParentTitle, MultiPayment } = this.event.model;
    const sums = onInvoicing
      ? [row('Сумма', 'Сумма задолженности')]
      : [
          row('Сумма', this._money(this.amount)),
          row('Комиссия', this._money(this.fee)),
          row('Итого', this._total),
        ];
    const debit = [row('Счет списания', this._request.SourceAccount), ...sums];
    return [
      row('Получатель платежа', ParentTitle),
      ...this.attributes,
      ...(MultiPayment ? [...attrs, ...debit] : [...debit, ...attrs]),
    ];
  }

  private _billRow(bill: VendorPaymentModel): VendorAttribute & OperationFact {
    const { model } = this.event;
    const entry = (code: string): string | undefined =>
      bill.VendorAttributes.find(({ Name }) => Name === model.extraProperty(code))?.Value;
    const title = [entry('ServiceName') || model.ParentTitle, entry('PersonalAccount')];
    const isOpen = bill.Waiting || bill.OutcomeUnknown;
    return {
      ...row(title.filter(Boolean).join(' '), this._money(bill.AmountWithoutCommis ?? 0)),
      state: isOpen ? 'waiting' : bill.Failed ? 'failed' : 'done',
      reason: bill.Refusal,
    };
  }

  private _money(amount: number, currency?: string): string {
    return formatMoneyText(amount, currency || this._request.Currency);
  }
}

function row(Name: string, Value: string | undefined): VendorAttribute {
  return { Name, Value: Value ?? '' };
}
