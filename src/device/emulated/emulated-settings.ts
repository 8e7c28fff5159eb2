/*
 * Turns a visit to the phone's settings into one question, whose buttons come from a table of
 * pages, each button naming the patch of settings it applies. The phone is paused before the
 * question and resumed after the patch is stored, so the application comes back to settings that
 * have already changed.
 */
import { SettingsPage, SystemSettings } from '../system-settings';
import { EmulatedPhone, PhoneSettings } from './emulated-phone';

type Switches = Record<string, Partial<PhoneSettings>>;

const notifications: Switches = { 'Разрешить уведомления': { notifications: 'allowed' } };
const security: Switches = { 'Добавить отпечаток': { biometrics: 'finger', screenLock: true } };

const pages: Record<SettingsPage, Switches> = {
  application_details: {
    'Разрешить доступ к файлам': { storage: 'allowed' },
    'Разрешить доступ к контактам': { contacts: 'allowed' },
    ...notifications,
  },
  notification_id: notifications,
  touch: security,
  settings: security,
};

/** The application goes to the background for one choice, and comes back after it. */
export function emulatedSettings(phone: EmulatedPhone): SystemSettings {
  const visit = async (switches: Switches): Promise<void> => {
    phone.pause();
    const answer = await phone.screen.ask('Настройки телефона', [
      ...Object.keys(switches),
      'Вернуться в приложение',
    ]);
    // The way back and a dismissed question (null) match no switch, so an empty patch is set and
    // the phone still resumes.
    await phone.set(switches[answer ?? ''] ?? {});
    phone.resume();
  };
  // Resolves as soon as the visit has begun, without waiting for the client's choice.
  return { open: async (page) => void visit(pages[page]) };
}
