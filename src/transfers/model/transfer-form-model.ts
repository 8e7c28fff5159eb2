import { addAmounts, compareAmounts } from '@bank/core/money/kopecks';
import { AmountSource } from '@bank/forms/model/amount-control-model';
import { TransferFormModelBase } from '@bank/operations/transfer-form-model-base';
import { transferKind } from '@bank/operations/transfer-kinds';
import { AmountLimits } from './banks';
import { TransferRequestModel } from './transfer-request-model';
import { TransferTitleModel } from './transfer-title-model';

export const LEAST_AMOUNT = 0.01;

/** What the forms of all transfers share: the request, the operation and the bounds of the amount. */
export class TransferFormModel extends TransferFormModelBase<
  TransferRequestModel,
  TransferTitleModel
> {
  TemplateId?: string;
  /** The statement's class of the operation that is repeated. */
  OperType?: string;
  IsInitializeWithHistory = false;
  IsInitializeWithTemplate = false;
  PrintableTransferType = '';
  ImageType?: string;

  private _funds: AmountSource | null = null;
  private _roadLimits: AmountLimits | undefined;

  constructor() {
    super(new TransferRequestModel());
  }

  override initialize(): void {
    super.initialize(new TransferTitleModel(this.TransferType));
    if (this.AmountControl) this.AmountControl.UpdateOnEnter = true;
    this.setAmountParams();
  }

  setTransferImage(): void {
    const { name = '', image = this.ImageType } = transferKind(this.TransferType) ?? {};
    this.PrintableTransferType = name;
    this.ImageType = image;
  }

  override updateModel(request: TransferRequestModel): void {
    super.updateModel(request);
    request.TransferType = this.TransferType;
  }

  /** Whether amount and fee come to more than the source holds. A balance that is not known is not too little. */
  isMoneyTight(fee: number): boolean {
    const amount = this.AmountControl;
    if (!amount || amount.MaxAmount < 0) return false;
    return compareAmounts(amount.MaxAmount, addAmounts(amount.CurrentValue, fee)) < 0;
  }

  /** The bounds of the road that the transfer takes, beside the balance; none for the ordinary one. */
  protected setRoadLimits(limits: AmountLimits | undefined): void {
    if (limits === this._roadLimits) return;
    this._roadLimits = limits;
    this.limitAmount(this._funds);
  }

  protected override limitAmount(funds: AmountSource | null): void {
    const amount = this.AmountControl;
    if (!amount) return;
    this._funds = funds;
    amount.setProduct(funds);
    const bounds = [amount.MaxAmount, this._roadLimits?.max ?? -1].filter((bound) => bound >= 0);
    amount.replaceOptions({
      minValue: this._roadLimits?.min || LEAST_AMOUNT,
      maxValue: bounds.length ? Math.min(...bounds) : undefined,
    });
    this.Form.updateValueAndValidity();
  }
}
