import { DocumentAction } from '@bank/operations/documents/document-enums';
import { ActionButtonEntry } from '@bank/ui-kit/result/action-button-entry';
import {
  OperationActionMenuItemModel,
  OperationActionType,
} from './operation-action-menu-item-model';

const titles = {
  [DocumentAction.view]: 'Посмотреть',
  [DocumentAction.save]: 'Сохранить в pdf',
  [DocumentAction.print]: 'Печать',
  [DocumentAction.receipt]: 'Квитанция',
  [DocumentAction.repeat]: 'Повторить',
  [DocumentAction.createTemplate]: 'Создать шаблон',
};

/** The entries of an operation's menu. None of them is drawn as a button under details. */
export function menuOf(...actions: (keyof typeof titles)[]): ActionButtonEntry[] {
  return actions.map((action) => ({ action, title: titles[action], disabled: false }));
}

/** The menu that every operation has: a payment order's receipt is the bank's, the others are built. */
export function documentMenu(isPaymentOrder: boolean): ActionButtonEntry[] {
  const { view, save, print, receipt } = DocumentAction;
  return isPaymentOrder ? menuOf(view, print, receipt) : menuOf(view, save, print);
}

/** The swipe menu; a transfer through the Faster Payments System can't become a template. */
export function swipeMenu(withTemplate: boolean): OperationActionMenuItemModel[] {
  const { template, repeat } = OperationActionType;
  return (withTemplate ? [template, repeat] : [repeat]).flatMap(
    (action) => OperationActionMenuItemModel.createModel(action) ?? [],
  );
}
