import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { addDays, addYears } from '@bank/core/dates/calendar';
import { DateRange } from '@bank/core/dates/date-range';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { tracked } from '@bank/core/reactive/tracked';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { StatementRequestModel } from '@bank/history/model/statement-request-model';
import { StatementService } from '@bank/history/statement.service';
import { ProductService } from '@bank/products/product.service';
import { SelfEmployedCheckCreateFormModel } from './model/check-create-form-model';
import { SelfEmployedIncomeRequestModel } from './model/income-request-model';
import { SelfEmployedReceiptModel } from './model/receipt-model';
import { SelfEmployedService } from './self-employed.service';

/** Leads from an account over one of its incoming payments to a receipt. */
@Service()
export class SelfEmployedCheckCreateFormManagerService {
  private readonly _service = inject(SelfEmployedService);
  private readonly _statements = inject(StatementService);
  private readonly _products = inject(ProductService);

  accountForStatement: AccountModel | null = null;
  /** What the receipt form fills itself from; null for a receipt typed by hand. */
  statementForCheck: StatementItemModel | null = null;
  /** The receipt that is being typed by hand, also while the client looks at the other tab. */
  draft: SelfEmployedCheckCreateFormModel | null = null;
  /** Picked in the statement, and not confirmed yet. */
  @tracked private accessor _picked: StatementItemModel | null = null;

  constructor() {
    onSessionEnd(() => {
      this.accountForStatement = this.statementForCheck = this._picked = this.draft = null;
    });
  }

  setIntermediateStatement(operation: StatementItemModel | null): void {
    this._picked = operation;
  }

  getIntermediateStatement(): StatementItemModel | null {
    return this._picked;
  }

  setActuallStatement(): void {
    this.statementForCheck = this._picked;
    this._picked = null;
  }

  getProductsForCheckCreate(): Observable<AccountModel[]> {
    return this._products.getListForOperation().pipe(map(({ Accounts }) => Accounts));
  }

  /**
   * The money that an account has received in a period, the oldest first. `incomeRegister` marks what
   * has a receipt; a cancelled one leaves its operation free.
   */
  getMatchStatement(inn: string, filter: StatementRequestModel): Observable<StatementItemModel[]> {
    const request = new SelfEmployedIncomeRequestModel(inn);
    const { From = new Date() } = filter.DateRange ?? DateRange.getLastMonth();
    // A receipt stands under the day of its sale, which may be months before the payment or after it.
    const to = new Date();
    const from = new Date(Math.min(addDays(From, -1).getTime(), addYears(to, -1).getTime()));
    request.dateRange = new DateRange({ from, to });
    return forkJoin([
      this._statements.getStatements(filter.toDto()),
      this._service.getIncome(request.toDto()),
    ]).pipe(
      map(([operations, receipts]) => {
        const used = receipts
          .map((receipt) => new SelfEmployedReceiptModel(receipt))
          .filter(({ isCancelation }) => !isCancelation)
          .map(({ statementId }) => statementId);
        const incoming = operations.filter(({ Amount }) => Amount && Amount > 0);
        const items = StatementItemModel.prepareData(incoming);
        for (const item of items) item.incomeRegister = used.includes(item.selfEmployedCheckId);
        return items;
      }),
    );
  }
}
