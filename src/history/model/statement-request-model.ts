import { DateRange } from '@bank/core/dates/date-range';
import { ProductType } from '@bank/core/products/product-enums';

/** What a statement reads of a product; a model and a view model both have it. */
export interface StatementProduct {
  Id?: string;
  /** "card", "account", "deposit", "credit" or "credit-card". */
  GroupName?: string;
  Currency?: string;
  Number?: string;
  Type?: string;
  CreateDate?: Date | null;
  /** Of a card: its account. */
  PrimaryAccountNumber?: string;
  /** Of a credit card: its account. */
  AccountShort?: string;
  ContractNo?: string;
  Requisites?: { PersonalAccount?: string } | null;
  AccountRequisites?: { PersonalAccount?: string } | null;
}

/** Whose operations are asked for, and of which days. */
export interface StatementRequest {
  TokenType?: string;
  /** Of a card: its hashed number. */
  AccountId?: string;
  Currency?: string;
  DateRange?: DateRange | null;
  Default?: boolean;
  PrimaryAccountNumber?: string;
}

export enum CreditStatementKind {
  loan = 'credit-history',
  account = 'credit-account-history',
}

export type CashFlowFlag = 'DEBET' | 'CREDIT';
export type OperTypeFlag = 'TRANSFER' | 'PAYMENT' | 'PURCHASE';

/** A product and the values of its statement's filter. */
export class StatementRequestModel {
  /** The titles of the preset periods on offer. */
  Ranges: string[] = [];
  DateRange?: DateRange | null;
  Search?: string;
  BalanceType?: string;
  CreditStatmentType?: string;
  TransferType?: number;
  OperType?: Record<OperTypeFlag, boolean>;
  CashFlowType?: Record<CashFlowFlag, boolean>;
  FilterType?: string;

  constructor(readonly Product?: StatementProduct) {}

  /** The ticked flags, in the order in which the bank gets them. */
  get flags(): string[] {
    return [
      ...(['DEBET', 'CREDIT'] as const).filter((flag) => this.CashFlowType?.[flag]),
      ...(['TRANSFER', 'PAYMENT', 'PURCHASE'] as const).filter((flag) => this.OperType?.[flag]),
    ];
  }

  toDto(): StatementRequest {
    const product = this.Product;
    if (!product) return {};
    const isCreditCard = product.GroupName === ProductType.creditCard;
    return {
      TokenType: isCreditCard ? ProductType.account : product.GroupName,
      AccountId: isCreditCard ? product.AccountShort : product.Id,
      Currency: product.Currency,
      DateRange: this.DateRange,
      Default: true,
      PrimaryAccountNumber: product.PrimaryAccountNumber,
    };
  }

  /** The values as they are now: the filter writes every later change into this very object. */
  copy(): StatementRequestModel {
    return Object.assign(new StatementRequestModel(), this, {
      OperType: this.OperType && { ...this.OperType },
      CashFlowType: this.CashFlowType && { ...this.CashFlowType },
    });
  }
}
