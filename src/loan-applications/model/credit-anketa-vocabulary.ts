/** The groups of an application's form. */
export enum CreditAnketaBlock {
  creditProgram = 'creditProgram',
  personalData = 'personalData',
  addresses = 'addresses',
  addinfo = 'addinfo',
  contacts = 'contacts',
  offer = 'offer',
  overall = 'overall',
}

/** What stands above the step of a group. `contacts` and `offer` have none. */
export const CreditCreateStepTitles: Partial<Record<CreditAnketaBlock, string>> = {
  [CreditAnketaBlock.creditProgram]: 'Условия кредита',
  [CreditAnketaBlock.personalData]: 'Персональные данные ',
  [CreditAnketaBlock.addresses]: 'Адрес',
  [CreditAnketaBlock.addinfo]: 'Дополнительная информация',
  [CreditAnketaBlock.overall]: 'Итоговые условия',
};

/** Fields that mean more to the application than a value to send. */
export enum CreditAnketaFieldName {
  /** In months. */
  CREDITPERIOD = 'CREDITPERIOD',
  /** The client's own part of a purchase. */
  DEPOSIT = 'DEPOSIT',
  CREDITSUM = 'CREDITSUM',
  /** What is owed to other banks. */
  REFSUM = 'REFSUM',
  /** The client's own part of `REFSUM`. */
  PAID = 'PAID',
  /** Cash on top of the loan, where `CASHCHECK` is on or missing. */
  ADDSUM = 'ADDSUM',
  SUM = 'SUM',
  /** What the client asks for, services not counted. */
  CLIENT_SUM = 'CLIENT_SUM',
  TAX = 'TAX',
  RATE = 'RATE',
  PAYMENT = 'PAYMENT',
  TERM = 'TERM',
  CARCOST = 'CARCOST',
  OBJECTCOST = 'OBJECTCOST',
  CASHCHECK = 'CASHCHECK',
  FIO = 'FIO',
  ADDRESSESMATCH = 'ADDRESSESMATCH',
  LIVEADDRESS = 'LIVEADDRESS',
  REGADDRESS = 'REGADDRESS',
  REGTEMPORARY = 'REGTEMPORARY',
  EMAIL = 'EMAIL',
  FAMILYSTATUS = 'FAMILYSTATUS',
  SPOUSEJOB = 'SPOUSEJOB',
  PASSPORT_UUID = 'PASSPORT_UUID',
  REGISTRATION_UUID = 'REGISTRATION_UUID',
  REGTEMPORARY_UUID = 'REGTEMPORARY_UUID',
  SNILS_UUID = 'SNILS_UUID',
  /** Consent to advertising. */
  AGREE4CHECKBOX = 'AGREE4CHECKBOX',
  /** Consent to ask for the credit history. */
  AGREE3CHECKBOX = 'AGREE3CHECKBOX',
  AVERAGEINCOME = 'AVERAGEINCOME',
  /** Whether the salary comes to this bank. */
  INCOME = 'INCOME',
}
