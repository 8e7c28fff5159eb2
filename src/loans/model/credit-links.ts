/*
 * Decides which actions are offered for a loan or a credit card, as links for its page and as a
 * shorter menu. Both functions branch on `Type`: `ProductType.credit` gets the loan's set, and any
 * other value gets the card's. The links also depend on the debt and the documents; the menu does
 * not, so it offers early repayment and restructuring whatever is owed.
 */
import { ProductActionType as Action, ProductType } from '@bank/core/products/product-enums';
import { ActionItem } from '@bank/ui-kit/dialogs/actions-modal';
import { CreditDetailModel } from './credit-detail-model';

export interface AboutLink {
  icon: string;
  text: string;
  /**
   * `getTariffs` stands apart because it is not a member of `ProductActionType`, so a handler has
   * to deal with it separately.
   */
  action: Action | 'getTariffs';
}

/** Its first letter is Cyrillic. */
const terms = { icon: 'сredit-restructuring' };

/** Where the page of a loan or a credit card leads. */
export function aboutLinksOf(detail: CreditDetailModel): AboutLink[] {
  // A missing `Summary` counts as owed, because undefined is not 0. Only a total of exactly 0
  // removes early repayment and restructuring.
  const isOwed = detail.Summary?.VALUE !== 0;
  const additional: AboutLink = {
    icon: 'additional',
    text: 'Дополнительная информация',
    action: Action.credit_additional_info,
  };
  const documents = detail.Documents.length > 0 && {
    icon: 'requisites',
    text: 'Документы',
    action: Action.credit_documents,
  };
  // The array order is the display order. An entry that doesn't apply is `false` in its place and
  // is filtered out at the end, so the others keep their order.
  const links: (AboutLink | false)[] =
    detail.Type === ProductType.credit
      ? [
          additional,
          { icon: 'requisites', text: 'Выписки и справки', action: Action.references },
          { icon: 'payment_schedule', text: 'График платежей', action: Action.payment_schedule },
          documents,
          isOwed && {
            icon: 'credit-early-pay',
            text: 'Погасить досрочно',
            action: Action.early_pay,
          },
          isOwed && { ...terms, text: 'Реструктуризация', action: Action.restructuring },
        ]
      : [
          additional,
          detail.isGpAnyInfo && { ...terms, text: 'Льготный период', action: Action.free_periods },
          { icon: 'credit-early-pay', text: 'Пополнить', action: Action.refill },
          documents,
          { icon: 'tariffs', text: 'Сборник тарифов', action: 'getTariffs' },
        ];
  return links.filter((link) => !!link);
}

/**
 * One shared object that opens the menu of loans and of cards alike: changing it in one menu
 * changes it in all.
 */
export const CreditInfoAction: ActionItem = {
  Title: 'О кредите',
  Icon: 'product-context-menu-info',
  Action: Action.product_info,
};

/** The same as a menu of actions. */
export function creditMenuOf(
  detail: Pick<CreditDetailModel, 'Type' | 'isGpAnyInfo'>,
): ActionItem[] {
  if (detail.Type === ProductType.credit) {
    return [
      CreditInfoAction,
      {
        Title: 'График платежей',
        Icon: 'product-context-menu-payment_schedule',
        Action: Action.payment_schedule,
      },
      {
        Title: 'Погасить досрочно',
        Icon: 'product-context-menu-early-pay',
        Action: Action.early_pay,
      },
      {
        Title: 'Реструктуризация',
        Icon: 'product-context-menu-restructuring',
        Action: Action.restructuring,
      },
    ];
  }
  const periods = {
    Title: 'Льготные периоды',
    Icon: 'product-context-menu-free_periods',
    Action: Action.free_periods,
  };
  // Without a complete grace period a card's menu holds a single item.
  return detail.isGpAnyInfo ? [CreditInfoAction, periods] : [CreditInfoAction];
}
