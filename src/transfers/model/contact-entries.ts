import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { PhoneContactModel } from '@bank/forms/controls/phone-contacts/phone-contact-model';
import { readPhone } from '@bank/ui-kit/masks/read-phone';

/** One number of one contact. */
export interface ContactEntry {
  contact: PhoneContactModel;
  /** "+7" and ten digits. */
  phone: string;
}

/** An entry for each Russian number of a named contact, however it was saved, sorted by name. */
export function filterContactsPhoneNumbers(contacts: readonly PhoneContactModel[]): ContactEntry[] {
  return contacts
    .filter(({ DisplayName }) => DisplayName)
    .flatMap((contact) => {
      const numbers = (contact.PhoneNumbers ?? []).flatMap(({ value }) => readSaved(value) ?? []);
      return [...new Set(numbers)].map((digits) => ({ contact, phone: `+7${digits}` }));
    })
    .sort((one, other) =>
      (one.contact.DisplayName ?? '').localeCompare(other.contact.DisplayName ?? '', 'ru'),
    );
}

export function filterContacts(entries: readonly ContactEntry[], query: string): ContactEntry[] {
  // A phone's keyboard puts a blank behind each word that it completes.
  const sought = normalizeForSearch(query).trim();
  return entries.filter(({ contact, phone }) =>
    [contact.DisplayName, contact.Initials, ...Object.values(contact.Name ?? {}), phone].some(
      (text) => normalizeForSearch(String(text ?? '')).includes(sought),
    ),
  );
}

/** Ten digits without a country may be anybody's: contacts abroad are saved so, too. */
function readSaved(number: string): string | null {
  return number.replace(/\D/g, '').length > 10 ? readPhone(number) : null;
}
