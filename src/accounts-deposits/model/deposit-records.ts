import { BankAmount } from '@bank/core/money/bank-amount';
import { TransactionTypeRecord } from '@bank/core/products/transaction-type-model';
import { Rows } from '@bank/core/requests/reply-rows';

/** The rate from one day of the term to another; the last step has no end. */
export interface RateStep {
  FROM: number;
  TO?: number;
  VALUE: number;
  DESCRIPTION?: string;
}

/** Money that is new to the bank earns a rate of its own. */
export interface NewMoneyTerms {
  NEWMONEY?: number;
  OLDMONEY?: number;
  /** The rate on old money. */
  BASEPERSENT?: number;
  NEWMONEYPERSENT?: number;
}

/** What the list of deposits and a deposit's details both tell. */
export interface DepositTermsRecord {
  ACCOUNTFULL: string;
  /** The number by which balances, operations and closing know the deposit. */
  ACCOUNTNO: string;
  STATUS?: string;
  CONTRACTNO?: string;
  /** The product's name. */
  CONTRACTTYPE?: string;
  CREATEDATE?: string;
  CLOSEDATE?: string;
  /** In days. */
  DURATION?: number;
  PERCENT?: number;
  /** Interest accrued since the opening. */
  PERCENTSUM?: BankAmount;
  REPLENISHSUM?: BankAmount;
  PERCENTHISTORY?: Rows<RateStep>;
  TRANSACTONTYPE?: TransactionTypeRecord;
  NEWMONEYS?: NewMoneyTerms;
}

export interface DepositRecord extends DepositTermsRecord {
  TITLE?: string;
  DEPOSITCURRENCY?: number | string;
  CONTRACTID: string;
  /** The product's code. */
  DEPOSITTYPE?: string;
  REPLENISHENDDATE?: string;
  URL_CONTRACT?: string;
}

export interface DepositDetailRecord extends DepositTermsRecord {
  TYPE?: string;
  IMAGE?: string;
  IMAGE_S?: string;
}

export interface DepositOperationRecord {
  REMARK?: string;
  VALUEDATE?: string;
  VALUE?: Partial<BankAmount>;
  REMAIN?: { VALUE?: number };
}

/** All of the client's money at the bank, and how much of it counts as old. */
export interface DepositAllMoney {
  ALLMONEY?: number;
  OLDMONEY?: number;
  DESCRIPTION?: string;
}

/** The bank's forecast: by rate step, or on old and on new money, and in total. */
export interface DepositIncome {
  PRCRANGE?: { SUM: number }[];
  PRCSUM?: number;
}

export interface DepositFile {
  BASE64: string;
  FILENAME: string;
}

/** The answer to an opening; it counts only when `Result` is "Approved". */
export interface DepositCreated {
  Result?: string;
  Value?: { FIO?: string; NAME?: string; ACCOUNTNO?: string; REMAIN?: number };
  /** The product's, put here by the form: the reply names none. */
  Currency?: number;
}
