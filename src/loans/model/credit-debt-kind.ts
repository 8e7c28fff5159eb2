/** What the parts of a loan's debt and of a credit card's fees are called. */
export enum CreditDebtKind {
  CurrentDebt = 'Основной долг',
  CurPerrcent = 'Текущие проценты ',
  DelayedDebt = 'Просроченная задолженность по основному долгу ',
  DelayedPercent = 'Просроченные проценты по основному долгу ',
  PenaltyDelDebt = 'Проценты на просроченную задолженность по основному долгу ',
  PenaltyDel = 'Неустойка',
  ServiceFee = 'Комиссия за обслуживание карты',
  CashFee = 'Комиссия за снятие денежных средств',
}

export interface CreditDebtRow {
  text: CreditDebtKind;
  value: number;
}
