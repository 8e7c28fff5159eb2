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
 * Where kinds differ, the last branch says of which it speaks: `kind satisfies ByNumber | undefined`.
 * So the compiler asks there for a new kind.
 */

/** To the number of a card or an account. */
export type ByNumber =
  TransferType.ToMyAccount | TransferType.ToCard | TransferType.ToAccount | TransferType.LyvAccount;

/** Those that the common form doesn't send: they have their own, or are only read in the history. */
export type OutsideForm =
  | TransferType.PaymentOrder
  | TransferType.PaymentOrderNew
  | TransferType.KgzTransfer
  | TransferType.TransferNspk;
