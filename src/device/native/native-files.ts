import { FileViewer } from '@capacitor/file-viewer';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { DeviceFacts } from '../device-facts';
import { Files, PhoneFile } from '../files';
import { Shared, ShareSheet } from '../share-sheet';
import { toBase64 } from '../to-base64';

export class NativeFiles extends Files {
  constructor(private readonly _facts: DeviceFacts) {
    super();
  }

  async write(name: string, content: Blob): Promise<PhoneFile> {
    // A name from outside must not lead out of the cache.
    const path = name.replace(/[/\\]/g, '_');
    const data = await toBase64(content);
    const { uri } = await Filesystem.writeFile({ path, data, directory: Directory.Cache });
    return { name: path, fullPath: `/${path}`, nativeURL: uri };
  }

  /** Older Android versions ask the client for the permission on the way. */
  async save(file: PhoneFile): Promise<PhoneFile> {
    if (this._facts.platform === 'ios') return file;
    const to = `Download/${file.name}`;
    const { uri } = await Filesystem.copy({
      from: file.name,
      directory: Directory.Cache,
      to,
      toDirectory: Directory.ExternalStorage,
    });
    return { name: file.name, fullPath: `/${to}`, nativeURL: uri };
  }

  open({ nativeURL }: PhoneFile): Promise<void> {
    return FileViewer.openDocumentFromLocalPath({ path: nativeURL });
  }
}

export class NativeShareSheet extends ShareSheet {
  readonly isAvailable = true;

  async share({ message, subject, file }: Shared): Promise<boolean> {
    try {
      await Share.share({ text: message, title: subject, files: file && [file.nativeURL] });
      return true;
    } catch (error) {
      if (/cancel/i.test((error as Error).message)) return false;
      throw error;
    }
  }
}
