import { TransferKinds } from '@bank/operations/transfer-kinds';
import { TransferType } from '@bank/operations/transfer-type';

/** The kind of a transfer by the last piece of its address. */
export const TransferTypeSlugs: Readonly<Partial<Record<string, TransferType>>> =
  Object.fromEntries(
    Object.values(TransferType).flatMap((kind) => {
      const { slug } = TransferKinds[kind];
      return slug ? [[slug, kind]] : [];
    }),
  );
