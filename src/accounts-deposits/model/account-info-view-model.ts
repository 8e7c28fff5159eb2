/*
 * Extends the account's view model with the ledger balance and the optional details shown on the
 * account's own pages. Everything is copied from the `AccountModel` in the constructor, so
 * `AccountInfo` has to be on the model before this object is built.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { AccountDetails } from './account-info-model';
import { AccountModel } from './account-model';
import { AccountRequisitesListModel } from './account-requisites-list-model';
import { AccountViewModel } from './account-view-model';

/** An account as its own pages show it. */
export class AccountInfoViewModel extends AccountViewModel {
  @tracked accessor LedgerBalance: number | null | undefined;
  readonly LastCardAccess?: string;
  readonly Bonus?: number;
  readonly Overdraft?: number;
  readonly TmpOverdraft?: number;
  readonly TmpOverdraftExpiration?: string;
  readonly TmpOverdraftPeriodType?: string;
  readonly DebitHold?: number;
  readonly CreditHold?: number;
  readonly CustomerName?: string;

  constructor(model: AccountModel) {
    super(model);
    this.LedgerBalance = model.LedgerBalance;
    // `AccountInfoModel` declares none of these fields, hence the cast. Without `AccountInfo` each
    // detail is simply undefined.
    const details = (model.AccountInfo ?? {}) as AccountDetails;
    this.LastCardAccess = details.LastCardAccess;
    this.Bonus = details.Bonus;
    this.Overdraft = details.Overdraft;
    this.TmpOverdraft = details.TmpOverdraft;
    this.TmpOverdraftExpiration = details.TmpOverdraftExpiration;
    this.TmpOverdraftPeriodType = details.TmpOverdraftPeriodType;
    this.DebitHold = details.DebitHold;
    this.CreditHold = details.CreditHold;
    this.CustomerName = details.CustomerName;
  }

  /**
   * Builds the rows from the account passed in, not from this object.
   */
  override getRequisites(account: AccountViewModel): AccountRequisitesListModel {
    return new AccountRequisitesListModel(account);
  }
}
