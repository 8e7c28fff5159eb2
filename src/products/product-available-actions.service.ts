/*
 * Works out a product's actions from its group, type, permissions and account number. For lists,
 * getAvailableActions picks the rule by group, while a product's own page calls the method for its
 * kind directly. The rules keep no state, and those that depend on permissions pass through
 * offered, which drops whatever is not allowed.
 */
import { Service } from '@angular/core';
import {
  CardCategoryType,
  ProductActionType,
  ProductGroup,
} from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';

/**
 * The number is optional, so a ProductModel can be passed as it is; a card without one counts as
 * having no account.
 */
type Card = ProductModel & { PrimaryAccountNumber?: string };

const { refill, pay, transfer, requisites, secret_info, linked_contract, unblock, close } =
  ProductActionType;

/** Which actions a product offers, and in which order. */
@Service()
export class ProductAvailableActionsService {
  /** In lists and menus. */
  getAvailableActions(product: ProductModel): ProductActionType[] {
    switch (product.ProductGroupType) {
      case ProductGroup.account:
        return this.getAccountActions(product);
      case ProductGroup.card:
        return product.Type === CardCategoryType.credit
          ? this.getCreditCardActions(product)
          : this.getCardActions(product);
      case ProductGroup.credit:
        return this.getCreditActions();
      case ProductGroup.deposit:
        return this.getDepositActions(product);
      default:
        return [];
    }
  }

  /** On the account's own page; so are the next two. */
  getAvailableActionsForAccount({ TransactonType: may }: ProductModel): ProductActionType[] {
    // Requisites carry no condition, so even an account that permits nothing, or has no
    // TransactonType, still offers them.
    return offered(may?.Incoming && refill, requisites, may?.Payment && pay);
  }

  getAvailableActionsForCard(card: Card): ProductActionType[] {
    return card.PrimaryAccountNumber ? [refill, pay, secret_info] : [secret_info];
  }

  getAvailableActionsForDeposit({ TransactonType: may }: ProductModel): ProductActionType[] {
    return offered(may?.Incoming && refill, may?.Payment && pay);
  }

  getAccountActions({ TransactonType: may }: ProductModel): ProductActionType[] {
    return offered(may?.Incoming && refill, may?.Payment && pay, may?.Outgoing && transfer);
  }

  getCardActions(card: Card): ProductActionType[] {
    return card.PrimaryAccountNumber ? [refill, pay, transfer] : [];
  }

  getCreditCardActions(card: Card): ProductActionType[] {
    // A missing Visible counts as false and adds both actions.
    return [refill, linked_contract, secret_info, ...(card.Visible ? [] : [unblock, close])];
  }

  getCreditActions(): ProductActionType[] {
    return [];
  }

  getDepositActions({ TransactonType: may }: ProductModel): ProductActionType[] {
    // Either permission is enough for a transfer: with Intrabank alone the result is [transfer].
    return offered(
      may?.Incoming && refill,
      (may?.Outgoing || may?.Intrabank) && transfer,
      may?.Payment && pay,
    );
  }
}

/**
 * Callers write permission && action, so a refused action arrives as false or undefined. [false,
 * pay] becomes [pay], and the remaining order is kept.
 */
function offered(...actions: (ProductActionType | false | undefined)[]): ProductActionType[] {
  return actions.filter((action): action is ProductActionType => !!action);
}
