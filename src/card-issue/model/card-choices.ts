import { BranchRecord } from '@bank/cards/model/card-records';
import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { resourcePicture } from '@bank/core/requests/resource-picture';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { CardDesignRecord } from './card-order-product';

/** What a tile stands for. */
export interface CardChoice {
  id: string;
  name: string;
  /** A ready image for a style. */
  picturePath?: string;
}

export type CardChoiceModel = RadioButtonControlModel<CardChoice>;

/** Tiles under each other, of which one must be chosen. */
export function choiceModel(
  name: string,
  label: string,
  items: RadioButtonItemModel<CardChoice>[],
): CardChoiceModel {
  return new RadioButtonControlModel<CardChoice>(name, null, items, {
    label,
    required: true,
    hideRequiredStar: true,
    type: RadioButtonType.Rectangle,
  });
}

export function designModel(designs: Rows<CardDesignRecord>): CardChoiceModel {
  const items = rowsOf(designs).map(({ ID, NAME = '', FEE, PICTURE }) => {
    const value = { id: String(ID), name: NAME, picturePath: resourcePicture(PICTURE) };
    const price = hasFee(FEE) ? `выпустим за ${FEE} ₽` : 'бесплатно';
    return new RadioButtonItemModel<CardChoice>(NAME, value, price);
  });
  return choiceModel('ChooseDesign', 'Выберите дизайн карты', items);
}

/** "Ленинградский пр-т" and "Цветной б-р" stay on one line. */
const keepShortForms = (address: string): string =>
  address.replace(/ ([а-я]{1,2})-([а-я]{1,2})(?![а-я])/g, '\u00a0$1-\u2060$2');

export function branchModel(branches: readonly BranchRecord[]): CardChoiceModel {
  const items = branches.map(({ ID, NAME = '', SCHEDULE }) => {
    const value: CardChoice = { id: String(ID), name: NAME };
    return new RadioButtonItemModel(keepShortForms(NAME), value, SCHEDULE);
  });
  return choiceModel('BankBranch', 'Выберите отделение банка', items);
}

/** The record that a tile was made from. Identifiers are numbers in one reply and texts in another. */
export function chosenOf<Item extends { ID?: string | number }>(
  records: Rows<Item>,
  model: CardChoiceModel | undefined,
): Item | undefined {
  const id = model?.CurrentValue?.id;
  return rowsOf(records).find(({ ID }) => String(ID) === id);
}

/** The bank may write "1 500" as well as "0,00". */
export const hasFee = (fee: string | number | undefined): boolean => parseAmount(fee) !== 0;
