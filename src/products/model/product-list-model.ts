/*
 * Builds the client's list of products out of the rows that came for four groups. The constructor
 * hands each group to the prepareData of its own model, and AllProducts joins three of the results
 * anew whenever it is read.
 */
import { AccountModel, AccountRecord } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { DepositRecord } from '@bank/accounts-deposits/model/deposit-records';
import { CardModel } from '@bank/cards/model/card-model';
import { CardRecord } from '@bank/cards/model/card-records';
import { MissingProducts, OfferedProducts } from '@bank/core/products/offered-products';
import { Rows } from '@bank/core/requests/reply-rows';
import { CreditModel } from '@bank/loans/model/credit-model';
import { CreditRecord } from '@bank/loans/model/credit-records';

/**
 * A group may be absent, and one that has a single product may come as a lone row instead of an
 * array.
 */
export interface ProductListRecord {
  accounts?: Rows<AccountRecord>;
  cards?: Rows<CardRecord>;
  credits?: Rows<CreditRecord>;
  deposits?: Rows<DepositRecord>;
}

/** The client's products by group. */
export class ProductListModel implements OfferedProducts {
  Accounts: AccountModel[];
  Cards: CardModel[];
  Credits: CreditModel[];
  Deposits: DepositModel[];
  /**
   * The constructor leaves this unset. nameMissing reads it, and takes an unset value to mean that
   * there is nothing to name.
   */
  missing?: MissingProducts<ProductListModel>;

  constructor(record: ProductListRecord = {}) {
    this.Accounts = AccountModel.prepareData(record.accounts);
    this.Cards = CardModel.prepareData(record.cards);
    this.Credits = CreditModel.prepareData(record.credits);
    this.Deposits = DepositModel.prepareData(record.deposits);
  }

  /** What holds the client's own money: loans are never among them. */
  get AllProducts(): (CardModel | AccountModel | DepositModel)[] {
    // Cards come first, then accounts, then deposits. The array is new each time, so sorting it
    // leaves the groups alone, but the models in it are shared.
    return [...this.Cards, ...this.Accounts, ...this.Deposits];
  }
}
