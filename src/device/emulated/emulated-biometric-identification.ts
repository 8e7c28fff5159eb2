import { BiometricIdentification } from '../biometric-identification';
import { EmulatedPhone } from './emulated-phone';

/** Whoever lets themselves be recognised gets the secret that the bank knows them by. */
export function emulatedBiometricIdentification(phone: EmulatedPhone): BiometricIdentification {
  return {
    set: () => undefined,
    requestVerification: async (secret) => {
      const answer = await phone.screen.ask('Подтвердить личность через Госуслуги?', [
        'Подтвердить',
        'Отмена',
      ]);
      if (answer !== 'Подтвердить') throw new Error('The person has not been identified');
      return JSON.stringify({ secret });
    },
  };
}
