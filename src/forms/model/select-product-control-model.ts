import { Observable } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { FormControlOptions } from '@bank/core/settings/form-control-options';
import { ControlModel, SelectControlModelBase } from './control-model';
import { ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

/** What a picker needs of a product. */
export interface ProductChoice {
  Id?: string;
}

/** Options that did not come. */
export interface MissingOptions {
  /** Says so under the field; says nothing when empty. */
  readonly text: string;
  /** Asks for them again, and offers them. */
  readonly retry$: Observable<unknown>;
}

export interface SelectProductControlModelOptions extends ControlModelOptions {
  /** The list has a search line: for banks. */
  searchMode?: boolean;
  /** The money goes there: a deposit shows all that is on it. "TgtProduct" does so by its name. */
  isTarget?: boolean;
}

/** A choice between the client's products; the value is the product itself, and its `Id` names it, too. */
export class SelectProductControlModel<
  Product extends ProductChoice = ProductChoice,
> extends SelectControlModelBase<Product | null> {
  declare ControlOptions: SelectProductControlModelOptions;
  @tracked accessor ListItems: Product[] = [];
  /** Tells under the field how much of the chosen product's balance has to stay. */
  @tracked accessor ShowLimit = false;
  @tracked accessor Missing: MissingOptions | undefined;

  constructor(
    name: string,
    value?: Product | string | null,
    items?: Product[] | null,
    options?: SelectProductControlModelOptions,
  ) {
    super(name, ControlType.SelectProduct, value as Product, options);
    this.ListItems = items ?? [];
    this.start(value as Product, options);
  }

  override setValue(value: Product | string | null | undefined, emit = true, touch = true): void {
    super.setValue(value as Product, emit, touch);
  }

  refreshListItems(items: Product[]): void {
    this.ListItems = items;
  }

  protected override viewFormat(value: Product | string | null | undefined): unknown {
    return typeof value === 'string' ? this.ListItems?.find(({ Id }) => Id === value) : value;
  }
}

/** A choice of several products; their list is assigned by the owner. */
export class SelectProductListControlModel<
  Product extends ProductChoice = ProductChoice,
> extends ControlModel<Product[] | null> {
  @tracked accessor ListItems: Product[] = [];

  constructor(
    name: string,
    _unused: unknown,
    value: Product[] | null | undefined,
    options: ControlModelOptions,
  ) {
    super(name, ControlType.SelectProduct, value, options);
    this.Placeholder = options.placeholder ?? FormControlOptions.Instance.SelectProductPlaceholder;
    this.start(value, options);
  }
}

/** For controls: each form has a kind of product of its own, and a model both takes and gives it. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type AnyProduct = any;
