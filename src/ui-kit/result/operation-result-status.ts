/** How a payment or a transfer has ended; result screens choose title, picture and buttons by it. */
export enum OperationResultStatus {
  Success = 'Success',
  Error = 'Error',
  /** The bank has accepted the operation and has not finished it. */
  InProcessing = 'InProcessing',
  /** The payment went through, and the payee offers a subscription. */
  SubscribeSuggest = 'SubscribeSuggest',
}
