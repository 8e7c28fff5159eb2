import { ExecutionReply } from './payment-replies';
import { VendorPaymentModel } from './vendor-payment-model';

export type PaymentStatus = 'accepted' | 'denied' | 'partly' | 'waiting';

type Marks = Pick<VendorPaymentModel, 'Failed' | 'Waiting' | 'OutcomeUnknown'>;

/** What the vendor has made of a payment that the bank has approved. */
export function marksOf({ responseVx: verdict }: ExecutionReply): Marks {
  const reversal = verdict?.ReverseStatus;
  return {
    Waiting: reversal === 'Accepted',
    Failed: !verdict?.Status || reversal === 'Canceled' || reversal === null,
    OutcomeUnknown: false,
  };
}

/** The money has left the account, though the vendor may have yet to confirm it. */
export function isPaid({ Failed, OutcomeUnknown }: Marks): boolean {
  return !Failed && !OutcomeUnknown;
}

/** Of one payment, or of all bills together. */
export function statusOf(requests: readonly Marks[]): PaymentStatus {
  if (requests.some(({ Waiting, OutcomeUnknown }) => Waiting || OutcomeUnknown)) return 'waiting';
  if (requests.every(isPaid)) return 'accepted';
  return requests.some(isPaid) ? 'partly' : 'denied';
}
