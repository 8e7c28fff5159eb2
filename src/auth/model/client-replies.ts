import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** The client's base data as the bank gives them. */
export interface ClientBaseRecord {
  ERRORCODE?: number;
  CODEWORD?: number;
  DOCUMENT?: { NUM?: string };
  ADDRESSREG?: string;
  ADDRESSLIVE?: string;
  INN?: string;
  PHONENO?: string;
  SURNAME?: string;
  NAME?: string;
  MIDDLENAME?: string;
  BIRTHDAY?: string;
  EXPPASSPORT?: number;
  EXPPASSPORTSTATUS?: number;
  EMAIL?: string;
  BENEFIT?: string;
  ISVLPRCLIENT?: number;
  ACCOUNTSFORSMS?: string[];
  ISDKBOCONNECTED?: boolean;
  ISPHONEEXISTS?: boolean;
  ADVERTAGREE?: number;
  CHECKTESTCW?: number;
  EXISTCODEWORK?: number;
}

export type ClientBaseInfoReply = ReturnType<typeof readClientBaseInfo>;

export function readClientBaseInfo(value: ClientBaseRecord = {}) {
  return {
    errorcode: value.ERRORCODE,
    codeword: value.CODEWORD,
    documentnum: value.DOCUMENT?.NUM ?? '',
    /** Where the client is registered. */
    addressreg: value.ADDRESSREG,
    addresslive: value.ADDRESSLIVE,
    inn: value.INN,
    phoneno: value.PHONENO,
    surname: value.SURNAME,
    name: value.NAME,
    middlename: value.MIDDLENAME,
    birthday: value.BIRTHDAY,
    /** 1: the passport has expired. */
    exppassport: value.EXPPASSPORT,
    /** 0: no new one has been handed in. */
    exppassportstatus: value.EXPPASSPORTSTATUS,
    email: value.EMAIL,
    /** "true" for a client who pays vendors at reduced fees. */
    benefit: value.BENEFIT,
    loyalty: value.ISVLPRCLIENT,
    /** Whether messages about this account can be switched on. */
    canAddNotification: (account: string): boolean =>
      !!(value.ACCOUNTSFORSMS?.includes(account) && value.ISDKBOCONNECTED && value.ISPHONEEXISTS),
    advertAgree: value.ADVERTAGREE,
    /** 1: the client has passed the security test. */
    checkTestCW: value.CHECKTESTCW,
    existCodeword: value.EXISTCODEWORK,
    /** The client has joined the banking service agreement. */
    ISDKBOCONNECTED: value.ISDKBOCONNECTED,
  };
}

export type ClientReclameInfoReply = ReturnType<typeof readClientReclameInfo>;

/** The client's e-mail and consents. */
export function readClientReclameInfo(value: {
  ERRORCODE?: number;
  EMAIL?: string;
  EMAILSTATUS?: number;
  ADVERTAGREE?: number;
  OPDAGREE?: number;
}) {
  return {
    errorCode: value.ERRORCODE,
    email: value.EMAIL,
    /** 0 until the address is confirmed. */
    emailStatus: value.EMAILSTATUS,
    advertAgree: value.ADVERTAGREE,
    /** The consent to the processing of personal data. */
    opdAgree: value.OPDAGREE,
  };
}

export type MailConfirmationReply = ReturnType<typeof readMailConfirmation>;

export function readMailConfirmation(value: {
  ERRORCODE?: number;
  RESULTSTATUS?: number | string;
  RESULTTEXT?: string;
}) {
  return {
    errorCode: value.ERRORCODE,
    resultStatus: value.RESULTSTATUS,
    resultText: value.RESULTTEXT,
  };
}

export type ClientVolatileInfoReply = ReturnType<typeof readClientVolatileInfo>;

/** The newest version of the application and the texts that announce it. */
export function readClientVolatileInfo(
  value: { VERSION?: string; TEXTMODAL?: string; TEXTMENU?: string } = {},
) {
  return { version: value.VERSION, userModalText: value.TEXTMODAL, userMenuText: value.TEXTMENU };
}

export type LastTransferListReply = ReturnType<typeof readLastTransfers>;

/** People to whom the client has sent money by phone number. */
export function readLastTransfers(
  value: {
    ERRORCODE?: number;
    OPERATIONS?: Rows<{
      ID: string;
      FIO: string;
      PHONE: string;
      ACCOUNTNUMBER: string;
      BANK: string;
    }>;
  } = {},
) {
  const operations = value.ERRORCODE === 0 ? rowsOf(value.OPERATIONS) : [];
  return {
    operations: operations.map((operation) => ({
      id: operation.ID,
      fio: operation.FIO,
      phone: operation.PHONE,
      accountNumber: operation.ACCOUNTNUMBER,
      bank: operation.BANK,
    })),
  };
}

/** The client's phone number in the Faster Payments System, and the account behind it. */
export interface FpsAliasRecord {
  Pid?: { Id?: string };
  Properties?: {
    /** The account that the alias is bound to. */
    AccountNumber?: string;
    /**
     * Other banks may pull the client's money to the client's own accounts. Present, whatever it
     * says, where transfers to the phone are credited.
     */
    Me2Me?: boolean;
    /** Shops may be paid and subscribed to. */
    C2B?: boolean;
    /** What such a pull debits, where it is not `AccountNumber`. */
    DefaultAccount?: string;
    /** `Pid` is a bank's BIC, or "999999999" for all banks. */
    Permissions?: Rows<{ Pid?: string; Properties?: { Me2Me?: boolean } }>;
  };
}

export interface PushAuthDataRecord {
  success?: string;
  responseText?: string;
  appIdSD?: string;
  tokenSD?: string;
  tbCustomerPan?: string;
}

/** How the application is known to the provider of messages. */
export interface PushAuthDataReply {
  success: boolean;
  responseText?: string;
  appIdSD?: string;
  tokenSD?: string;
}
