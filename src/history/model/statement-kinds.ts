/** The platform's operation codes that change how details are shown. */
export enum StatementOperCode {
  salary = 80,
  /** Both are transfers by phone number; the details call the account of `sbpOut` the credited one. */
  sbpIn = 101,
  sbpOut = 102,
  qrPayment = 106,
  qrRefund = 108,
}

/** What an operation made in the internet or mobile bank was, its `IBTransactionType`. */
export enum IBTransactionKind {
  financial = 'financial',
  transfer = 'transfer',
  vendor_payment = 'vendor-payment',
  auth = 'auth',
  paymentOrder = 'payment-order',
  fpsTransfer = 'fps-nspk-transfer',
  common = 'common',
  /** A payment through the vendor-payments service. */
  paymentVX = 'payment-VX',
}

/** The classes of operations in the bank's own statement, their `OperType`. */
export enum StatementOperType {
  purchase = 'PURCHASE',
  income = 'ABS_INCOME',
  cashMachine = 'ATM_OPER',
  payment = 'PAYMENT',
  sbpPayment = 'SBP_PAYMENT',
  sbpTransfer = 'SBP_TRANSFER',
  cardTransfer = 'PAN_TRANSFER',
  ownTransfer = 'OWN_TRANSFER',
  accountTransfer = 'ACC_TRANSFER',
  sberHub = 'SBERHUB',
  others = 'OTHERS',
}

/** The vendor account under which all payments through the vendor-payments service are booked. */
export const VENDOR_SERVICE_ACCOUNT = '26727';

export function isVendorServiceAccount(account: string | number | null | undefined): boolean {
  return String(account) === VENDOR_SERVICE_ACCOUNT;
}
