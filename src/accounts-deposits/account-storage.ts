import { ProductStorage } from '@bank/products/product-storage';
import { AccountInfoModel } from './model/account-info-model';
import { AccountModel, CodeTitles } from './model/account-model';
import { AccountRequisitesModel } from './model/account-requisites-model';

export class AccountStorage extends ProductStorage<AccountModel> {
  /** `Storage` carries hidden accounts, too. */
  ShowAllAccounts = false;

  initAccount(accounts?: AccountModel[]): void {
    if (!accounts) return;
    this.hold(accounts);
    this.filterAccounts();
  }

  filterAccounts(): void {
    this.publish(this.ShowAllAccounts);
  }

  checkHiddenAccounts(): boolean {
    return this.hasHidden;
  }

  initAccountInfo(
    info: AccountInfoModel,
    requisites: AccountRequisitesModel,
    typeDictionary: CodeTitles,
    statusDictionary: CodeTitles,
  ): void {
    const account = this.StorageRaw.find(({ Number }) => Number === info.Number);
    if (!account) return;
    account.AccountInfo = info;
    account.Requisites = requisites;
    account.Full = true;
    account.typeDictionary = typeDictionary;
    account.statusDictionary = statusDictionary;
  }
}
