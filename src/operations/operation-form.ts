import { tracked } from '@bank/core/reactive/tracked';
import { FormModel } from '@bank/forms/model/form-model';
import { TransferType } from './transfer-type';

/** A form that an operation manager sends; it keeps all state of its operation. */
export class OperationForm<Request = unknown> extends FormModel<Request> {
  TransferType?: TransferType;
  /** The bank's number of the operation that it has carried out. */
  @tracked accessor TransactionId: string | undefined;
  @tracked accessor IsConfirm = false;
  /** The last sending lost its reply: the money may have moved, and the screen must not say otherwise. */
  @tracked accessor OutcomeUnknown = false;
}
