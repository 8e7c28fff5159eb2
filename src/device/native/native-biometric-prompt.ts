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

const KINDS: Partial<Record<BiometryType, BiometricKind>> = {
  [BiometryType.touchId]: 'finger',
  [BiometryType.fingerprintAuthentication]: 'finger',
  [BiometryType.faceId]: 'face',
  [BiometryType.faceAuthentication]: 'face',
};

const UNKNOWN = -100;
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
    const { isAvailable, biometryType, reason, code } = await BiometricAuth.checkBiometry();
    if (!isAvailable) throw failure(reason, code);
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
        androidSubtitle: texts.description,
        androidBiometryStrength: AndroidBiometryStrength.strong,
      });
    } catch (error) {
      throw error instanceof BiometryError
        ? failure(error.message, error.code)
        : failure(String(error), BiometryErrorType.none);
    }
  }
}

function failure(message: string, type: BiometryErrorType): BiometricFailure {
  return { message, code: CODES[type] ?? UNKNOWN };
}
