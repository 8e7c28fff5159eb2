/** The kinds of transfers and payment orders. */
export enum TransferType {
  /** By phone number through the Faster Payments System. */
  FastPaymentSystem = 'FastPaymentSystem',
  /** Pulled from the client's own account in another bank. */
  Me2Me = 'Me2Me',
  ToMyAccount = 'ToMyAccount',
  ToCard = 'ToCard',
  ToAccount = 'ToAccount',
  PaymentOrder = 'PaymentOrder',
  PaymentOrderNew = 'PaymentOrderNew',
  /** Abroad. */
  KgzTransfer = 'KgzTransfer',
  TransferNspk = 'TransferNspk',
  /** By phone number through the card network. */
  TransferVisa = 'TransferVisa',
  /** To another client of the bank, by account number. */
  LyvAccount = 'LyvAccount',
}

/*
 * Where kinds differ, the last branch says of which it speaks: `kind satisfies OutsideForm | …`. So
 * the compiler asks there for a new kind. Answer at each place: a kind that joins a group below is
 * sent and told like the rest of it everywhere.
 */

/** To an account in this bank, the client's own or another client's. */
export type ToAccountHere =
  TransferType.ToMyAccount | TransferType.ToAccount | TransferType.LyvAccount;

/** Those that the common form doesn't send: they have their own, or are only read in the history. */
export type OutsideForm =
  | TransferType.PaymentOrder
  | TransferType.PaymentOrderNew
  | TransferType.KgzTransfer
  | TransferType.TransferNspk;
