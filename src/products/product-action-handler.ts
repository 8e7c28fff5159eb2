/*
 * Runs a product's action by looking up, in one table, the name of the method behind it.
 * handleProductAction is the entry: it finds that method on the instance and calls it with the
 * product and, for switches, the position to turn to. The methods are declared here without
 * bodies, and a subclass writes those that it supports.
 */
import { inject } from '@angular/core';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { ProductService } from './product.service';

/**
 * The names that the table may use, so a misspelt one does not compile. handleProductAction is
 * left out so that no action can lead back to it, and productService is no candidate because keyof
 * skips protected members.
 */
type ActionMethod = Exclude<keyof ProductActionHandler, 'handleProductAction'>;

/** The method behind an action, and what a switch is turned to. */
const methods: Partial<Record<ProductActionType, readonly [ActionMethod, boolean?]>> = {
  select: ['selectProduct'],
  statement: ['statementProduct'],
  pay: ['pay'],
  transfer: ['transfer'],
  payLoan: ['payLoan'],
  payment_schedule: ['paymentSchedule'],
  early_pay: ['earlyPay'],
  restructuring: ['restructuring'],
  refill: ['refill'],
  close: ['toggleClose', true],
  block: ['toggleBlock', true],
  unblock: ['toggleBlock', false],
  copyReq: ['copyRequisites'],
  close_contr: ['closeContr'],
  product_info: ['productInfo'],
  rename: ['rename'],
  create_card: ['createCard'],
  limit_card: ['setLimit'],
  notification: ['setNotification'],
  settings: ['productSettings'],
  requisites: ['productRequisites'],
  overdraft: ['setOverdraft'],
  cashback: ['productCashback'],
  free_periods: ['productFreePeriods'],
  close_deposit: ['closeDeposit'],
  operationsInquiry: ['routeToOperationsInquiry'],
  references: ['routeToReferences'],
  credit_additional_info: ['routeToCreditAdditionalInfo'],
  credit_documents: ['routeToCreditDocuments'],
  linked_contract: ['routeToLinkedContract'],
  change_pin: ['routeToPINChange'],
  secret_info: ['routeToSecretInfo'],
  notificationModalOn: ['toggleNotificationModal', true],
  notificationModalOff: ['toggleNotificationModal', false],
  reissue: ['routeToReissue'],
};

/**
 * The one way in which a screen runs an action on a product. The methods belong to the subclass
 * that the cabinet provides in this place.
 */
export abstract class ProductActionHandler {
  /**
   * Injected as the object is built, so a handler has to be created in an injection context, as
   * the test does with runInInjectionContext.
   */
  protected readonly productService = inject(ProductService);

  /** An action that has no method does nothing; one whose method the subclass lacks fails. */
  handleProductAction(product: ProductModel, action: ProductActionType): void {
    // For block the entry is ['toggleBlock', true], which gives the name 'toggleBlock' and the
    // position [true]. For pay the position is empty, and an action without an entry leaves the
    // name undefined.
    const [name, ...position] = methods[action] ?? [];
    if (!name) return;
    // An optional method without a body leaves nothing behind at run time, so this finds a method
    // only if a subclass has defined it.
    const method = this[name];
    if (!method) throw new Error('Method not implemented.');
    // Passes `this` along, which a bare call of the method would lose. For unblock this amounts to
    // toggleBlock(product, false).
    Reflect.apply(method, this, [product, ...position]);
  }

  /**
   * A method added to this list also needs an entry in the table, or no action reaches it.
   */
  selectProduct?(product: ProductModel): void;
  statementProduct?(product: ProductModel): void;
  pay?(product: ProductModel): void;
  transfer?(product: ProductModel): void;
  payLoan?(product: ProductModel): void;
  paymentSchedule?(product: ProductModel): void;
  earlyPay?(product: ProductModel): void;
  restructuring?(product: ProductModel): void;
  refill?(product: ProductModel): void;
  /**
   * The table has one entry for this method, and it passes true.
   */
  toggleClose?(product: ProductModel, close: boolean): void;
  /**
   * Serves two actions: block passes true, unblock passes false.
   */
  toggleBlock?(product: ProductModel, block: boolean): void;
  copyRequisites?(product: ProductModel): void;
  closeContr?(product: ProductModel): void;
  productInfo?(product: ProductModel): void;
  rename?(product: ProductModel): void;
  createCard?(product: ProductModel): void;
  setLimit?(product: ProductModel): void;
  setNotification?(product: ProductModel): void;
  productSettings?(product: ProductModel): void;
  productRequisites?(product: ProductModel): void;
  setOverdraft?(product: ProductModel): void;
  productCashback?(product: ProductModel): void;
  productFreePeriods?(product: ProductModel): void;
  closeDeposit?(product: ProductModel): void;
  routeToOperationsInquiry?(product: ProductModel): void;
  routeToReferences?(product: ProductModel): void;
  routeToCreditAdditionalInfo?(product: ProductModel): void;
  routeToCreditDocuments?(product: ProductModel): void;
  routeToLinkedContract?(product: ProductModel): void;
  routeToPINChange?(product: ProductModel): void;
  routeToSecretInfo?(product: ProductModel): void;
  /**
   * True comes from notificationModalOn, false from notificationModalOff.
   */
  toggleNotificationModal?(product: ProductModel, on: boolean): void;
  routeToReissue?(product: ProductModel): void;
}
