import { Service } from '@angular/core';

export interface ContactField {
  type?: string;
  value: string;
  pref?: boolean;
}

export interface ContactName {
  formatted?: string;
  familyName?: string;
  givenName?: string;
  middleName?: string;
}

/** An entry of the phone's address book, as the phone gives it. */
export interface DeviceContact {
  id: string;
  displayName?: string | null;
  name?: ContactName | null;
  phoneNumbers?: ContactField[] | null;
  emails?: ContactField[] | null;
}

/** The code with which `find` fails when the client refuses access. */
export const CONTACTS_REFUSED = 20;

/** The phone's address book. */
@Service({ factory: () => new BrowserContacts() })
export abstract class Contacts {
  /** All entries. Fails with `{ code }`, which is `CONTACTS_REFUSED` when the client refuses. */
  abstract find(): Promise<DeviceContact[]>;
  /** Asks the phone, never the client. */
  abstract isPermitted(): Promise<boolean>;
  /** "denied" is for good: the phone asks no more, and only its settings can change the answer. */
  abstract requestPermission(): Promise<'granted' | 'declined' | 'denied'>;
}

/** A browser shows no address book, only a window to choose from (`ContactPicker`). */
class BrowserContacts extends Contacts {
  async find(): Promise<DeviceContact[]> {
    return [];
  }

  async isPermitted(): Promise<boolean> {
    return false;
  }

  async requestPermission(): Promise<'declined'> {
    return 'declined';
  }
}
