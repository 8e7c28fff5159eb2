import { CardRecord } from '@bank/cards/model/card-records';
import { BankAmount } from '@bank/core/money/bank-amount';
import { Rows } from '@bank/core/requests/reply-rows';
import { CreditDocumentRecord } from './credit-document-model';

export interface CreditHostProperties {
  AvailableBalance?: string | number;
  LinkedCards?: Rows<{ Pid?: { PAN: string } }>;
}

/** A contract of a loan or a credit card. */
export interface CreditRecord {
  ID?: string;
  /** The contract's number. */
  NO?: string;
  /** "credit" or "card", in any case. */
  TYPE?: string;
  PROGRAMTITLE?: string;
  DIRECTIONID?: string | number;
  STATUS?: string;
  /** The loan account. */
  ACCOUNTNO?: string;
  /** The client's account from which it is repaid. */
  CUSTACCOUNT?: string;
  CREATEDATE?: string;
  CLOSEDATE?: string;
  TERMDAY?: number;
  RATE?: number;
  /** Of a credit card: the rate of the grace period. */
  RATECHANGE?: number;
  /** Everything that is owed. */
  SUMMARY?: BankAmount;
  /** The principal that is owed. */
  CURDEBT?: BankAmount;
  DELAYEDDEBT?: BankAmount;
  NOTUSECREDITLINE?: BankAmount;
  CREDITLIMIT?: BankAmount;
  TOTALSUM?: BankAmount;
  PAYDATE?: string;
  PAYSUM?: BankAmount;
  IMAGE?: { URL?: string; BASE64?: string };
  CARDS?: Rows<CardRecord>;
  __HostData__?: { Properties?: CreditHostProperties };
}

export type GracePeriodNumber = 1 | 2 | 3 | 4;

export interface CreditDetailRecord
  extends
    CreditRecord,
    Partial<Record<`GP${GracePeriodNumber}${'START' | 'END' | 'FIX'}DATE`, string>>,
    Partial<Record<`GP${GracePeriodNumber}AMOUNT`, BankAmount>> {
  ERRORCODE?: number;
  ERRORMESSAGE?: string;
  PAYMENTTYPE?: string;
  ACCOUNTSHORT?: string;
  CREDITPROGRAM?: string;
  DESCR?: string;
  CURPRC?: BankAmount;
  DELAYEDPRC?: BankAmount;
  PENALTYDELDEBT?: BankAmount;
  DOCUMENTS?: Rows<CreditDocumentRecord>;
  /** `TYPE` goes back to the bank with an early repayment. */
  EARLYPAY?: { TYPE?: string };
  CASHFEE?: BankAmount;
  SERVICEFEE?: BankAmount;
  PENALTYDEL?: BankAmount;
  GRACEPERIOD?: number | string;
  FEESUMMARY?: Partial<BankAmount>;
}

/** The address of a contract's picture, which may also come within the reply. */
export function creditImage({ IMAGE }: CreditRecord): string | undefined {
  return IMAGE?.URL || (IMAGE?.BASE64 ? `data:image/png;base64,${IMAGE.BASE64}` : undefined);
}
