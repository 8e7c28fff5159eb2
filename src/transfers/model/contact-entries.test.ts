import { PhoneContactModel } from '@bank/forms/controls/phone-contacts/phone-contact-model';
import { filterContacts, filterContactsPhoneNumbers } from './contact-entries';

it('finds a contact also by a name behind which the keyboard has put a blank', () => {
  const phoneNumbers = [{ value: '8 913 555-70-81' }];
  const anna = new PhoneContactModel({ id: '1', displayName: 'Анна', phoneNumbers });
  const entries = filterContactsPhoneNumbers([anna]);
  expect(filterContacts(entries, 'анна ')).toEqual([{ contact: anna, phone: '+79135557081' }]);
  expect(filterContacts(entries, 'анна б')).toEqual([]);
});

it.each([
  ['Артём', 'артем'],
  ['Артем', 'Артём'],
])('finds the contact %s by "%s"', (displayName, query) => {
  const phoneNumbers = [{ value: '8 913 555-70-81' }];
  const contact = new PhoneContactModel({ id: '1', displayName, phoneNumbers });
  expect(filterContacts(filterContactsPhoneNumbers([contact]), query)).toHaveLength(1);
});

it("lists each of a contact's Russian numbers once, however it was saved", () => {
  const foreign = ['+996 555 214 365', '(+961) 3 123 456', '917 555 12 34'];
  const saved = ['79135557081', '+7 913 555-70-81', ...foreign, '8 (916) 204-18-37'];
  const phoneNumbers = saved.map((value) => ({ value }));
  const contact = new PhoneContactModel({ id: '1', displayName: 'Мама', phoneNumbers });
  const phones = filterContactsPhoneNumbers([contact]).map(({ phone }) => phone);
  expect(phones).toEqual(['+79135557081', '+79162041837']);
});
