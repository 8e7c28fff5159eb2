/*
 * Plays file storage, sharing and the storage permission on top of one emulated phone. Written
 * files go into the phone's cache, and what leaves the application is recorded through `handOut`.
 * The settings are read at each call, so a change on the phone takes effect at the next operation.
 */
import { DOWNLOAD_FOLDER, Files, PhoneFile } from '../files';
import { ShareSheet } from '../share-sheet';
import { StoragePermission } from '../storage-permission';
import { EmulatedPhone } from './emulated-phone';

/** Files live as long as the page; those that leave the application are listed on the panel. */
export function emulatedFiles(phone: EmulatedPhone): Files {
  // Shared end of `save` and `saveAsNew`. The copy gets a new name and path but keeps the
  // `nativeURL` of the original, so both lead to the same content.
  const keep = (file: PhoneFile, folder: string, name: string): PhoneFile => {
    const { android, storage, downloads } = phone.settings;
    if (android === '12' && storage !== 'allowed') throw new Error('Permission denied');
    if (downloads === 'unreachable') throw new Error('The storage is not mounted');
    const saved = { ...file, name, fullPath: `/${folder}/${name}` };
    phone.handOut({ way: 'saved', file: saved });
    return saved;
  };

  return {
    async write(name, content) {
      if (phone.settings.files === 'full') throw new Error('No space left on device');
      const file = { name, fullPath: `/${name}`, nativeURL: URL.createObjectURL(content) };
      phone.cache.set(name, file);
      return file;
    },

    async find(name) {
      const file = phone.cache.get(name);
      if (!file) throw new Error('No such file');
      return file;
    },

    clear: async () => phone.cache.clear(),

    hasFolder: async () => phone.settings.downloads !== 'unreachable',

    async save(file, folder = DOWNLOAD_FOLDER) {
      // On this kind the file comes back as it was, with nothing recorded and no storage setting
      // consulted.
      if (phone.kind === 'ios') return file;
      const { downloads } = phone.settings;
      // With "no subfolders" only the download folder itself is accepted; "no copies" refuses
      // every folder, though `saveAsNew` still works then.
      const isRefused =
        downloads === 'no copies' || (downloads === 'no subfolders' && folder !== DOWNLOAD_FOLDER);
      if (isRefused) throw new Error('Operation not permitted');
      return keep(file, folder, file.name);
    },

    async saveAsNew(file, name) {
      const path = `/${DOWNLOAD_FOLDER}/${name}`;
      // Taken names are looked up among the files handed out since the application started, so one
      // saved before a restart doesn't count.
      if (phone.handedOut.some(({ file }) => file?.fullPath === path))
        throw new Error('File exists');
      return keep(file, DOWNLOAD_FOLDER, name);
    },

    async open(file) {
      if (phone.settings.files === 'no viewer') throw new Error('No application opens this file');
      phone.handOut({ way: 'opened', file });
      // Not awaited, so the caller goes on while the notice is still on the screen.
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

/** As Android does, it asks twice at the most: the second refusal is for good. */
export function emulatedStoragePermission(phone: EmulatedPhone): StoragePermission {
  return {
    async status() {
      const { storage } = phone.settings;
      if (storage === 'allowed') return 'granted';
      return storage === 'refused for good' ? 'denied for good' : 'ask';
    },

    async request() {
      const { storage } = phone.settings;
      // A first refusal turns "ask" into "refused", the next one "refused" into "refused for
      // good", after which no question appears.
      if (storage === 'ask' || storage === 'refused') {
        const question = 'Разрешить приложению доступ к файлам?';
        const answer = await phone.screen.ask(question, ['Разрешить', 'Запретить']);
        const refusal = storage === 'ask' ? 'refused' : 'refused for good';
        // Without an answer the setting stays, and the refusal is not counted.
        if (answer) await phone.set({ storage: answer === 'Разрешить' ? 'allowed' : refusal });
      }
      // Read afresh, because `set` replaces the settings object and `storage` above holds the
      // value from before the question.
      return phone.settings.storage === 'allowed';
    },
  };
}
