import type { AccountModel } from '@bank/accounts-deposits/model/account-model';
import type { BankMember } from '@bank/transfers/model/banks';
import { MeToMeAliasDto, MeToMeInvoiceRecord } from './me-to-me-records';

/** A pending request of another bank, with all that its screen needs. */
export interface MeToMeInvoiceOffer {
  AccountList: AccountModel[];
  /** Absent when the bank is no member of the Faster Payments System. */
  Bank?: BankMember;
  Invoice: MeToMeInvoiceRecord;
  /** The client's phone alias. */
  Phone: string;
  /** The account that the other bank has named. */
  DefaultAccount?: AccountModel;
  /** Requests of other banks are switched on. */
  ShowAccept: boolean;
}

/** What another bank's request is answered with. */
export class MeToMeInvoiceModel {
  /** Chosen in the form. */
  AccountNumber?: AccountModel | null;
  Accept = false;

  constructor(readonly offer: MeToMeInvoiceOffer) {}

  toDto(phone: string): MeToMeAliasDto {
    return { Phone: phone, AccountId: this.AccountNumber?.Id };
  }
}

interface Permission {
  AccountList: AccountModel[];
  /** The bank that is to be allowed. */
  Bank: BankMember;
  DefaultAccount?: AccountModel | null;
  /** No operation has led here, so none is called done. */
  HideSuccess?: boolean;
}

/** The leave for one bank to take money without asking each time. */
export class MeToMeSettingModel {
  /** Chosen in the form. */
  AccountNumber?: AccountModel | null;

  constructor(readonly permission: Permission) {}

  toDto(phone: string): MeToMeAliasDto {
    return { Phone: phone, AccountId: this.AccountNumber?.Id };
  }
}
