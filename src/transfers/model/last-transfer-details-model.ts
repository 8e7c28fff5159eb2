import { OperationDetailsModel } from '@bank/history/model/operation-details-model';

/** The details of a recent operation; without data, what a details screen starts from. */
export class LastTransferDetailsModel extends OperationDetailsModel {}
