/** A bank of the bank's own dictionary. */
export interface BankRecord {
  Name?: string;
  Location?: string;
  Address?: string;
  ZIPCode?: string;
  Phones?: string;
  Bic?: string;
  /** The correspondent account. */
  Account?: string;
  /** Of a suggested bank: all that it has, also those of the treasury. */
  Accounts?: string[];
  /** Of a suggested bank: which account is meant is for the client to say. */
  Type?: boolean;
  /** An office of the treasury. */
  IsTreasury?: boolean;
}

/** An entry of a dictionary of codes: a KBK, a territory, a document's type, a payer's status. */
export interface CodeRecord {
  Code: string;
  Title?: string;
}

export interface OrderReasonRecord extends CodeRecord {
  /** "tax" marks the grounds of tax payments, "customs" those of customs payments. */
  Tags?: string[];
}

/** What the suggestion service tells of an organisation. */
export interface PartyDetails {
  inn?: string;
  kpp?: string;
}

/** What it tells of a bank. */
export interface BankDetails {
  bic?: string;
  name?: { payment?: string };
  correspondent_account?: string | null;
  treasury_accounts?: string[] | null;
  opf?: { type?: string };
}
