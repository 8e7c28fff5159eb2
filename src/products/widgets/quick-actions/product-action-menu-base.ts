import { booleanAttribute, Directive, inject, input, linkedSignal } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductActionType } from '@bank/core/products/product-enums';
import { stopEvent } from '@bank/core/utils/events';
import { ClosedCardText } from '../../model/closed-card-text';
import { ProductContextMenuItemModel } from '../../model/product-context-menu-item-model';
import { ProductViewModel } from '../../model/product-view-model';
import { ProductActionHandler } from '../../product-action-handler';

interface Given {
  model?: ProductViewModel | null;
  refill: unknown;
}

/** A row of a product's actions, without a view. */
@Directive()
export abstract class ProductActionMenuBase {
  /** Without one, the former actions stay in their places; they run on no product. */
  readonly model = input<ProductViewModel | null>();
  /** Once set, to whatever, "Пополнить" is the only item until another model comes. */
  readonly needRefillAction = input<unknown>();
  readonly disabled = input(false, { transform: booleanAttribute });

  private readonly _actions = inject(ProductActionHandler);
  private readonly _modals = inject(ModalService);
  /** The product whose actions are on offer; null for the lone "Пополнить". */
  private readonly _offered = linkedSignal<Given, ProductViewModel | null | undefined>({
    source: () => ({ model: this.model(), refill: this.needRefillAction() }),
    computation: ({ model, refill }, before) =>
      refill !== before?.source.refill ? null : (model ?? before?.value),
  });

  get items(): readonly ProductContextMenuItemModel[] {
    const offered = this._offered();
    return offered === null ? refillAlone : (offered?.ProductActions ?? []);
  }

  selectItem(item: ProductContextMenuItemModel, event?: Event): void {
    stopEvent(event);
    if (this.disabled() || !item.Active) return;
    const model = this.model();
    if (model) this._actions.handleProductAction(model.Model, item.Action);
    else if (this._offered() === null) this._modals.showError(ClosedCardText);
  }
}

const refillAlone = [ProductActionType.refill].flatMap(
  (action) => ProductContextMenuItemModel.createModel(action) ?? [],
);
