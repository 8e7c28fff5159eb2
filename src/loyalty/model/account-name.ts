import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { nameAmong } from '@bank/core/products/name-among';

/** By its number, which stands for the name of an account that is not among the client's. */
export function accountName(accounts: readonly AccountModel[], number?: string): string {
  const title = accounts.find(({ Number }) => Number === number)?.Title;
  const titles = accounts.map(({ Title }) => Title);
  return title ? nameAmong(titles, title, number) : `Счет ${number}`;
}
