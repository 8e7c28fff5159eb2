/*
 * Asks the phone for strong biometrics and shows its prompt, translating the plugin's kinds and
 * errors into those of the application. Both methods fail with the same plain object of message
 * and code, made by `failure`, so a caller can treat a refusal before the prompt like one during
 * it.
 */
import {
  AndroidBiometryStrength,
  BiometricAuth,
  BiometryError,
  BiometryErrorType,
  BiometryType,
} from '@aparajita/capacitor-biometric-auth';
import {
  BiometricFailure,
  BiometricKind,
  BiometricPrompt,
  BiometricPromptTexts,
} from '../biometric-prompt';

/**
 * A type without an entry, such as the iris, is reported as "biometric".
 */
const KINDS: Partial<Record<BiometryType, BiometricKind>> = {
  [BiometryType.touchId]: 'finger',
  [BiometryType.fingerprintAuthentication]: 'finger',
  [BiometryType.faceId]: 'face',
  [BiometryType.faceAuthentication]: 'face',
};

const UNKNOWN = -100;
/**
 * Different reasons may share a code: whoever or whatever cancels the prompt, the caller gets
 * -108.
 */
const CODES: Partial<Record<BiometryErrorType, number>> = {
  [BiometryErrorType.biometryNotAvailable]: -101,
  [BiometryErrorType.authenticationFailed]: -102,
  [BiometryErrorType.biometryNotEnrolled]: -106,
  [BiometryErrorType.userCancel]: -108,
  [BiometryErrorType.userFallback]: -108,
  [BiometryErrorType.systemCancel]: -108,
  [BiometryErrorType.appCancel]: -108,
  [BiometryErrorType.passcodeNotSet]: -110,
  [BiometryErrorType.noDeviceCredential]: -110,
  [BiometryErrorType.biometryLockout]: -111,
};

export class NativeBiometricPrompt extends BiometricPrompt {
  async isAvailable(): Promise<BiometricKind> {
    // The prompt takes no weak biometrics, such as the face that many an Android phone knows.
    const { strongBiometryIsAvailable, biometryType, strongReason, strongCode } =
      await BiometricAuth.checkBiometry();
    if (!strongBiometryIsAvailable) {
      // The plugin may leave out both; the caller then gets an empty message and -100.
      throw failure(strongReason ?? '', strongCode ?? BiometryErrorType.none);
    }
    return KINDS[biometryType] ?? 'biometric';
  }

  async show(texts: BiometricPromptTexts): Promise<void> {
    try {
      await BiometricAuth.authenticate({
        reason: texts.description,
        cancelTitle: texts.cancelButtonTitle,
        allowDeviceCredential: false,
        iosFallbackTitle: texts.fallbackButtonTitle,
        androidTitle: texts.title,
        androidBiometryStrength: AndroidBiometryStrength.strong,
      });
    } catch (error) {
      // Anything but the plugin's own error has no type to look up, so it goes in as `none`, which
      // has no code and becomes `UNKNOWN`.
      throw error instanceof BiometryError
        ? failure(error.message, error.code)
        : failure(String(error), BiometryErrorType.none);
    }
  }
}

function failure(message: string, type: BiometryErrorType): BiometricFailure {
  return { message, code: CODES[type] ?? UNKNOWN };
}
