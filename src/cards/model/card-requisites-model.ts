/*
 * Chooses the rows of requisites by the card's currency and gives them to the base list. Rouble
 * cards get the rows defined here, with the holder's name first; other currencies use the rows
 * shared with accounts, which are built from the requisites alone.
 */
import { foreignRequisites } from '@bank/accounts-deposits/model/account-requisites-model';
import { Requisite, RequisitesListBase } from '@bank/products/model/requisites-list-base';
import { CardViewModel } from './card-view-model';

/** Only a card with its details knows its holder. */
type CardWithHolder = CardViewModel & { CustomerName?: string };

/** The rows of the requisites of a card's account. */
export class CardRequisitesModel extends RequisitesListBase {
  constructor(card: CardWithHolder) {
    // `Currency` is text in the view model, unlike the number that `CardModel` passes to its base.
    super(
      card.Currency === '810' ? roubleRequisites(card) : foreignRequisites(card.AccountRequisites),
    );
  }
}

/**
 * Without requisites the rows are still returned, only with undefined values.
 */
function roubleRequisites({ CustomerName, AccountRequisites: of }: CardWithHolder): Requisite[] {
  return [
    ['Получатель', 'CustomerName', CustomerName],
    ['Счет', 'PersonalAccount', of?.PersonalAccount],
    ['БИК', 'Bic', of?.Bic],
    ['Название банка', 'Bank', of?.Bank],
    ['Адрес банка', 'Addres', of?.Addres],
    ['ИНН', 'Inn', of?.Inn],
    ['КПП', 'Kpp', of?.Kpp],
    ['Корр. счет', 'CorrAcc', of?.CorrAcc],
    ['Расчетный счет', 'AccountNo', of?.AccountNo],
  ];
}
