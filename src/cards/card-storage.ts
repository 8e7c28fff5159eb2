import { BehaviorSubject } from 'rxjs';
import { ProductStatus } from '@bank/core/products/product-enums';
import { ProductStorage } from '@bank/products/product-storage';
import { CardInfoModel } from './model/card-info-model';
import type { CardLimitListModel } from './model/card-limit-models';
import { CardModel } from './model/card-model';

export class CardStorage extends ProductStorage<CardModel> {
  /** All cards, hidden ones included; `Storage` leaves those out unless `ShowAllCards` is set. */
  FilteredStorageRaw: CardModel[] = [];
  ShowAllCards = false;
  InitializedCardLimit = false;
  /** Holds the limits that were put here last. */
  TargetCardLimitSubject?: BehaviorSubject<CardLimitListModel>;
  private _limits: CardLimitListModel[] = [];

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

  initCardLimit(limits: CardLimitListModel): BehaviorSubject<CardLimitListModel> {
    this.dropCardLimit(limits.Id);
    this._limits = [...this._limits, limits];
    this.InitializedCardLimit = true;
    return (this.TargetCardLimitSubject = new BehaviorSubject(limits));
  }

  /** One list for each card whose limits have been read. */
  getCardLimit(): readonly CardLimitListModel[] {
    return this._limits;
  }

  /** Of all cards, unless one is named. */
  dropCardLimit(id?: string): void {
    this._limits = id ? this._limits.filter(({ Id }) => Id !== id) : [];
  }

  find(id: string | undefined): CardModel | undefined {
    return this.StorageRaw.find((card) => card.Id === id);
  }
}
