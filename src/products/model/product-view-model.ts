/*
 * Turns a product model into the fields that a screen draws, with fallbacks for a missing title,
 * balance or currency name and with a sorted menu of actions. The constructor does all of this in
 * one pass, and prepareData does it for a whole list. The last operation is not part of that pass:
 * initLastOperation fills it in when the operations are at hand.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { LastOperationModel, LastOperationRecord } from './last-operation-model';
import { ProductContextMenuItemModel } from './product-context-menu-item-model';
import { RequisitesListBase } from './requisites-list-base';

export type CurrencyName = 'rub' | 'dollar' | 'euro' | 'default';

/**
 * The undefined in the type forces a fallback on whoever looks a code up: the constructor turns an
 * unlisted code into 'default'.
 */
const currencyNames: Record<string, CurrencyName | undefined> = {
  810: 'rub',
  840: 'dollar',
  978: 'euro',
};

/** A product as screens draw it. It copies from the model once: a changed model takes a new view model. */
export class ProductViewModel<Model extends ProductModel = ProductModel> {
  readonly Model: Model;
  Id: string;
  Number: string;
  SmallNumber?: string;
  Info?: string;
  Status?: string | null;
  /** Null until a screen puts the balance here, absent when it could not be had. */
  @tracked accessor Balance: number | null | undefined;
  @tracked accessor AvailableBalance: number | null | undefined;
  Currency: string;
  CurrencyName: CurrencyName;
  @tracked accessor Title = '';
  ImageSrc?: string;
  ImageSrcDefault?: string;
  ImageSmallSrc?: string;
  ImageSmallSrcDefault?: string;
  GroupName?: string;
  @tracked accessor ProductActions: ProductContextMenuItemModel[] = [];
  @tracked accessor LastOperation: LastOperationModel | undefined;

  constructor(model: Model) {
    this.Model = model;
    this.Id = model.Id ?? '';
    this.Number = model.Number;
    this.SmallNumber = model.SmallNumber;
    this.Info = model.Info;
    this.Status = model.Status;
    // A 0 in the model becomes null as well, since || treats it like a missing value: it then
    // counts as a balance still to come.
    this.Balance = model.Balance || null;
    this.Currency = String(model.Currency);
    this.CurrencyName = currencyNames[this.Currency] ?? 'default';
    // An empty title gets the placeholder too, not just a missing one.
    this.Title = model.Title || 'Без названия';
    this.ImageSrc = model.Image;
    this.ImageSrcDefault = model.ImageDefault;
    this.ImageSmallSrc = model.Image_S;
    this.ImageSmallSrcDefault = model.ImageDefault_S;
    this.GroupName = model.GroupName;
    // An action without a menu item becomes an empty array, which flatMap drops. The place in the
    // menu comes from Order, not from the order of AvailableActions.
    this.ProductActions = model.AvailableActions.flatMap(
      (action) => ProductContextMenuItemModel.createModel(action) ?? [],
    ).sort((first, second) => first.Order - second.Order);
  }

  static prepareData(models?: readonly ProductModel[] | null): ProductViewModel[] {
    return (models ?? []).map((model) => new ProductViewModel(model));
  }

  /** Keeps the newest of the operations; none changes nothing. */
  initLastOperation(operations?: readonly LastOperationRecord[] | null): void {
    // An operation whose date cannot be read counts as time 0, so it falls behind those with a
    // present-day date.
    const time = (operation: LastOperationRecord): number =>
      parseDate(operation.ExecutionDateTime)?.getTime() ?? 0;
    // Sorts a copy, so the caller's array keeps its order. Of two operations with the same time
    // the one given first wins.
    const [newest] = [...(operations ?? [])].sort((first, second) => time(second) - time(first));
    if (newest) this.LastOperation = new LastOperationModel(newest);
  }

  /** Only accounts and cards with their details have requisites. */
  getRequisites(_product: ProductViewModel): RequisitesListBase | undefined {
    return undefined;
  }
}
