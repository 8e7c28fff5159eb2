/*
 * Turns the device's contact records into entries with a trimmed name and initials, and lists the
 * codes a failed read may carry.
 */
import { ContactField, ContactName, DeviceContact } from '@bank/device/contacts';

/** What the phone's address book fails with. */
export enum ContactErrorCode {
  UNKNOWN_ERROR = 0,
  INVALID_ARGUMENT_ERROR = 1,
  TIMEOUT_ERROR = 2,
  PENDING_OPERATION_ERROR = 3,
  IO_ERROR = 4,
  NOT_SUPPORTED_ERROR = 5,
  SYNTAX_ERR = 8,
  PERMISSION_DENIED_ERROR = 20,
}

/** An entry of the address book, with the fields that the phone is asked for. */
export class PhoneContactModel {
  Id?: string;
  DisplayName?: string;
  Name?: ContactName | null;
  PhoneNumbers?: ContactField[] | null;
  Emails?: ContactField[] | null;
  Initials?: string;

  constructor(contact?: DeviceContact) {
    if (!contact) return;
    this.Id = contact.id;
    // `||` rather than `??`, so that a blank display name also gives way to the formatted one.
    this.DisplayName = contact.displayName?.trim() || contact.name?.formatted?.trim();
    this.Name = contact.name;
    this.PhoneNumbers = contact.phoneNumbers;
    this.Emails = contact.emails;
    // At most two words count: "Анна Мария Петрова" gives "АМ". An empty name gives empty
    // initials, by the default for `first`.
    const words = (this.DisplayName ?? '').split(/\s+/, 2);
    this.Initials = words.map(([first = '']) => first).join('');
  }

  static prepareData(contacts?: readonly DeviceContact[] | null): PhoneContactModel[] {
    return (contacts ?? []).map((contact) => new PhoneContactModel(contact));
  }
}
