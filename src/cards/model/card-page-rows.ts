/*
 * Decides which actions a card offers, as two lists: the rows under "Управление" and the card's
 * menu. Both are computed from a few fields of the card and hold plain data, in which an action is
 * only named, not carried out. An entry that doesn't apply is written in its place as `false` and
 * filtered out at the end, so the order in the code is the order of the result.
 */
import { CardCategoryType, ProductActionType } from '@bank/core/products/product-enums';
import { ActionItem } from '@bank/ui-kit/dialogs/actions-modal';
import { CardModel } from './card-model';

export interface AboutLink {
  iconName: string;
  text: string;
  /**
   * The template type turns the enum into its string values, so literals such as 'block' are still
   * checked by the compiler.
   */
  actionName: `${ProductActionType}` | 'toggleNotifications';
  type: 'standart' | 'isOnOffToggle' | 'block' | 'close';
}

type Card = Pick<CardModel, 'Type' | 'Blocked' | 'ReissueOption' | 'CashbackProgId'>;

const row = (
  iconName: string,
  text: string,
  actionName: AboutLink['actionName'],
  type: AboutLink['type'] = 'standart',
): AboutLink => ({ iconName, text, actionName, type });

/** The rows under "Управление". */
export function aboutLinksOf(card: Card, isGpAnyInfo = false): AboutLink[] {
  // Blocking a debit card takes this row away; credit and school cards don't get it at all.
  const hasNotices = card.Type === CardCategoryType.debit && !card.Blocked;
  // An unblocked debit card with neither `ReissueOption` nor `CashbackProgId` gets five rows:
  // limits, PIN, notifications, block and close. A value of 0 or an empty string hides its row as
  // a missing one does.
  return [
    isGpAnyInfo && row('heap_snapshot_large', 'Льготный период', 'free_periods'),
    row('limit', 'Настроить лимиты', 'limit_card'),
    row('pin', 'Сменить ПИН-код', 'change_pin'),
    !!card.ReissueOption && row('reissue_card', 'Перевыпустить карту', 'reissue'),
    !!card.CashbackProgId && row('coins_32', 'Программа лояльности', 'cashback'),
    hasNotices && row('notifications_32', 'Уведомления', 'toggleNotifications', 'isOnOffToggle'),
    card.Blocked
      ? row('lock_open', 'Разблокировать карту', 'unblock')
      : row('lock_32', 'Блокировать карту', 'block', 'block'),
    row('close_32', 'Закрыть карту', 'close', 'close'),
  ].filter((link) => !!link);
}

const item = (Title: string, Action: `${ProductActionType}`, Icon: string): ActionItem => ({
  Title,
  Action,
  Icon,
});

/** The card's menu of actions. */
export function menuOf(card: Card): ActionItem[] {
  // In this menu a credit card gets neither requisites nor closing; every other type, a missing
  // one included, gets both.
  const isCredit = card.Type === CardCategoryType.credit;
  return [
    card.Blocked
      ? item('Разблокировать', 'unblock', 'unblock')
      : {
          ...item('Временно заблокировать', 'block', 'product-context-menu-blocked'),
          CssClass: 'blocked',
        },
    item('О карте', 'product_info', 'product-context-menu-info'),
    item('Настройки', 'settings', 'product-context-menu-settings'),
    !isCredit && item('Реквизиты счета', 'requisites', 'product-context-menu-requisites'),
    !!card.CashbackProgId && item('Cashback', 'cashback', 'cash-back'),
    !isCredit && item('Закрыть карту', 'close', 'close-card'),
  ].filter((entry) => !!entry);
}
