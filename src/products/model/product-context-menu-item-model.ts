/*
 * Describes the items of a product's menu of actions. A table holds the usual title, icon, order
 * and style for an action, and the static factory turns an entry of it into a model. An item that
 * differs from the standard is made by calling the constructor with its own options; defaults are
 * filled in there for both.
 */
import { ProductActionType } from '@bank/core/products/product-enums';

export interface ProductContextMenuItemOptions {
  title: string;
  action: ProductActionType;
  active?: boolean;
  cssClass?: string;
  order?: number;
  mainMenu?: boolean;
  icon?: string;
  innerHtmlAdditionalBlock?: string;
}

/**
 * The action is left out because the table's key already tells it.
 */
type StandardItem = Omit<ProductContextMenuItemOptions, 'action'>;

/**
 * Kept apart from the table because two actions use the same entry. Sharing is harmless: the
 * constructor copies the values into a new model.
 */
const requisites: StandardItem = {
  title: 'Реквизиты',
  order: 9,
  cssClass: 'productInfo',
  icon: 'product-context-menu-requisites',
};

const standardItems: Partial<Record<ProductActionType, StandardItem>> = {
  template: { title: 'Шаблон' },
  block: { title: 'Заблокировать', cssClass: 'cardBlocking', icon: 'product-context-menu-blocked' },
  unblock: { title: 'Разблокировать' },
  close: { title: 'Закрыть карту' },
  hide: { title: 'Скрыть', order: 4 },
  show: { title: 'Показать', order: 4 },
  pay: { title: 'Оплатить', order: 2, mainMenu: true, icon: 'pay' },
  transfer: { title: 'Перевести', icon: 'send' },
  payLoan: { title: 'Оплатить кредит' },
  limit: { title: 'Лимиты' },
  statement: { title: 'Выписка' },
  refill: { title: 'Пополнить', order: 1, mainMenu: true, icon: 'card' },
  payment_schedule: { title: 'График платежей' },
  close_contr: { title: 'Закрыть' },
  product_info: { title: 'О продукте', cssClass: 'productInfo', icon: 'product-context-menu-info' },
  secret_info: requisites,
  rename: { title: 'Переименовать', cssClass: 'productRename' },
  settings: {
    title: 'Настройки',
    cssClass: 'productRename',
    icon: 'product-context-menu-settings',
  },
  linked_contract: { title: 'Договор', order: 7, icon: 'linked-contract' },
  requisites,
  cashback: { title: 'CashBack' },
  early_pay: { title: 'Погасить досрочно' },
  download: { title: 'Сформировать PDF', icon: 'load-as-pdf' },
  share: { title: 'Поделиться', icon: 'share-text' },
  restructuring: { title: 'Реструктуризация', icon: 'product-context-menu-restructuring' },
  change_pin: { title: 'Сменить PIN', icon: 'change_pin' },
};

/** One item of a product's menu of actions. */
export class ProductContextMenuItemModel {
  Title: string;
  Action: ProductActionType;
  /** An inactive item is shown but does nothing. */
  Active: boolean;
  CssClass: string;
  /** The smaller comes first. */
  Order: number;
  MainMenu: boolean;
  Icon?: string;
  /** Markup under the title. */
  InnerHtmlAdditionalBlock?: string;

  constructor(options: ProductContextMenuItemOptions) {
    this.Title = options.title;
    this.Action = options.action;
    // Only an explicit false switches an item off; leaving the option out keeps it active.
    this.Active = options.active !== false;
    // Without a class of its own an item is styled by its action: "transfer" gets the class
    // "transfer", while "block" gets "cardBlocking".
    this.CssClass = options.cssClass || options.action;
    // Items without an order go after the numbered ones: refill 1, pay 2, hide 4, then transfer
    // with 1000. An order of 0 also becomes 1000, so it can't be used to put an item first.
    this.Order = options.order || 1000;
    this.MainMenu = options.mainMenu ?? false;
    this.Icon = options.icon;
    this.InnerHtmlAdditionalBlock = options.innerHtmlAdditionalBlock;
  }

  /** The standard item of an action; not every action has one. */
  static createModel(action: ProductActionType): ProductContextMenuItemModel | undefined {
    const item = standardItems[action];
    // Gives undefined for an action that the table lacks, so callers must check before using the
    // result.
    return item && new ProductContextMenuItemModel({ ...item, action });
  }
}
