/*
 * Chooses the requisites rows by the account's currency and hands them to the shared list base.
 */
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { Requisite, RequisitesListBase } from '@bank/products/model/requisites-list-base';
import { AccountRequisitesModel, foreignRequisites } from './account-requisites-model';
import { AccountViewModel } from './account-view-model';

/** The rows of an account's requisites page. */
export class AccountRequisitesListModel extends RequisitesListBase {
  /**
   * `Currency` is compared as text: "810" selects the rouble rows, and any other value the
   * bilingual ones.
   */
  constructor({ Currency, AccountRequisites }: AccountViewModel) {
    super((Currency === '810' ? roubleRequisites : foreignRequisites)(AccountRequisites));
  }
}

/**
 * Lists every row even if its value is missing, as empty ones are left out later. A fourth element
 * of true lets the client copy the value.
 */
function roubleRequisites(of: AccountRequisitesModel): Requisite[] {
  return [
    ['ФИО', 'NameOfBeneficiary', of.NameOfBeneficiary, true],
    ['Счёт', 'PersonalAccount', of.PersonalAccount, true],
    ['БИК', 'Bic', of.Bic, true],
    ['Банк', 'Bank', of.Bank],
    ['Адрес', 'Addres', of.Addres],
    ['Корреспондентский счёт', 'CorNamber', of.CorrAcc],
    ['ИНН банка', 'Inn', of.Inn],
    ['КПП банка', 'Kpp', of.Kpp],
    ['Расчётный счёт', 'FormattedNumber', of.AccountNo],
    ['Дата закрытия', 'CloseDate', formatDateDots(of.CloseDate)],
  ];
}
