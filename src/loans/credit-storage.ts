import { ProductStorage } from '@bank/products/product-storage';
import { CreditModel } from './model/credit-model';

export class CreditStorage extends ProductStorage<CreditModel> {
  /** Filtering by type gives the hidden loans in place of the visible ones. */
  ShowAllCredits = false;
  /** Filtering by type is switched off. */
  ShowAllCreditsCard = false;

  initCredits(credits: CreditModel[], source?: object): void {
    this.hold(credits, source);
    this.filterCredits();
  }

  filterCredits(type?: string): void {
    const credits = this.StorageRaw;
    this.storage.next(
      type && !this.ShowAllCreditsCard
        ? credits.filter((credit) => credit.Type === type && credit.Visible !== this.ShowAllCredits)
        : credits,
    );
  }

  checkHiddenCredits(): boolean {
    return this.hasHidden;
  }
}
