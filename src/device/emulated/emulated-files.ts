import { Files } from '../files';
import { ShareSheet } from '../share-sheet';
import { EmulatedPhone } from './emulated-phone';

/** Files live as long as the page; those that leave the application are listed on the panel. */
export function emulatedFiles(phone: EmulatedPhone): Files {
  return {
    async write(name, content) {
      if (phone.settings.files === 'full') throw new Error('No space left on device');
      return { name, fullPath: `/${name}`, nativeURL: URL.createObjectURL(content) };
    },

    async save(file) {
      if (phone.kind === 'ios') return file;
      const saved = { ...file, fullPath: `/Download/${file.name}` };
      phone.handOut({ way: 'saved', file: saved });
      return saved;
    },

    async open(file) {
      if (phone.settings.files === 'no viewer') throw new Error('No application opens this file');
      phone.handOut({ way: 'opened', file });
      void phone.screen.ask(file.name, ['Закрыть'], { text: 'Файл открыт в другом приложении' });
    },
  };
}

export function emulatedShareSheet(phone: EmulatedPhone): ShareSheet {
  return {
    isAvailable: true,
    async share(shared) {
      const text = shared.file?.name ?? shared.message;
      const answer = await phone.screen.ask('Поделиться', ['Отправить', 'Отмена'], { text });
      if (answer !== 'Отправить') return false;
      phone.handOut({ way: 'shared', ...shared });
      return true;
    },
  };
}
