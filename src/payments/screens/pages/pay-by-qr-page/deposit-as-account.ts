import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';

/** A deposit as a source that is named by its account. The deposit itself keeps its own identifier. */
export function depositAsAccount(deposit: DepositModel): AccountModel {
  const account = new AccountModel({
    ACCOUNTNO: deposit.AccountNo,
    CURRENCY: deposit.Currency,
    TITLE: deposit.Title || deposit.ContractType,
  });
  account.TransactonType = deposit.TransactonType;
  return account;
}
