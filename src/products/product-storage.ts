import { ProductModel } from '@bank/core/products/product-model';
import { ObservableStorage } from '@bank/operations/documents/observable-storage';
import { ProductAvailableActionsService } from './product-available-actions.service';

/** The models of one of the session's lists. The bank's stored reply stays their only source. */
export abstract class ProductStorage<Model extends ProductModel> extends ObservableStorage<
  Model[]
> {
  private _source?: object;

  constructor(private readonly _actions: ProductAvailableActionsService) {
    super([]);
  }

  /** Whether the models were built from this very reply, and not from one that has been removed since. */
  isBuiltFrom(reply: object): boolean {
    return this.Initialized && this._source === reply;
  }

  /** Keeps the products, each with the actions that it offers; publishing is left to the subclass. */
  protected hold(products: Model[], source?: object): void {
    for (const product of products) {
      product.AvailableActions = this._actions.getAvailableActions(product);
    }
    this._source = source;
    this.StorageRaw = products;
    this.Initialized = true;
  }

  protected publish(showHidden: boolean): void {
    this.storage.next(this.StorageRaw.filter((product) => showHidden || product.Visible));
  }

  protected get hasHidden(): boolean {
    return this.StorageRaw.some((product) => !product.Visible);
  }
}
