export interface NonAcceptRecord {
  /** The client's account with the vendor. */
  PERSONAL_ACCOUNT: string;
  RECIPIENT_CODE: number | string;
  RECIPIENT_NAME?: string;
  ADDRESS?: string;
  /** The account that is debited. */
  ACCOUNT_NO?: string;
  /** The most that one debit may take; empty without a limit. */
  MAX_VALUE?: number | string | null;
}

// The model has every field of the bank's entry.
// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unsafe-declaration-merging
export interface NonAcceptModel extends NonAcceptRecord {}

/** A standing authorisation: the bank pays a vendor's demands without asking the client. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class NonAcceptModel {
  constructor(record: NonAcceptRecord) {
    Object.assign(this, record);
  }

  /** How addresses name it. */
  get Id(): string {
    return `${this.PERSONAL_ACCOUNT}${this.RECIPIENT_CODE}`;
  }

  /** By both parts: two authorisations may read the same when these are joined. */
  is(personalAccount: string, recipientCode: number | string): boolean {
    return (
      String(this.PERSONAL_ACCOUNT) === String(personalAccount) &&
      String(this.RECIPIENT_CODE) === String(recipientCode)
    );
  }
}
