import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { parseJsonSafe } from '@bank/core/utils/object-utils';
import { isNil } from '@bank/core/utils/values';

type Id = string | number;

export type Figure = string | number | null;

/** The loan that a client has in mind. */
export interface CreditWish {
  program: string | number;
  /** In months. */
  duration?: Figure;
  sum?: Figure;
  /** What goes to repay other loans. */
  refinancingSum?: Figure;
  /** The down payment. */
  initialSum?: Figure;
  objectCost?: Figure;
}

interface RateServiceRecord {
  ID?: Id;
  NAME?: string;
  RATE?: number;
  /** JSON text. */
  STATUS?: string;
}

interface RateOptionRecord {
  POSITION?: number;
  PAYMENT?: number;
  CREDITSUM?: number;
  COMMONRATE?: number;
  SERVICE?: Rows<RateServiceRecord>;
}

interface ServiceProductRecord {
  POSITION?: number;
  ID?: Id;
  NAME?: string;
  SUBSCRIBE?: string;
}

export interface CreditMonthlyPaymentRecord {
  PAYTITLE?: string;
  PAY?: Rows<RateOptionRecord>;
  SERVICETITLE?: string;
  SERVICEPRODUCT?: Rows<ServiceProductRecord>;
}

export interface CreditProductRateRecord {
  TITLE?: string;
  SUBTITLE?: string;
  RATE?: Rows<{ ID?: Id; NAME?: string }>;
  HTMLCONSTRUCTOR?: Rows<{ ID?: Id; INNERHTML_M?: string; INNERHTML_W?: string }>;
}

/** An optional service, such as an insurance, within one choice of rate. */
export interface CreditRateService {
  id?: Id;
  name?: string;
  rate?: number;
  /** Whether the choice includes it. */
  status?: unknown;
}

export interface CreditRateOption {
  order?: number;
  monthlyPayment?: number;
  sum?: number;
  commonRate?: number;
  service?: CreditRateService[];
}

export interface CreditServiceProduct {
  order?: number;
  id?: Id;
  title?: string;
  description?: string;
}

export interface CreditRateInfoItem {
  id?: Id;
  name?: string;
  /** The bank's markup for a phone, and for a wide screen. */
  innerHtmlM?: string;
  innerHtmlW?: string;
}

/** The rates at which a sum can be lent, and the services that lower them. */
export class CreditMonthlyPaymentInfo {
  readonly payTitle?: string;
  readonly payList?: CreditRateOption[];
  readonly serviceTitle?: string;
  readonly serviceInfo?: CreditServiceProduct[];

  constructor(record: CreditMonthlyPaymentRecord) {
    this.payTitle = record.PAYTITLE;
    this.payList = listOf(record.PAY, toRateOption);
    this.serviceTitle = record.SERVICETITLE;
    this.serviceInfo = listOf(record.SERVICEPRODUCT, ({ POSITION, ID, NAME, SUBSCRIBE }) => ({
      order: POSITION,
      id: ID,
      title: NAME,
      description: SUBSCRIBE,
    }));
  }
}

/** The tariffs of one optional service. */
export class CreditProductRateInfo {
  readonly title?: string;
  readonly subtitle?: string;
  readonly rateInfoItems?: CreditRateInfoItem[];

  constructor(record: CreditProductRateRecord) {
    this.title = record.TITLE;
    this.subtitle = record.SUBTITLE;
    this.rateInfoItems = listOf(record.RATE, ({ ID, NAME }) => {
      const markup = rowsOf(record.HTMLCONSTRUCTOR).find((one) => one.ID === ID);
      return {
        id: ID,
        name: NAME,
        innerHtmlM: markup?.INNERHTML_M,
        innerHtmlW: markup?.INNERHTML_W,
      };
    });
  }
}

function toRateOption(record: RateOptionRecord): CreditRateOption {
  return {
    order: record.POSITION,
    monthlyPayment: record.PAYMENT,
    sum: record.CREDITSUM,
    commonRate: record.COMMONRATE,
    service: listOf(record.SERVICE, ({ ID, NAME, RATE, STATUS }) => ({
      id: ID,
      name: NAME,
      rate: RATE,
      status: isNil(STATUS) ? undefined : parseJsonSafe(String(STATUS)),
    })),
  };
}

/** A list that the reply lacks stays absent. */
function listOf<Row extends object, Item>(
  rows: Rows<Row>,
  build: (row: Row) => Item,
): Item[] | undefined {
  return rows ? rowsOf(rows).map(build) : undefined;
}
