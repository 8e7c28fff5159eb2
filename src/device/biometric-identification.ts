import { Service } from '@angular/core';

/** Where the identification goes, and where it comes back to. */
export interface VerificationAddresses {
  adapter: string;
  resultAddress: string;
  returnAddress: string;
}

/** The remote identification of a person through the national biometric system. */
@Service({ factory: () => new NoIdentification() })
export abstract class BiometricIdentification {
  /** Tells the system, by its six digits, which bank asks. */
  abstract set(bankId: string): void;
  /** Delivers a JSON text whose `secret` opens the person's data; fails without one. */
  abstract requestVerification(secret: string, addresses: VerificationAddresses): Promise<string>;
}

class NoIdentification extends BiometricIdentification {
  set(): void {}

  requestVerification(): Promise<never> {
    return Promise.reject(new Error('A browser has no biometric identification'));
  }
}
