export enum LastTransferLogoType {
  phone = 'phone',
  bank = 'bank',
}

export enum LastTransfersDirection {
  horizontal = 'horizontal',
  vertical = 'vertical',
}

/** A recent recipient, or the client's own phone. */
export interface LastTransferContact {
  id: string;
  fio: string;
  self: boolean;
  initials?: string;
  /** As the server writes it. */
  phone?: string;
  /** The recipient's account in this bank, for a transfer without a phone. */
  accountNumber?: string;
  bank?: string;
  logo?: LastTransferLogoType;
}

export type SelectedContact = Pick<LastTransferContact, 'self' | 'fio' | 'phone' | 'accountNumber'>;

export function recentContact(
  operation: Pick<LastTransferContact, 'id' | 'fio' | 'phone' | 'accountNumber' | 'bank'>,
): LastTransferContact {
  const words = (operation.fio ?? '').trim().split(/\s+/);
  return {
    ...operation,
    self: false,
    initials: [words[0], words[words.length - 1]]
      .map((word) => word.charAt(0).toUpperCase())
      .join(''),
    logo: operation.phone ? LastTransferLogoType.phone : LastTransferLogoType.bank,
  };
}

export function selfContact(phone: string): LastTransferContact {
  return { id: '0', fio: 'Себе', self: true, phone };
}
