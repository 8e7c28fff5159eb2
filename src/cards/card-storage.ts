import { ProductStatus } from '@bank/core/products/product-enums';
import { ProductStorage } from '@bank/products/product-storage';
import { CardInfoModel } from './model/card-info-model';
import { CardModel } from './model/card-model';

export class CardStorage extends ProductStorage<CardModel> {
  /** All cards, hidden ones included; `Storage` leaves those out unless `ShowAllCards` is set. */
  FilteredStorageRaw: CardModel[] = [];
  ShowAllCards = false;

  initCards(cards?: CardModel[], source?: object): void {
    if (!cards) return;
    this.hold(cards, source);
    this.filterCards();
  }

  filterCards(): void {
    this.FilteredStorageRaw = this.StorageRaw;
    this.publish(this.ShowAllCards);
  }

  checkHiddenCards(): boolean {
    return this.hasHidden;
  }

  /** Shows a change at once, before the list has been read anew. A card that can't be used any more is hidden. */
  updateStatusCard(id: string, status: string): void {
    const card = this.find(id);
    if (!card) return;
    card.Status = status;
    card.ProductStatus = ProductStatus[status as keyof typeof ProductStatus];
    card.setStatuses();
    card.Visible = card.Open || card.Ordered;
  }

  initCardInfo(info: CardInfoModel): void {
    this.find(info.PAN)?.AddCardInfoModel(info);
  }

  find(id: string | undefined): CardModel | undefined {
    return this.StorageRaw.find((card) => card.Id === id);
  }
}
