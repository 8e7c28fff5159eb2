import { parseDate } from '@bank/core/dates/read-date';
import { Requisite } from '@bank/products/model/requisites-list-base';

export interface AccountRequisitesRecord {
  CURRENCY?: string | number;
  ACCOUNTNO?: string;
  ADDRESS?: string;
  BANK?: string;
  BIC?: string;
  CLOSEDATE?: string;
  CREATEDATE?: string;
  CORRACC?: string;
  INN?: string;
  KPP?: string;
  PERSONALACCOUNT?: string;
  SWIFT?: string;
  ACCOUNTOFBENEFICIARY?: string;
  NAMEOFBENEFICIARY?: string;
  CORRBANK?: string | string[];
}

/** What a sender needs to reach an account. Address and tax numbers are the bank's. */
export class AccountRequisitesModel {
  readonly AccountNo?: string;
  readonly Addres?: string;
  readonly Bank?: string;
  readonly Bic?: string;
  readonly CloseDate: Date | null;
  readonly CreateDate: Date | null;
  /** May carry the settlement centre's name after the number. */
  readonly CorrAcc?: string;
  readonly Inn?: string;
  readonly Kpp?: string;
  /** The client's account of twenty digits. */
  readonly PersonalAccount?: string;
  readonly Swift?: string;
  readonly AccountOfBeneficiary?: string;
  readonly NameOfBeneficiary?: string;
  readonly CorrBank?: string | string[];

  constructor(record: AccountRequisitesRecord = {}) {
    this.AccountNo = record.ACCOUNTNO;
    this.Addres = record.ADDRESS;
    this.Bank = record.BANK;
    this.Bic = record.BIC;
    this.CloseDate = parseDate(record.CLOSEDATE);
    this.CreateDate = parseDate(record.CREATEDATE);
    this.CorrAcc = record.CORRACC;
    this.Inn = record.INN;
    this.Kpp = record.KPP;
    this.PersonalAccount = record.PERSONALACCOUNT;
    this.Swift = record.SWIFT;
    this.AccountOfBeneficiary = record.ACCOUNTOFBENEFICIARY;
    this.NameOfBeneficiary = record.NAMEOFBENEFICIARY;
    this.CorrBank = record.CORRBANK;
  }
}

/** The rows in two languages that accounts and cards in any currency but "810" show. */
export function foreignRequisites(of?: AccountRequisitesModel | null): Requisite[] {
  return [
    ['Получатель/Name of beneficiary', 'NameOfBeneficiary', of?.NameOfBeneficiary],
    [
      'Лицевой счет получателя/Account of beneficiary',
      'AccountOfBeneficiary',
      of?.AccountOfBeneficiary,
    ],
    ['Банк/Bank', 'Bank', of?.Bank],
    ['Адрес/Address', 'Addres', of?.Addres],
    ['SWIFT', 'Swift', of?.Swift],
    ['Банки-корреспонденты "ЛЮВ" ОАО/Correspondent-banks of "LYV" JSC', 'CorrBank', of?.CorrBank],
  ];
}
