import { Service } from '@angular/core';

/** A file that lies on the phone. */
export interface PhoneFile {
  name: string;
  /** Where the client finds it. */
  fullPath: string;
  /** The address by which other applications get it. */
  nativeURL: string;
}

/** The public folder of an Android phone in which clients look for what they have saved. */
export const DOWNLOAD_FOLDER = 'Download';

/** Documents on the phone. Every operation fails with an error whose message is the phone's own. */
@Service({ factory: () => new BrowserFiles() })
export abstract class Files {
  /** Puts a file into the application's cache, in place of one of that name. */
  abstract write(name: string, content: Blob): Promise<PhoneFile>;
  /** A file of the cache; fails when there is none of that name. */
  abstract find(name: string): Promise<PhoneFile>;
  /** Removes every file from the cache. Saved copies stay. */
  abstract clear(): Promise<void>;
  /** Whether the shared storage has this folder within reach. */
  abstract hasFolder(folder: string): Promise<boolean>;
  /**
   * Copies a written file into a folder of the shared storage, which is made when it is missing.
   * It replaces none there: where its name is taken, it gets another one.
   * On an iPhone the file stays where it is.
   */
  abstract save(file: PhoneFile, folder?: string): Promise<PhoneFile>;
  /** Writes a file's content anew into the downloads; fails when the name is taken there. */
  abstract saveAsNew(file: PhoneFile, name: string): Promise<PhoneFile>;
  /** Hands a file to another application; fails when none takes its kind. */
  abstract open(file: PhoneFile): Promise<void>;
}

/** A browser holds a file as long as the page lives, and saves it as a download. */
class BrowserFiles extends Files {
  private readonly _cache = new Map<string, PhoneFile>();

  async write(name: string, content: Blob): Promise<PhoneFile> {
    const former = this._cache.get(name);
    if (former) URL.revokeObjectURL(former.nativeURL);
    const file = { name, fullPath: name, nativeURL: URL.createObjectURL(content) };
    this._cache.set(name, file);
    return file;
  }

  async find(name: string): Promise<PhoneFile> {
    const file = this._cache.get(name);
    if (!file) throw new Error('No such file');
    return file;
  }

  async clear(): Promise<void> {
    for (const { nativeURL } of this._cache.values()) URL.revokeObjectURL(nativeURL);
    this._cache.clear();
  }

  async hasFolder(): Promise<boolean> {
    return true;
  }

  async save(file: PhoneFile): Promise<PhoneFile> {
    const link = { href: file.nativeURL, download: file.name };
    Object.assign(document.createElement('a'), link).click();
    return file;
  }

  saveAsNew(file: PhoneFile, name: string): Promise<PhoneFile> {
    return this.save({ ...file, name, fullPath: name });
  }

  /** A page of its own would run the file's scripts in the application's name. */
  async open(file: PhoneFile): Promise<void> {
    await this.save(file);
  }
}
