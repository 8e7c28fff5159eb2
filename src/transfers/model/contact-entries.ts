import { plainContactName } from '@bank/forms/controls/phone-contacts/contact-numbers';
import { PhoneContactModel } from '@bank/forms/controls/phone-contacts/phone-contact-model';

/** One number of one contact. */
export interface ContactEntry {
  contact: PhoneContactModel;
  /** "+7" and ten digits. */
  phone: string;
}

/** An entry for each Russian number of a named contact, sorted by name. */
export function filterContactsPhoneNumbers(contacts: readonly PhoneContactModel[]): ContactEntry[] {
  return contacts
    .filter(({ DisplayName }) => DisplayName)
    .flatMap((contact) => {
      const numbers = (contact.PhoneNumbers ?? [])
        .map(({ value }) => value.replace(/[^\d+]/g, '').replace(/^8/, '+7'))
        .filter((number) => /^\+7\d{10}$/.test(number));
      return [...new Set(numbers)].map((phone) => ({ contact, phone }));
    })
    .sort((one, other) =>
      (one.contact.DisplayName ?? '').localeCompare(other.contact.DisplayName ?? '', 'ru'),
    );
}

export function filterContacts(entries: readonly ContactEntry[], query: string): ContactEntry[] {
  // A phone's keyboard puts a blank behind each word that it completes.
  const sought = plainContactName(query).trim();
  return entries.filter(({ contact, phone }) =>
    [contact.DisplayName, contact.Initials, ...Object.values(contact.Name ?? {}), phone].some(
      (text) => plainContactName(String(text ?? '')).includes(sought),
    ),
  );
}
