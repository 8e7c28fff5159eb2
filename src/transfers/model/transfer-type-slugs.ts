import { TransferType } from '@bank/operations/transfer-type';

/** The kind of a transfer by the last piece of its address. */
export const TransferTypeSlugs: Readonly<Partial<Record<string, TransferType>>> = {
  'fast-payment-system': TransferType.FastPaymentSystem,
  me2me: TransferType.Me2Me,
  'my-account': TransferType.ToMyAccount,
  'to-account': TransferType.ToAccount,
  'to-card': TransferType.ToCard,
  'kgz-transfer': TransferType.KgzTransfer,
  'visa-service': TransferType.TransferVisa,
  'lyv-account': TransferType.LyvAccount,
};
