import { BiometricFailure } from '@bank/device/biometric-prompt';

/** The kinds of biometrics, and how the phone's check of them fails. */
export const BiometricResultType = {
  /** The phone could check, but knows no finger or face. */
  NotReady: 'Fingerprint authentication not ready',
  NotAvailable: 'Fingerprint authentication not available',
  Fingerprint: 'finger',
  FaceId: 'face',
  Biometric: 'biometric',
  BIOMETRIC_UNKNOWN_ERROR: -100,
  BIOMETRIC_UNAVAILABLE: -101,
  BIOMETRIC_AUTHENTICATION_FAILED: -102,
  BIOMETRIC_SDK_NOT_SUPPORTED: -103,
  BIOMETRIC_HARDWARE_NOT_SUPPORTED: -104,
  BIOMETRIC_PERMISSION_NOT_GRANTED: -105,
  BIOMETRIC_NOT_ENROLLED: -106,
  BIOMETRIC_INTERNAL_PLUGIN_ERROR: -107,
  BIOMETRIC_DISMISSED: -108,
  BIOMETRIC_PIN_OR_PATTERN_DISMISSED: -109,
  BIOMETRIC_SCREEN_GUARD_UNSECURED: -110,
  BIOMETRIC_LOCKED_OUT: -111,
  BIOMETRIC_LOCKED_OUT_PERMANENT: -112,
} as const;

export type BiometricResultType = (typeof BiometricResultType)[keyof typeof BiometricResultType];

export function isNotEnrolled(error: unknown): boolean {
  const { message, code } = (error ?? {}) as Partial<BiometricFailure>;
  return (
    error === BiometricResultType.NotReady ||
    code === BiometricResultType.BIOMETRIC_NOT_ENROLLED ||
    message === BiometricResultType.NotReady ||
    message === 'No identities are enrolled.' ||
    message === 'BIOMETRIC_NOT_ENROLLED'
  );
}

export function isLockedOut(error: unknown): boolean {
  const { message, code } = (error ?? {}) as Partial<BiometricFailure>;
  return (
    code === BiometricResultType.BIOMETRIC_LOCKED_OUT ||
    code === BiometricResultType.BIOMETRIC_LOCKED_OUT_PERMANENT ||
    !!message?.includes('Слишком много попыток')
  );
}
