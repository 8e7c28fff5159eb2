/** Another bank's pending request for the client's money. */
export interface MeToMeInvoiceRecord {
  Pid: { Id: string };
  Properties: {
    CreateDate?: string;
    ExpirationDate?: string;
    /** Of the bank that asks. */
    BIC?: string;
    /** The account proposed for the debit. */
    AccountNumber?: string;
    Amount?: number;
    Currency?: string;
    /** Added from the list of members. */
    BankTitle?: string;
  };
}

/** Names the account that other banks' requests debit. */
export interface MeToMeAliasDto {
  Phone: string;
  AccountId: string | undefined;
}
