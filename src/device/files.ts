import { Service } from '@angular/core';

/** A file that lies on the phone. */
export interface PhoneFile {
  name: string;
  /** Where the client finds it. */
  fullPath: string;
  /** The address by which other applications get it. */
  nativeURL: string;
}

/** Documents on the phone. Every operation fails with an error whose message is the phone's own. */
@Service({ factory: () => new BrowserFiles() })
export abstract class Files {
  /** Puts a file into the application's cache, in place of one of that name. */
  abstract write(name: string, content: Blob): Promise<PhoneFile>;
  /** Copies a written file to where the client keeps documents. On an iPhone it stays where it is. */
  abstract save(file: PhoneFile): Promise<PhoneFile>;
  /** Hands a file to another application; fails when none takes its kind. */
  abstract open(file: PhoneFile): Promise<void>;
}

/** A browser holds a file as long as the page lives, and saves it as a download. */
class BrowserFiles extends Files {
  private readonly _addresses = new Map<string, string>();

  async write(name: string, content: Blob): Promise<PhoneFile> {
    const former = this._addresses.get(name);
    if (former) URL.revokeObjectURL(former);
    const nativeURL = URL.createObjectURL(content);
    this._addresses.set(name, nativeURL);
    return { name, fullPath: name, nativeURL };
  }

  async save(file: PhoneFile): Promise<PhoneFile> {
    const link = { href: file.nativeURL, download: file.name };
    Object.assign(document.createElement('a'), link).click();
    return file;
  }

  /** A page of its own would run the file's scripts in the application's name. */
  async open(file: PhoneFile): Promise<void> {
    await this.save(file);
  }
}
