/*
 * Keeps documents in a cache folder and copies them from there into the shared storage, shares
 * them or opens them. A document is first written to the cache; `save` and `saveAsNew` then look
 * it up there by its name, while opening and sharing use its native address. Permission for the
 * shared storage is asked for by a class of its own, and `save` doesn't check it.
 */
import { FileViewer } from '@capacitor/file-viewer';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { DeviceFacts } from '../device-facts';
import { DOWNLOAD_FOLDER, Files, PhoneFile } from '../files';
import { Shared, ShareSheet } from '../share-sheet';
import { StorageAccess, StoragePermission } from '../storage-permission';
import { toBase64 } from '../to-base64';

/** A folder of our own within the cache, so that it can be emptied without touching the web view's. */
const CACHE_FOLDER = 'documents';

/** A name from outside must not lead out of its folder. */
const inFolder = (folder: string, name: string): string =>
  `${folder}/${name.replace(/[/\\]/g, '_')}`;

/** "x_1700000000000.pdf", for when "x.pdf" is taken. */
const withTime = (name: string): string => name.replace(/(\.[^.]*)?$/, `_${Date.now()}$1`);

/**
 * Writing, finding and copying all take the place from here, so they agree on it: "a/b.pdf" lies
 * at "documents/a_b.pdf" for each of them.
 */
const cached = (name: string) => ({
  path: inFolder(CACHE_FOLDER, name),
  directory: Directory.Cache,
});

/**
 * The name is cut from the path, after the replacing of slashes: "documents/a_b.pdf" gives
 * "a_b.pdf", which `cached` leads back to the same file.
 */
const fileAt = (path: string, nativeURL: string): PhoneFile => ({
  name: path.slice(path.lastIndexOf('/') + 1),
  fullPath: `/${path}`,
  nativeURL,
});

/**
 * Any failure counts as absence, a missing permission included.
 */
const exists = (path: string, directory: Directory): Promise<boolean> =>
  Filesystem.stat({ path, directory }).then(
    () => true,
    () => false,
  );

export class NativeFiles extends Files {
  constructor(private readonly _facts: DeviceFacts) {
    super();
  }

  async write(name: string, content: Blob): Promise<PhoneFile> {
    const place = cached(name);
    const data = await toBase64(content);
    // `recursive` makes the cache folder when it is missing, as it is at first and after `clear`.
    const { uri } = await Filesystem.writeFile({ ...place, data, recursive: true });
    return fileAt(place.path, uri);
  }

  async find(name: string): Promise<PhoneFile> {
    const place = cached(name);
    // `stat` rejects when there is no such file, and that is how `find` fails.
    return fileAt(place.path, (await Filesystem.stat(place)).uri);
  }

  async clear(): Promise<void> {
    // Removing a folder that isn't there would fail, and an empty cache is no error.
    if (!(await exists(CACHE_FOLDER, Directory.Cache))) return;
    await Filesystem.rmdir({ path: CACHE_FOLDER, directory: Directory.Cache, recursive: true });
  }

  hasFolder(folder: string): Promise<boolean> {
    return exists(folder, Directory.ExternalStorage);
  }

  async save(file: PhoneFile, folder = DOWNLOAD_FOLDER): Promise<PhoneFile> {
    if (this._facts.platform === 'ios') return file;
    const toDirectory = Directory.ExternalStorage;
    if (!(await this.hasFolder(folder))) {
      await Filesystem.mkdir({ path: folder, directory: toDirectory, recursive: true });
    }
    // The source is found by the file's name, not by its address, so the file must still be in the
    // cache.
    const { path: from, directory } = cached(file.name);
    const copyAs = async (name: string): Promise<PhoneFile> => {
      const to = inFolder(folder, name);
      return fileAt(to, (await Filesystem.copy({ from, directory, to, toDirectory })).uri);
    };
    // It may be another document's, such as the same account's statement of another month.
    const isTaken = await exists(inFolder(folder, file.name), toDirectory);
    // The name is settled before copying, because a copy could replace the file that is there.
    const copy = copyAs(isTaken ? withTime(file.name) : file.name);
    // Where another folder fails, the downloads take the file under its own name.
    if (folder !== DOWNLOAD_FOLDER) return copy;
    // From version 11 on, no application may replace what an earlier installation of it has saved.
    return copy.catch(() => copyAs(withTime(file.name)));
  }

  async saveAsNew(file: PhoneFile, name: string): Promise<PhoneFile> {
    const path = inFolder(DOWNLOAD_FOLDER, name);
    const directory = Directory.ExternalStorage;
    if (await exists(path, directory)) throw new Error('File exists');
    // Without an encoding, the plugin reads and writes Base64, so the bytes of a PDF pass through
    // unchanged.
    const { data } = await Filesystem.readFile(cached(file.name));
    return fileAt(path, (await Filesystem.writeFile({ path, directory, data })).uri);
  }

  open({ nativeURL }: PhoneFile): Promise<void> {
    return FileViewer.openDocumentFromLocalPath({ path: nativeURL });
  }
}

export class NativeStoragePermission extends StoragePermission {
  async status(): Promise<StorageAccess> {
    const { publicStorage } = await Filesystem.checkPermissions();
    if (publicStorage === 'granted') return 'granted';
    // Both "prompt" and "prompt-with-rationale" become "ask": the phone will still show its
    // question.
    return publicStorage === 'denied' ? 'denied for good' : 'ask';
  }

  async request(): Promise<boolean> {
    return (await Filesystem.requestPermissions()).publicStorage === 'granted';
  }
}

export class NativeShareSheet extends ShareSheet {
  readonly isAvailable = true;

  async share({ message, subject, file }: Shared): Promise<boolean> {
    try {
      await Share.share({ text: message, title: subject, files: file && [file.nativeURL] });
      return true;
    } catch (error) {
      // The plugin rejects when the client closes the sheet, and only the message tells this from
      // a real failure.
      if (/cancel/i.test((error as Error).message)) return false;
      throw error;
    }
  }
}
