/*
 * Reads the phone's contacts and brings them into the application's own shape. `find` asks for
 * permission itself, so callers needn't do so first; `isPermitted` only looks and shows no
 * question.
 */
import { Contacts as ContactsPlugin } from '@capacitor-community/contacts';
import { Contacts, CONTACTS_REFUSED, DeviceContact } from '../contacts';

export class NativeContacts extends Contacts {
  async find(): Promise<DeviceContact[]> {
    // A plain object, not an `Error`: callers tell a refusal by its code.
    if ((await this.requestPermission()) !== 'granted') throw { code: CONTACTS_REFUSED };
    const { contacts } = await ContactsPlugin.getContacts({
      projection: { name: true, organization: true, phones: true, emails: true },
    });
    // Entries without a number or an address are left out. A contact for which the plugin gives no
    // list at all keeps `undefined` there, not an empty list.
    return contacts.map(({ contactId, name, organization, phones, emails }) => ({
      id: contactId,
      // Phones show a contact without a person's name under that of its company.
      displayName: name?.display || organization?.company,
      name: name && {
        formatted: name.display ?? undefined,
        givenName: name.given ?? undefined,
        middleName: name.middle ?? undefined,
        familyName: name.family ?? undefined,
      },
      phoneNumbers: phones?.flatMap(({ number, type }) =>
        number ? [{ value: number, type }] : [],
      ),
      emails: emails?.flatMap(({ address, type }) => (address ? [{ value: address, type }] : [])),
    }));
  }

  async isPermitted(): Promise<boolean> {
    return isGranted((await ContactsPlugin.checkPermissions()).contacts);
  }

  async requestPermission(): Promise<'granted' | 'declined' | 'denied'> {
    const { contacts: permission } = await ContactsPlugin.requestPermissions();
    if (isGranted(permission)) return 'granted';
    // "denied" stays as it is; what is left, such as "prompt", means that the phone may still ask
    // again.
    return permission === 'denied' ? 'denied' : 'declined';
  }
}

/** "limited": the client has shared some of the contacts. */
function isGranted(permission: string): boolean {
  return permission === 'granted' || permission === 'limited';
}
