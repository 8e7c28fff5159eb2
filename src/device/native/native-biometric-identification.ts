import { registerPlugin } from '@capacitor/core';
import { BiometricIdentification, VerificationAddresses } from '../biometric-identification';

/** The native half is the bank's own, registered under this name. Without it every call fails. */
interface BiometricSystemPlugin {
  set(options: { identifier: string; scheme: 'scheme' }): Promise<void>;
  requestVerification(
    options: VerificationAddresses & { secret: string },
  ): Promise<{ value: string }>;
}

const plugin = registerPlugin<BiometricSystemPlugin>('LyvBiometricSystem');

export class NativeBiometricIdentification extends BiometricIdentification {
  set(identifier: string): void {
    // The verification that follows fails in its turn, and says so.
    plugin.set({ identifier, scheme: 'scheme' }).catch(() => undefined);
  }

  async requestVerification(secret: string, addresses: VerificationAddresses): Promise<string> {
    return (await plugin.requestVerification({ secret, ...addresses })).value;
  }
}
