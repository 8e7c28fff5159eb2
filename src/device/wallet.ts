import { Service } from '@angular/core';

/** The phone's wallet for contactless payments. */
@Service({ factory: () => new NoWallet() })
export abstract class Wallet {
  /** Without one, every call fails. */
  abstract readonly isPresent: boolean;

  /** Fails when the wallet is not set up. */
  abstract checkAvailability(): Promise<void>;
  abstract activeWalletId(): Promise<string>;
  abstract hardwareId(): Promise<string>;
  /** Leads the client through adding a card, and gives the wallet's token for it. */
  abstract tokenize(): Promise<string>;
}

const absent = (): Promise<never> => Promise.reject(new Error('A browser has no wallet'));

class NoWallet extends Wallet {
  readonly isPresent = false;
  readonly checkAvailability = absent;
  readonly activeWalletId = absent;
  readonly hardwareId = absent;
  readonly tokenize = absent;
}
