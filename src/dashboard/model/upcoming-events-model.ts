import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { groupConsecutive, nullSafeCompare } from '@bank/core/utils/lists';
import { UpcomingEventGroup, UpcomingEventItem, UpcomingEventType } from './upcoming-events';

interface EventRow {
  CLOSEDATE?: string;
  PAYDATE?: string;
  OPDATE?: string;
  NAME?: string;
  PAN?: string;
  CARD?: Rows<{ PAN?: string }>;
  CONTRACTNO?: string;
  ACCOUNTNO?: string;
  DESTINATION?: string;
  VENDOR?: string;
  PAYSUM?: { VALUE?: number; CURRENCY?: string };
}

const payment = ({ PAYDATE, NAME, PAYSUM }: EventRow): UpcomingEventItem => ({
  EventDate: PAYDATE,
  Description: NAME,
  Amount: PAYSUM?.VALUE,
  Currency: PAYSUM?.CURRENCY,
});

/** By the reply's lists, in the order that the events of one day have. */
const readers = {
  CARDEXPIRE: (row) => ({
    Type: UpcomingEventType.CardExpire,
    Title: 'Завершение срока действия карты',
    EventDate: row.CLOSEDATE,
    Pan: row.PAN?.slice(-4),
  }),
  CREDITCARDPAYMENT: (row) => ({
    ...payment(row),
    Type: UpcomingEventType.CreditCardPayment,
    Title: 'Плановый платеж по кредитной карте',
    Pan: rowsOf(row.CARD).at(0)?.PAN,
    AccountNo: row.CONTRACTNO && `кредита ${row.CONTRACTNO}`,
  }),
  CREDITPAYMENT: (row) => ({
    ...payment(row),
    Type: UpcomingEventType.CreditPayment,
    Title: 'Плановый платеж по кредиту',
    AccountNo: row.CONTRACTNO,
  }),
  DEPOSIT: (row) => ({
    Type: UpcomingEventType.Deposit,
    Title: 'Начисление процентов по вкладу',
    EventDate: row.OPDATE,
    Description: row.NAME,
    AccountNo: row.ACCOUNTNO,
  }),
  REGULARPAYMENT: (row) => ({
    ...payment(row),
    Type: UpcomingEventType.RegularPayment,
    Title: 'Регулярный платеж',
    Description: row.DESTINATION,
    Vendor: row.VENDOR,
  }),
  PASSPORTEXPIRE: (row) => ({
    Type: UpcomingEventType.PassportExpire,
    Title: 'Окончание срока действия паспорта',
    EventDate: row.OPDATE,
    Description: row.NAME,
  }),
  DEPOSITCLOSE: (row) => ({
    Type: UpcomingEventType.DepositClose,
    Title: 'Закрытие вклада',
    EventDate: row.CLOSEDATE,
    Description: row.NAME,
    AccountNo: row.ACCOUNTNO,
  }),
  CREDITCLOSE: (row) => ({
    ...payment(row),
    Type: UpcomingEventType.CreditClose,
    Title: 'Закрытие кредита',
    AccountNo: row.CONTRACTNO,
  }),
} satisfies Record<string, (row: EventRow) => UpcomingEventItem>;

type ListName = keyof typeof readers;

export type UpcomingEventsRecord = Partial<Record<ListName, Rows<EventRow>>> & {
  ERRORCODE?: number;
};

export class UpcomingEventsModel {
  readonly List: UpcomingEventItem[];
  /** The earliest day first; one without a readable date last. */
  readonly Group: UpcomingEventGroup[];
  readonly ErrorCode?: number;

  constructor(record: UpcomingEventsRecord) {
    this.List = (Object.keys(readers) as ListName[]).flatMap((name) =>
      rowsOf(record[name]).map((row): UpcomingEventItem => readers[name](row)),
    );
    const timeOf = ({ EventDay }: UpcomingEventGroup) => EventDay?.getTime() ?? null;
    this.Group = groupConsecutive(this.List, ({ EventDate }) => EventDate)
      .map(({ Key, Values }) => new UpcomingEventGroup(Key, Values))
      .sort((first, second) => nullSafeCompare(timeOf(first), timeOf(second)));
    this.ErrorCode = record.ERRORCODE || undefined;
  }
}
