/*
 * Hands a ready message to the phone's messaging application through an `sms:` address and answers
 * whether that opened.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { smsAddress, TextMessages } from '../text-messages';

export class NativeTextMessages extends TextMessages {
  async write(phone: string, text: string): Promise<boolean> {
    const { completed } = await AppLauncher.openUrl({ url: smsAddress(phone, text) });
    return completed;
  }
}
