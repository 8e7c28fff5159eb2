import { Service } from '@angular/core';

/** "denied for good": the phone asks no more, only its settings can change it. */
export type StorageAccess = 'granted' | 'ask' | 'denied for good';

/** Leave to write into the shared storage, which Android asks for below version 13. */
@Service({ factory: () => new BrowserStoragePermission() })
export abstract class StoragePermission {
  abstract status(): Promise<StorageAccess>;
  /** Puts the phone's question to the client; true when it is granted. */
  abstract request(): Promise<boolean>;
}

class BrowserStoragePermission extends StoragePermission {
  async status(): Promise<StorageAccess> {
    return 'granted';
  }

  async request(): Promise<boolean> {
    return true;
  }
}
