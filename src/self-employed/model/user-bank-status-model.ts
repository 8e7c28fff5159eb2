/*
 * Describes the client's registration as self-employed and wraps the record in a read-only model.
 * The constructor takes the fields over unchanged and derives one value, the full name, which
 * receipts use to name the sender.
 */
import { SelfEmployedBankStatus, SelfEmployedFnsStatus } from './records';

export interface SelfEmployedUserBankStatusRecord {
  customerId?: string;
  inn?: string;
  phone?: string;
  secondName?: string;
  firstName?: string;
  patronymic?: string;
  /**
   * Two separate states, each with its own enumeration; either may be missing.
   */
  statusFns?: SelfEmployedFnsStatus;
  statusBank?: SelfEmployedBankStatus;
  registrationTime?: string;
  unregistrationTime?: string;
  updateTime?: string;
  /** The code of the region (OKTMO). */
  region?: string;
  /** The identifiers of the kinds of activity. */
  activities?: string[];
}

/** The client as the self-employed service knows them. */
export class SelfEmployedUserBankStatusModel {
  readonly customerId?: string;
  readonly inn?: string;
  readonly phone?: string;
  readonly secondName?: string;
  readonly firstName?: string;
  readonly patronymic?: string;
  readonly statusFns?: SelfEmployedFnsStatus;
  readonly statusBank?: SelfEmployedBankStatus;
  readonly registrationTime?: string;
  readonly unregistrationTime?: string;
  readonly updateTime?: string;
  readonly region?: string;
  readonly activities?: string[];
  /** A missing part leaves its blank. */
  readonly fio: string;

  constructor(record: SelfEmployedUserBankStatusRecord) {
    this.customerId = record.customerId;
    this.inn = record.inn;
    this.phone = record.phone;
    this.secondName = record.secondName;
    this.firstName = record.firstName;
    this.patronymic = record.patronymic;
    this.statusFns = record.statusFns;
    this.statusBank = record.statusBank;
    this.registrationTime = record.registrationTime;
    this.unregistrationTime = record.unregistrationTime;
    this.updateTime = record.updateTime;
    this.region = record.region;
    // The same array as in the record, not a copy: a change to one shows in the other.
    this.activities = record.activities;
    // Surname first. With surname "A", no first name and patronymic "C" the result is "A", two
    // blanks, "C". With all three missing it is two blanks, so the text is not empty even then.
    this.fio = [record.secondName, record.firstName, record.patronymic]
      .map((part) => part ?? '')
      .join(' ');
  }
}
