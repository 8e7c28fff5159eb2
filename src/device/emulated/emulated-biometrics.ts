/*
 * Plays the biometric check by asking on the emulated phone's screen. The phone's settings decide
 * what can be checked, while the lock after too many wrong answers lives in a variable shared by
 * the calls of one prompt.
 */
import { BiometricFailure, BiometricKind, BiometricPrompt } from '../biometric-prompt';
import { EmulatedPhone } from './emulated-phone';

const MAY_FAIL = 5;

const WORDS = {
  finger: { right: 'Приложить палец', wrong: 'Чужой палец' },
  face: { right: 'Показать лицо', wrong: 'Чужое лицо' },
};

/** The check asks on the phone's screen; too many strangers lock it, as on a real phone. */
export function emulatedBiometrics(phone: EmulatedPhone): BiometricPrompt {
  // Only `show` reads this, so `isAvailable` still names a kind during the lock.
  let isLocked = false;

  const isAvailable = async (): Promise<BiometricKind> => {
    switch (phone.settings.biometrics) {
      case 'none':
        throw failure('No biometric hardware', -104);
      case 'not enrolled':
        throw failure('No identities are enrolled.', -106);
      case 'face':
        return 'face';
      default:
        return 'finger';
    }
  };

  return {
    isAvailable,
    async show(texts) {
      const kind = await isAvailable();
      const { right, wrong } = kind === 'face' ? WORDS.face : WORDS.finger;
      // Five wrong answers, strangers 0 to 4, use up the loop. A lock leaves it before anything is
      // asked and ends in the same failure.
      for (let strangers = 0; strangers < MAY_FAIL; strangers++) {
        if (isLocked || phone.settings.biometrics === 'locked out') break;
        const answer = await phone.screen.ask(
          texts.title,
          [right, wrong, texts.cancelButtonTitle],
          { text: strangers ? 'Не удалось распознать' : texts.description },
        );
        if (answer === right) return;
        // Whatever is neither button of the check counts as dismissal, the cancel button included.
        if (answer !== wrong) throw failure('Dismissed', -108);
      }
      isLocked = true;
      setTimeout(() => (isLocked = false), 30_000);
      throw failure('Слишком много попыток', -111);
    },
  };
}

function failure(message: string, code: number): BiometricFailure {
  return { message, code };
}
