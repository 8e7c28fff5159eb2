/*
 * Checks that `isAvailable` goes by strong biometrics alone, with the plugin's own setters playing
 * the phone.
 */
import { BiometricAuth, BiometryType } from '@aparajita/capacitor-biometric-auth';
import { NativeBiometricPrompt } from './native-biometric-prompt';

it('offers no biometrics that its prompt would refuse', async () => {
  const prompt = new NativeBiometricPrompt();
  await BiometricAuth.setBiometryIsEnrolled(true);
  await BiometricAuth.setBiometryType(BiometryType.fingerprintAuthentication);
  expect(await prompt.isAvailable()).toBe('finger');
  // The plugin's stand-in for a phone takes this one for weak.
  await BiometricAuth.setBiometryType(BiometryType.faceAuthentication);
  // The prompt gives -100 for a reason that has no entry in its table of codes.
  await expect(prompt.isAvailable()).rejects.toMatchObject({ code: -100 });
});
