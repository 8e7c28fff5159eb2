/** Amounts are whole kopecks (or cents) everywhere in the books. */
export type Kopecks = number;
export type Currency = '810' | '840';

export interface Client {
  /** Names the client in the books. */
  login: string;
  /** What the client types to sign in, beside the phone number; may be changed. */
  alias: string;
  /** Empty for whoever has no access to the application yet. */
  password: string;
  /** Given by the bank, and good for nothing but choosing another one. */
  isPasswordTemporary?: boolean;
  /** The bank's identifier of the client, part of every request. */
  customerId: string;
  surname: string;
  name: string;
  patronymic: string;
  /** As it stands on cards and in foreign requisites. */
  latinName: string;
  sex: 'M' | 'F';
  birthday: string;
  /** Ten digits, without the country code. */
  phone: string;
  email: string;
  emailConfirmed: boolean;
  passport: string;
  inn: string;
  address: string;
  codeWord?: string;
  /** Signing in on a device that the bank doesn't know takes a one-time code. */
  codeOnNewDevice: boolean;
  advertising: boolean;
  /** Passed the test on safe behaviour. */
  passedTest?: boolean;
  /** Base64 and its media type. */
  avatar?: { data: string; type: string };
}

export interface Account {
  number: string;
  client: string;
  kind: 'current' | 'credit-card' | 'deposit' | 'loan';
  currency: Currency;
  title: string;
  opened: Date;
  closed?: Date;
  /** The account into which the bank pays by default. */
  primary?: boolean;
  /** How far below zero a credit card's account may go. */
  limit?: Kopecks;
}

export interface Card {
  pan: string;
  hash: string;
  client: string;
  account: string;
  title: string;
  /** Name on the card, in Latin letters. */
  holder: string;
  pin: string;
  type: 'debit' | 'credit' | 'school';
  form: 'plastic' | 'virtual';
  brand: 'MIR';
  /** State in the processing centre: a key of `cardStates`. */
  state: string;
  opened: Date;
  expires: Date;
  picture: string;
  /** Contract of a credit card: a loan's identifier. */
  loan?: string;
  /** The code of the reason. A closed card is in no list, and stays for the operations that name it. */
  closed?: string;
}

/** States of a card in the processing centre. */
export const cardStates: Record<string, string> = {
  '0': 'inactive',
  '1': 'open',
  '2': 'lost',
  '3': 'stolen',
  '4': 'restricted',
  C: 'ordered',
};

export interface Deposit {
  account: string;
  client: string;
  contractId: string;
  contractNo: string;
  /** Code of the product, a key of the bank's list of deposits. */
  product: string;
  title: string;
  percent: number;
  opened: Date;
  closes: Date;
  /** Money that was new to the bank, with a rate of its own. */
  newMoney?: { sum: Kopecks; percent: number };
  canRefill: boolean;
  canWithdraw: boolean;
}

/** One line of a repayment schedule. */
export interface Instalment {
  date: Date;
  principal: Kopecks;
  interest: Kopecks;
  /** Owed after this payment. */
  left: Kopecks;
}

export interface Loan {
  id: string;
  no: string;
  client: string;
  kind: 'credit' | 'card';
  title: string;
  /** 11 consumer, 12 car, 13 card, 14 mortgage. */
  direction: '11' | '12' | '13' | '14';
  /** Where the debt stands, as a negative balance. */
  account: string;
  repaidFrom: string;
  sum: Kopecks;
  rate: number;
  opened: Date;
  closes: Date;
  schedule: Instalment[];
}

export type OperationKind =
  'purchase' | 'payment' | 'transfer' | 'salary' | 'cash' | 'interest' | 'loan' | 'fee';

/** How a client ordered an operation in the application: what "repeat" opens again. */
export type Way =
  /** Between the client's own accounts. */
  | 'own'
  /** To another client of this bank, by the account's number. */
  | 'account'
  | 'card'
  /** By phone number, through the Faster Payments System or inside the bank. */
  | 'phone'
  /** Through the partner's hub. */
  | 'hub'
  | 'abroad'
  /** To a vendor of the catalogue. */
  | 'vendor'
  /** A payment order by bank details. */
  | 'details'
  /** To a shop by its Faster Payments code. */
  | 'qr';

/** The far side of an operation: who got the money, or who sent it. */
export interface Party {
  name: string;
  /** Ten digits, without the country code. */
  phone?: string;
  account?: string;
  /** A card's whole number. */
  card?: string;
  inn?: string;
  /** Name of the party's bank. */
  bank?: string;
  /** That bank among the members of the Faster Payments System. */
  bankId?: string;
  bic?: string;
}

/** What the vendor-payments service knows of a payment. */
export interface VendorPayment {
  /** The vendor in the catalogue, as `Direct||smart_city`. */
  id: string;
  /** `ANYWAY_ID` on the wire. */
  paymentId: string;
  /** What the client filled in, by the names of the vendor's fields. */
  attributes: Record<string, string>;
}

/**
 * One line of an account: the one record from which statements, details, receipts and "repeat"
 * are answered.
 */
export interface Operation {
  /** The line's own number; `BACKID` on the wire. */
  id: string;
  account: string;
  at: Date;
  /** What the line does to the balance, fee included: money in is positive, money out negative. */
  amount: Kopecks;
  /** How much of a debit is the bank's fee. `sumOf` gives the rest. */
  fee?: Kopecks;
  /** How much of a loan's repayment was interest; both of its lines say so. */
  interest?: Kopecks;
  kind: OperationKind;
  title: string;
  category: string;
  /** `hash` of the client's card that was used. */
  card?: string;
  party?: Party;
  /** The other line of a movement inside the bank. */
  twin?: string;
  /** Reserved, and not yet taken by the shop or the other bank. */
  held?: boolean;

  /** Absent where nothing was ordered in the application: a purchase, a salary, interest. */
  way?: Way;
  /**
   * What the order returns and the platform knows it by; `FRONTID` on the wire. The books give
   * one to every operation with a `way`, the same to both lines of a transfer.
   */
  orderId?: string;
  /** The client's words to the recipient, or the purpose of a payment. */
  message?: string;
  /** The operation's identifier outside the bank. */
  externalId?: string;
  vendor?: VendorPayment;
  /** Whatever else the details tell, under its names on the wire: `FIELD_16`, `IS_BUDGET_PAYMENT`. */
  document?: Record<string, unknown>;
}

/** A payment document that a client has drawn up: it moves nothing until it is signed. */
export interface Paper {
  id: string;
  client: string;
  /** Path word under which it was created, as `selffree`. */
  type: string;
  fields: Record<string, unknown>;
  drawnUp: Date;
}
