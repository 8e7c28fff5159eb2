import { AccountRequisitesRecord } from '@bank/accounts-deposits/model/account-requisites-model';
import { Rows } from '@bank/core/requests/reply-rows';

export interface CardAccountRecord {
  ACCOUNTNO?: string;
  REQUSITS?: AccountRequisitesRecord;
}

/** Paths on the bank's server: the picture, and the one to show where it can't be loaded. */
export interface CardPictureRecord {
  URL?: string;
  URL_DEFAULT?: string;
}

export interface ReissueReasonRecord {
  NAME?: string;
  REMAKE?: string | number;
}

export interface CardRecord {
  /** Identifies the card everywhere. */
  HASH_PAN: string;
  /** Masked, only ever shown. */
  PAN?: string;
  NAME?: string;
  NAMEONCARD?: string | null;
  /** "debit", "credit" or "school", in any case. */
  TYPE?: string;
  /** "plastic", "virtual" or "external", in any case. */
  CARDTYPE?: string;
  /** The state in the processing centre. */
  PCSTATE?: { STATUS?: string; DESCR?: string };
  ACCOUNT?: Rows<CardAccountRecord>;
  EXPDATE?: string;
  CREATEDATE?: string;
  BRAND?: string;
  PRIMARYACCOUNTNUMBER?: string;
  /** Of a credit card: the identifier of its loan. */
  CONTRACT?: string;
  REASON?: unknown[];
  URL_TARIF?: string;
  IMAGE?: CardPictureRecord;
  IMAGE_S?: CardPictureRecord;
  CASHBACK?: { PROGID?: string | number };
  MBR?: string | number;
  LOYALTY?: unknown;
  SMS_PACKAGE?: number;
  REASON_REISSUE?: Rows<ReissueReasonRecord>;
  REISSUE_OPTION?: string | number;
  REISSUE_TIME?: string;
  REISSUE_BRANCH?: string;
  REISSUE_BRANCHTIME?: string;
  REISSUE_READY?: string;
  REISSUE_REMARK?: string;
}

/** An office of the bank. */
export interface BranchRecord {
  ID?: string | number;
  NAME?: string;
  /** Its hours; may hold markup. */
  SCHEDULE?: string;
}

export interface CardSecretDetails {
  CVV2?: string;
  /** The whole number. */
  PAN?: string;
}
