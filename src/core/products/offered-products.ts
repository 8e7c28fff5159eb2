import { Observable } from 'rxjs';
import { ProductModel } from './product-model';

/** What an operation may choose from, as far as it has come. */
export interface OfferedProducts {
  readonly AllProducts: ProductModel[];
  /** Absent once every list is there. */
  readonly missing?: MissingProducts;
}

export interface MissingProducts<Products = OfferedProducts> {
  /** What a client misses in the choice, such as "вклады"; empty for what is never offered there. */
  readonly names: string;
  /** Asks for it again. */
  readonly retry$: Observable<Products>;
  /** It is still on its way: `retry$` waits for it, and nobody has to be told. */
  readonly isComing?: boolean;
}
