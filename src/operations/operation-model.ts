import { TransferType } from './transfer-type';

/** The base of what an operation sends. */
export class OperationModelBase {
  SourceAccount?: string;
  Currency?: string;
  Amount?: string;
  Comment?: string | null;
  TransactionId?: string;
  MessageToPayee?: string | null;
}

/** The base of what a form knows about the operation that it prepares. */
export class OperationContextBase<Request extends OperationModelBase = OperationModelBase> {
  TransferType?: TransferType;
  MinAmount?: number;
  MaxAmount?: number;
  /** What the form has been written into last. */
  RequestModel?: Request;
}
