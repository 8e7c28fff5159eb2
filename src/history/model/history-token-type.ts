/** The kinds of operations in the platform's history. */
export enum HistoryTokenType {
  /** A payment to a vendor, as the lists call it. */
  payment = 'payment',
  transfer = 'transfer',
  paymentOrder = 'payment-order',
  /** A payment to a vendor, as the server calls it. */
  vendorPayment = 'vendor-payment',
  /** By phone number through the Faster Payments System. */
  transfernspk = 'fps-nspk-transfer',
  /** Known on the phone only: the result screen builds its details by itself. */
  transfersberhub = 'transfersberhub',
}
