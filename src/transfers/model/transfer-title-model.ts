import { OperationContextBase } from '@bank/operations/operation-model';
import { transferKind } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';
import { TransferRequestModel } from './transfer-request-model';

/** The operation that a form prepares, and that its result then shows. */
export class TransferTitleModel extends OperationContextBase<
  TransferRequestModel & { FIELD_17?: string }
> {
  readonly Title: string | undefined;
  isSberHub = false;
  /** It refills a credit card, whose balance follows later. */
  creditRefill = false;
  TimeStart?: Date;

  constructor(transferType: TransferType | undefined) {
    super();
    this.TransferType = transferType;
    const { name, resultName = name } = transferKind(transferType) ?? {};
    this.Title = resultName;
  }

  /** Where the money goes, in one line. */
  get MainAttribute(): string | undefined {
    const request = this.RequestModel;
    if (!request) return '';
    if (this.TransferType === TransferType.PaymentOrder) return request.FIELD_17;
    if (this.TransferType !== TransferType.ToCard) return request.AccountNumber;
    return request.MaskedPAN ? `* ${request.MaskedPAN.slice(-4)}` : undefined;
  }
}
