import { parseDate } from '@bank/core/dates/read-date';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { tracked } from '@bank/core/reactive/tracked';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { BalanceInfo } from '@bank/products/model/balance-info';
import { DepositOperationModel } from './deposit-operation-model';
import { DepositRecord, NewMoneyTerms, RateStep } from './deposit-records';
import { DepositAmount, depositAmount } from './deposit-volatile-info-model';

/** A deposit of the client's list. Its balance and its details are laid over it later. */
export class DepositModel extends ProductModel {
  declare Id: string;
  override GroupName = 'deposit';
  override TransactonType: TransactionTypeModel;
  ContractNo?: string;
  /** The key of its details. */
  readonly ContractId: string;
  /** The number by which balances, operations and closing know it. */
  AccountNo: string;
  CreateDate: Date | null;
  CloseDate: Date | null;
  readonly ReplenishEndDate: Date | null;
  /** Interest accrued. */
  ProfitAmount: number | null;
  Percent?: number;
  /** In days. */
  Duration?: number;
  readonly UrlContract?: string;
  PercentHistory: RateStep[];
  /** The product's name. */
  ContractType?: string;
  /** The product's code. */
  readonly DepositType?: string;
  ReplenishSum?: DepositAmount;
  PercentSum?: DepositAmount;
  NewMoneys?: NewMoneyTerms;
  /** The sum of the deposit: the `LedgerBalance` of its account. */
  @tracked accessor LegerBalance: number | null | undefined = null;
  @tracked accessor Operation: DepositOperationModel[] | undefined;

  constructor(record: DepositRecord) {
    super({
      id: record.ACCOUNTFULL,
      number: record.ACCOUNTFULL,
      formattedNumber: record.ACCOUNTNO,
      title: record.TITLE ?? '',
      info: record.TITLE ?? '',
      currency: record.DEPOSITCURRENCY,
      status: record.STATUS ?? '',
      group: ProductGroup.deposit,
    });
    this.ContractNo = record.CONTRACTNO;
    this.ContractId = record.CONTRACTID;
    this.AccountNo = record.ACCOUNTNO;
    this.CreateDate = parseDate(record.CREATEDATE);
    this.CloseDate = parseDate(record.CLOSEDATE);
    this.ReplenishEndDate = parseDate(record.REPLENISHENDDATE);
    this.ProfitAmount = record.PERCENTSUM?.VALUE ?? null;
    this.Percent = record.PERCENT;
    this.Duration = record.DURATION;
    this.TransactonType = new TransactionTypeModel(record.TRANSACTONTYPE ?? {});
    this.UrlContract = record.URL_CONTRACT;
    this.PercentHistory = rowsOf(record.PERCENTHISTORY);
    this.ContractType = record.CONTRACTTYPE;
    this.DepositType = record.DEPOSITTYPE;
    this.ReplenishSum = record.REPLENISHSUM && depositAmount(record.REPLENISHSUM);
    this.PercentSum = record.PERCENTSUM && depositAmount(record.PERCENTSUM);
    this.AvailableBalance = null;
    this.NewMoneys = record.NEWMONEYS;
  }

  static prepareData(records: Rows<DepositRecord>): DepositModel[] {
    return rowsOf(records).map((record) => new DepositModel(record));
  }

  /** A balance without amounts leaves the deposit without them too, rather than with old ones. */
  setBalance(balance: BalanceInfo): void {
    this.LegerBalance = balance.LedgerBalance;
    this.AvailableBalance = balance.AvailableBalance;
    this.Currency = String(balance.Currency ?? this.Currency);
  }

  setOperation(operations: DepositOperationModel[]): void {
    this.Operation = operations;
  }
}
