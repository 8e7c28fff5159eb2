import { Contacts as ContactsPlugin } from '@capacitor-community/contacts';
import { Contacts, CONTACTS_REFUSED, DeviceContact } from '../contacts';

export class NativeContacts extends Contacts {
  async find(): Promise<DeviceContact[]> {
    const { contacts: permission } = await ContactsPlugin.requestPermissions();
    if (permission === 'denied') throw { code: CONTACTS_REFUSED };
    const { contacts } = await ContactsPlugin.getContacts({
      projection: { name: true, phones: true, emails: true },
    });
    return contacts.map(({ contactId, name, phones, emails }) => ({
      id: contactId,
      displayName: name?.display,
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
}
