import { parseByPattern } from '@bank/core/dates/read-date';

/** What a contract was made for. */
export enum StatmentCreditDirection {
  USER_CREDITS = 11,
  AUTO = 12,
  CREDIT_CARDS = 13,
  HYPOTHEC = 14,
}

export interface StatmentContractRecord {
  NO?: string;
  /** DD.MM.YYYY, as the next one. */
  CREATE_DATE?: string | null;
  CLOSE_DATE?: string | null;
  PROG_TITLE?: string;
}

/** A loan of the client, open or repaid. */
export class StatmentContractModel {
  readonly NO: string;
  readonly CREATE_DATE: Date | null;
  /** None while the contract is open. */
  readonly CLOSE_DATE: Date | null;
  readonly PROG_TITLE: string;

  constructor(record: StatmentContractRecord) {
    this.NO = record.NO ?? '';
    this.CREATE_DATE = parseByPattern(record.CREATE_DATE ?? '', 'DD.MM.YYYY');
    this.CLOSE_DATE = parseByPattern(record.CLOSE_DATE ?? '', 'DD.MM.YYYY');
    this.PROG_TITLE = record.PROG_TITLE ?? '';
  }
}
