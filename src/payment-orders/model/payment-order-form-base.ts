import { addAmounts, compareAmounts, parseAmount } from '@bank/core/money/kopecks';
import { AmountSource } from '@bank/forms/model/amount-control-model';
import { SourceProduct, TransferFormModelBase } from '@bank/operations/transfer-form-model-base';
import { TransferType } from '@bank/operations/transfer-type';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { TransferTitleModel } from '@bank/transfers/model/transfer-title-model';

export type PaymentOrderOperation = TransferTitleModel & {
  RequestModel?: PaymentOrderRequestModel;
};

const ROUBLES = '810';

/** What the bank adds, what follows from other fields, and what is compared apart. */
const uncompared = new Set([
  'Amount',
  'Currency',
  'Description',
  'TransactionId',
  'TemplateId',
  'ScheduleAttributes',
  'IsDeletePlanned',
  'PAYMENT_DIRECTION',
  'FIELD_22_ROLE',
  'FIELD_107_ROLE',
  'FIELD_108_ROLE',
  'FIELD_482',
]);

/** What the forms of all payment orders share. */
export abstract class PaymentOrderFormBase extends TransferFormModelBase<
  PaymentOrderRequestModel,
  PaymentOrderOperation
> {
  TemplateId?: string;
  /** The form shows a saved template. */
  InitializedWithTemplate = false;

  protected constructor(type: TransferType) {
    super(new PaymentOrderRequestModel());
    this.TransferType = type;
  }

  override setSrcProducts(products: readonly SourceProduct[]): void {
    super.setSrcProducts(products.filter(({ Currency }) => Currency === ROUBLES));
  }

  override initialize(): void {
    super.initialize(new TransferTitleModel(this.TransferType) as PaymentOrderOperation);
  }

  /** A new request every time: what an earlier choice has set must not outlive it. */
  override toModel(): PaymentOrderRequestModel {
    const request = new PaymentOrderRequestModel();
    this.updateModel(request);
    return request;
  }

  override fromModel(request: PaymentOrderRequestModel | null | undefined): void {
    if (!request) return;
    // What the form itself has written stands in its fields already.
    const isOwn = request === this.OperationModel?.RequestModel;
    if (isOwn) this.DefModel = Object.assign(new PaymentOrderRequestModel(), request);
    else this.fill(request);
  }

  override updateModel(request: PaymentOrderRequestModel): void {
    super.updateModel(request);
    request.TemplateId = this.TemplateId;
  }

  /** Whether amount and fee come to more than the source holds. A balance that is not known is not too little. */
  isMoneyTight(fee: number): boolean {
    const balance = this.getFormValue<SourceProduct | null>('SrcProduct')?.Balance;
    if (typeof balance !== 'number') return false;
    return (
      compareAmounts(balance, addAmounts(parseAmount(this.AmountControl?.CurrentValue), fee)) < 0
    );
  }

  /** Whether the request as it would be sent now says something else. "0" is the bank's word for nothing. */
  protected differsFrom(saved: PaymentOrderRequestModel): boolean {
    const now = this.toModel().toDto();
    const SourceAccount = this.sourceNumber(saved.SourceAccount);
    const before: Record<string, unknown> = { ...saved, SourceAccount };
    if (compareAmounts(parseAmount(now['Amount']), parseAmount(before['Amount']))) return true;
    return [...new Set([...Object.keys(now), ...Object.keys(before)])].some(
      (key) => !uncompared.has(key) && textOf(now[key]) !== textOf(before[key]),
    );
  }

  /** Fills the fields from a template or a past order. */
  protected fill(request: PaymentOrderRequestModel): void {
    super.fromModel(request);
  }

  protected override limitAmount(funds: AmountSource | null): void {
    this.AmountControl?.setProduct(funds);
    this.boundAmount();
  }

  /** No more than the source holds. */
  protected boundAmount(): void {
    const balance = this.AmountControl?.MaxAmount ?? -1;
    this.AmountControl?.replaceOptions({ maxValue: balance < 0 ? undefined : balance });
    this.Form.updateValueAndValidity();
  }
}

const textOf = (value: unknown): string => String(value || '0');
