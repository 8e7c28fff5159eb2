import { humanDate } from '@bank/core/dates/date-format-utils';
import { parseDateMulti } from '@bank/core/dates/read-date';

export enum UpcomingEventType {
  CreditClose = 'CreditClose',
  DepositClose = 'DepositClose',
  PassportExpire = 'PassportExpire',
  RegularPayment = 'RegularPayment',
  Deposit = 'Deposit',
  CreditPayment = 'CreditPayment',
  CreditCardPayment = 'CreditCardPayment',
  CardExpire = 'CardExpire',
}

export interface UpcomingEventItem {
  /** As the bank writes it. */
  EventDate?: string;
  Type?: UpcomingEventType;
  Title?: string;
  /** A card's number or its last four digits. */
  Pan?: string;
  Amount?: number;
  Currency?: string;
  Description?: string;
  /** An account or a contract. */
  AccountNo?: string;
  Vendor?: string;
}

/** What awaits the client on one day. */
export class UpcomingEventGroup {
  /** Null without a date that can be read. */
  readonly EventDay: Date | null;
  /** "Сегодня, 5 Марта" */
  readonly EventDateString?: string;

  constructor(
    /** The date as it was received. */
    readonly EventDateOrg: string | undefined,
    readonly List: UpcomingEventItem[],
  ) {
    this.EventDay = parseDateMulti(EventDateOrg);
    if (this.EventDay) this.EventDateString = humanDate(this.EventDay);
  }
}
