import { Service } from '@angular/core';

export type BiometricKind = 'finger' | 'face' | 'biometric';

/** How the check fails, whether it was refused, is locked or can't be had. */
export interface BiometricFailure {
  message: string;
  /** From -100 to -112. */
  code: number;
}

export interface BiometricPromptTexts {
  title: string;
  description: string;
  cancelButtonTitle: string;
  fallbackButtonTitle: string;
}

/** The phone's check of a fingerprint or face. Both operations fail with a `BiometricFailure`. */
@Service({ factory: () => new BrowserBiometricPrompt() })
export abstract class BiometricPrompt {
  /** What the phone can check now. */
  abstract isAvailable(): Promise<BiometricKind>;
  /** Ends well only when the client passed. The phone's own unlock code is not offered instead. */
  abstract show(texts: BiometricPromptTexts): Promise<void>;
}

class BrowserBiometricPrompt extends BiometricPrompt {
  isAvailable(): Promise<never> {
    return Promise.reject({ message: 'Biometrics are not available', code: -101 });
  }

  show(): Promise<never> {
    return this.isAvailable();
  }
}
