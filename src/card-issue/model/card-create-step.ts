import { rowsOf } from '@bank/core/requests/reply-rows';
import { CardChoiceModel } from './card-choices';
import { CardOrderProduct, isSchoolCard, isVirtual } from './card-order-product';

/** The steps of an order; each value is also the last part of the step's address. */
export enum CardCreateStepUrl {
  info = 'info',
  design = 'design',
  account = 'account',
  branch = 'branch',
  confirmation = 'confirmation',
}

/** One step of one order: another order has steps of its own. */
export interface CardCreateStep {
  readonly url: CardCreateStepUrl;
  readonly header: string;
  /** What the client has chosen here, kept while later steps are open. */
  model?: CardChoiceModel;
}

/** A school card leaves the steps after the first one: its pages follow. */
export function stepsOf(product: CardOrderProduct): CardCreateStep[] {
  const { CARD_PRODUCT_NAME = '', DESIGNS } = product;
  const info = { url: CardCreateStepUrl.info, header: CARD_PRODUCT_NAME };
  if (isSchoolCard(product)) return [info];
  const isPlastic = !isVirtual(product);
  const hasDesigns = isPlastic && rowsOf(DESIGNS).length > 0;
  return [
    info,
    ...(hasDesigns ? [{ url: CardCreateStepUrl.design, header: 'Дизайн карты' }] : []),
    { url: CardCreateStepUrl.account, header: 'Счет' },
    ...(isPlastic ? [{ url: CardCreateStepUrl.branch, header: 'Отделение' }] : []),
    { url: CardCreateStepUrl.confirmation, header: 'Подтверждение' },
  ];
}
