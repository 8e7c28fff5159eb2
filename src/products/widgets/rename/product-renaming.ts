import { computed, inject, signal } from '@angular/core';
import { EMPTY, Observable, tap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { CardManagerService } from '@bank/cards/card-manager.service';
import { orderGuard } from '@bank/operations/order-guard';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { ProductAliasFormModel } from '../../model/product-alias-form-model';
import { ProductCache } from '../../product-cache';

/** For so many ms after a save has ended, no other starts. */
const LOCK = 2000;

export interface Renamed {
  Id: string;
  /** "card" or "account". */
  GroupName?: string;
  Title: string;
}

export function renamedText({ GroupName }: Renamed): string {
  return GroupName === 'card' ? 'Имя карты успешно изменено' : 'Имя счета успешно изменено';
}

/** The saving of a new name, for the page and the modal alike. Made in an injection context. */
export class ProductRenaming {
  private readonly _cards = inject(CardService);
  private readonly _cardManager = inject(CardManagerService);
  private readonly _accounts = inject(AccountService);
  private readonly _cache = inject(ProductCache);
  private readonly _packets = inject(ProductNotificationService);
  private readonly _guard = orderGuard();
  private readonly _isLocked = signal(false);

  readonly loading = computed(() => this._guard.isBusy() || this._isLocked());

  /** Just ends when the name is not valid, or another save has the turn. */
  save(product: Renamed, form: ProductAliasFormModel): Observable<unknown> {
    if (this.loading() || !form.Valid) return EMPTY;
    const service = product.GroupName === 'card' ? this._cards : this._accounts;
    return this._guard
      .send(() => service.setProductTitle(product.Id, form.toModel()), {
        movesMoney: false,
        unknownAdvice: 'Проверьте название, прежде чем повторить.',
        stale: () => this._announce(product),
      })
      .pipe(tap({ finalize: () => this._lock() }));
  }

  private _announce({ GroupName }: Renamed): void {
    this._cache.reloadStorage();
    // The notices name accounts and cards, too.
    this._packets.clearStoredData();
    if (GroupName === 'card') this._cardManager.reinitializeCard.next(true);
    else this._accounts.changeAccountEvent.next();
  }

  private _lock(): void {
    this._isLocked.set(true);
    setTimeout(() => this._isLocked.set(false), LOCK);
  }
}
