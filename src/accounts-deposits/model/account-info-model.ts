/** Details that the platform may keep of an account. The bank's list of accounts carries none of them. */
export interface AccountDetails {
  LastCardAccess?: string;
  Bonus?: number;
  Overdraft?: number;
  TmpOverdraft?: number;
  TmpOverdraftExpiration?: string;
  TmpOverdraftPeriodType?: string;
  DebitHold?: number;
  CreditHold?: number;
  CustomerName?: string;
}

export class AccountInfoModel {
  readonly Number?: string;
  readonly LedgerBalance: number | null = null;

  constructor(record?: { ACCOUNTNO: string }) {
    this.Number = record?.ACCOUNTNO;
  }
}
