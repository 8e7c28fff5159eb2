import { Wallet } from '../wallet';
import { EmulatedPhone } from './emulated-phone';

/** Only the Android phone has a wallet, and it works only behind a screen lock. */
export function emulatedWallet(phone: EmulatedPhone): Wallet {
  return {
    isPresent: phone.kind === 'android',
    checkAvailability: async () => {
      if (!phone.settings.screenLock) throw new Error('The wallet needs a screen lock');
    },
    activeWalletId: async () => `wallet-${phone.id}`,
    hardwareId: async () => phone.id,
    tokenize: async () => {
      const answer = await phone.screen.ask('Добавить карту в кошелёк?', ['Добавить', 'Отмена']);
      if (answer !== 'Добавить') throw new Error('The client has not added the card');
      return crypto.randomUUID();
    },
  };
}
