import { inject, Service } from '@angular/core';
import { DeviceFacts } from '@bank/device/device-facts';
import { DOWNLOAD_FOLDER, Files, PhoneFile } from '@bank/device/files';
import { nameWithTime } from '../safe-names';

const OWN_FOLDER = `${DOWNLOAD_FOLDER}/Documents LYV`;

/** The folder of downloads cannot be looked up. */
export class NoDownloadFolder extends Error {}

/** The ways by which a written file gets into an Android phone's downloads. */
@Service()
export class SharedStorage {
  private readonly _files = inject(Files);
  private readonly _facts = inject(DeviceFacts);

  /** Below version 13. A version that is no number counts as a later one. */
  get needsPermission(): boolean {
    return this._facts.platform === 'android' && parseInt(this._facts.systemVersion, 10) < 13;
  }

  /** The one way of later versions. */
  async copyToDownloads(file: PhoneFile): Promise<PhoneFile> {
    await this._findDownloads();
    return this._files.save(file, DOWNLOAD_FOLDER);
  }

  /** Into the bank's own folder, else beside it; `asNewFile` allows a third way, without copying. */
  async copyToOwnFolder(file: PhoneFile, asNewFile: boolean): Promise<PhoneFile> {
    const hasDownloads = await this._files.hasFolder(DOWNLOAD_FOLDER);
    try {
      return await this._files.save(file, OWN_FOLDER);
    } catch (error) {
      if (!hasDownloads) throw error;
    }
    await this._findDownloads();
    try {
      return await this._files.save(file, DOWNLOAD_FOLDER);
    } catch (error) {
      if (!asNewFile) throw error;
    }
    return this._files
      .saveAsNew(file, file.name)
      .catch(() => this._files.saveAsNew(file, nameWithTime(file.name)));
  }

  private async _findDownloads(): Promise<void> {
    if (!(await this._files.hasFolder(DOWNLOAD_FOLDER))) throw new NoDownloadFolder();
  }
}
