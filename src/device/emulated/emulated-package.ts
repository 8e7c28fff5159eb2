/*
 * Plays the download and installation of an update. A download stores its version in the phone's
 * settings, where `install` finds it; a confirmed installation makes it the installed version and
 * restarts the application.
 */
import { AppPackage } from '../app-package';
import { EmulatedPhone } from './emulated-phone';

const STEPS = 20;
/**
 * In milliseconds: twenty steps make a download of about two seconds.
 */
const STEP = 100;

/** Updates that go through all their steps and change nothing but the version that the phone reports. */
export function emulatedPackage(phone: EmulatedPhone): AppPackage {
  let isStopped = false;
  const downloaded = async (): Promise<{ versionName: string } | null> => {
    const versionName = phone.settings.downloadedVersion;
    return versionName ? { versionName } : null;
  };

  const runInstaller = async (versionName: string): Promise<void> => {
    // Pausing comes before the question because `pause` dismisses what the screen has up.
    phone.pause();
    const answer = await phone.screen.ask(`Установить версию ${versionName}?`, [
      'Установить',
      'Отмена',
    ]);
    if (answer !== 'Установить') return phone.resume();
    // Awaited, since the restart loads the page anew and the settings must be stored by then.
    await phone.set({ installedVersion: versionName, downloadedVersion: '' });
    phone.restart();
  };

  return {
    installedVersion: async () => phone.settings.installedVersion,
    isInstalled: async (packageName) => phone.settings.applications.includes(packageName),
    downloaded,

    async download(address, progress) {
      if (!address.startsWith('https://')) throw new Error('Packages are taken over https only');
      // Without this, an earlier stop would break off the next download at its first step.
      isStopped = false;
      for (let step = 1; step <= STEPS; step++) {
        await new Promise((resolve) => setTimeout(resolve, STEP));
        const { network, download } = phone.settings;
        // A failing download reports 50 percent at step 10 and breaks off at step 11.
        if (isStopped || !network || (download === 'fails' && step > STEPS / 2)) {
          throw new Error('The download broke off');
        }
        // Step 11 falls back to 10, so progress repeats 50 percent until the download is stopped,
        // the network goes or the setting changes.
        if (download === 'stalls' && step > STEPS / 2) step--;
        progress((step / STEPS) * 100);
      }
      // A real package says its version; here its address does.
      const versionName = /\d+(\.\d+)+/.exec(address)?.[0] ?? phone.settings.installedVersion;
      await phone.set({ downloadedVersion: versionName });
      return { versionName };
    },

    async stopDownload() {
      isStopped = true;
    },

    discard: () => phone.set({ downloadedVersion: '' }),

    isGenuine: async () => phone.settings.download !== 'forged',

    async install() {
      const found = await downloaded();
      if (!found) throw new Error('No package has been downloaded');
      // Deferred so that `install` returns to its caller before the application is paused.
      setTimeout(() => void runInstaller(found.versionName));
    },

    mayInstall: async () => phone.settings.installs,

    async openInstallSetting() {
      const answer = await phone.screen.ask('Установка приложений из этого источника', [
        'Разрешить',
        'Запретить',
      ]);
      // Closing the question without an answer keeps the earlier choice.
      if (answer) await phone.set({ installs: answer === 'Разрешить' });
      return phone.settings.installs;
    },
  };
}
