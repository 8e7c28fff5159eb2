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
