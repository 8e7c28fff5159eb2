import { Observable } from 'rxjs';
import { ProductBalance } from '@bank/core/products/product-balance';

export type ProductKind = 'account' | 'deposit' | 'card' | 'loan';

/**
 * What pickers must know of the client's products, whose models and store stand to their right:
 * `products/` provides it to the cabinet's pages and to the modals over them.
 *
 * A picker asks for the balance of every account (by `Number`) and deposit (by `AccountNo`) that
 * it offers, and again when the client comes back to it after money has moved. It writes the answer
 * into the product's tracked `Balance`, `AvailableBalance` and `LedgerBalance` (a deposit's is
 * `LegerBalance`).
 */
export abstract class ProductOptions {
  /** The client has come back to the application, and her balances have come anew. */
  abstract readonly balancesRenewed$: Observable<unknown>;

  /** By the class of the model; null for what is no product of the client, such as a bank. */
  abstract kindOf(option: object): ProductKind | null;

  /** The name of the account or deposit with this number, as the pickers write it; none of another's. */
  abstract nameOf(accountNumber: string): Observable<string | undefined>;

  /** Asked often, so answered from the session's store. A failed lookup has no amounts. */
  abstract getBalanceInfo(accountNumber: string, currency: string): Observable<ProductBalance>;
}
