import { inject, Service } from '@angular/core';
import { catchError, EMPTY, filter, forkJoin, map, Observable, of, Subject, switchMap } from 'rxjs';
import { roundAmount } from '@bank/core/money/kopecks';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { Fields } from '@bank/core/requests/bank-calls';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { approvedValue, ServiceValue } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { BalanceAnswer, balanceOf } from '@bank/products/model/balance-info';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductCache } from '@bank/products/product-cache';
import {
  ProductRequestBase,
  WithoutDataType,
  WithoutInfoType,
} from '@bank/products/product-request-base';
import { KeyMarks } from '@bank/products/stored-replies';
import { DepositStorage } from './deposit-storage';
import { DepositModel } from './model/deposit-model';
import { DepositOperationModel } from './model/deposit-operation-model';
import {
  DepositProductDescription,
  DepositProductRecord,
  mapDepositProduct,
} from './model/deposit-product-description';
import {
  DepositAllMoney,
  DepositCreated,
  DepositDetailRecord,
  DepositFile,
  DepositIncome,
  DepositOperationRecord,
  DepositRecord,
} from './model/deposit-records';
import { DepositVolatileInfoModel } from './model/deposit-volatile-info-model';

interface DepositListReply {
  DEPOSITS?: Rows<DepositRecord>;
}

/** The client's deposits, one list a session, and the deposits that the bank offers. */
@Service()
export class DepositService extends ProductRequestBase {
  private readonly _actions = inject(ProductAvailableActionsService);
  private readonly _reply$ = this.cache.read(ProductCache.DEBITS_RESPONSE_KEY, () =>
    this.getDepositsBaseInfo(),
  );

  DepositStorage = new DepositStorage(this._actions);
  /** The list was read with `force`. */
  readonly depositRefreshed = new Subject<void>();

  constructor() {
    super();
    onSessionEnd(() => this.init());
  }

  /** Puts an empty store in place. */
  init(): void {
    this.DepositStorage = new DepositStorage(this._actions);
  }

  /** The list kept for this session; `force` builds its models anew, without asking the bank. */
  getDeposits(force = false): Observable<DepositModel[]> {
    return this.getStorage(force).pipe(map((store) => store.StorageRaw));
  }

  getStorage(force = false): Observable<DepositStorage> {
    if (force) this.depositRefreshed.next();
    return this._reply$.pipe(
      map((reply) => {
        const store = this.DepositStorage;
        if (force || !store.isBuiltFrom(reply))
          store.init(DepositModel.prepareData(reply.DEPOSITS), reply);
        return store;
      }),
    );
  }

  /** The request itself; so is the next one. */
  getDepositsBaseInfo(): Observable<DepositListReply> {
    return this.callList<DepositListReply>('CB_GETDEPOSIT_BASE');
  }

  getDepositVolatileInfoFromServer(
    contractId: string,
  ): Observable<DepositDetailRecord | undefined> {
    return this._ask('CB_GETDEPOSIT_DETAIL', { CONTRACTID: contractId });
  }

  /** The details kept for this session; `force` asks the bank. Ends without a value when the bank has none. */
  getDepositVolatileInfo(contractId: string, force = false): Observable<DepositVolatileInfoModel> {
    return this._details(contractId, force).pipe(filter((details) => !!details));
  }

  /** The deposit with this balance and its details laid over it. Ends without a value when the bank has no details. */
  getDepositCombinedInfo(
    deposit: DepositModel,
    balance?: BalanceAnswer,
    force = false,
  ): Observable<DepositModel> {
    return this.getDepositVolatileInfo(deposit.ContractId, force).pipe(
      map((details) => this._merge(deposit, balance, details)),
    );
  }

  /** All deposits with balances and details. One whose balance or details can't be had comes without them. */
  getDepositFullInfo(force = false): Observable<DepositModel[]> {
    return this.getDeposits(force).pipe(
      switchMap((deposits) =>
        deposits.length
          ? forkJoin(deposits.map((deposit) => this.complete(deposit, force)))
          : of([]),
      ),
    );
  }

  /** Gives a deposit its balance and details, as far as they can be had. */
  complete(deposit: DepositModel, force = false): Observable<DepositModel> {
    return forkJoin([
      this.cache.getBalanceInfo(deposit.AccountNo, deposit.Currency).pipe(orElse(undefined)),
      this._details(deposit.ContractId, force).pipe(orElse(undefined)),
    ]).pipe(map(([balance, details]) => this._merge(deposit, balance, details)));
  }

  /** The deposit with its operations, which are asked for once unless `force` is set. */
  getDepositWithOperation(accountNo: string, force = false): Observable<DepositModel | undefined> {
    type Reply = ServiceValue & { OPERATIONS?: Rows<DepositOperationRecord> };
    return this.getStorage().pipe(
      switchMap((store) => {
        const deposit = store.StorageRaw.find(({ AccountNo }) => AccountNo === accountNo);
        if (!deposit || (deposit.Operation && !force)) return of(deposit);
        const request = this.createUserRequestBody('CB_GETDEPOSITOPERATIONHIST', {
          ACCOUNTNO: accountNo,
        });
        return this.bank.call<Reply | undefined>(...request).pipe(
          map((value) => {
            if (value?.ERRORCODE !== 0) return deposit;
            const operations = DepositOperationModel.prepareData(value.OPERATIONS);
            // The store may hold newer models by now.
            deposit.setOperation(operations);
            store.initDepositOperations(deposit, operations);
            return deposit;
          }),
        );
      }),
    );
  }

  /** The deposits that the client may open. */
  getDepositProducts(): Observable<DepositProductDescription[] | undefined> {
    type Reply = ServiceValue & { DEPOSITS?: Rows<DepositProductRecord> };
    return this.bank
      .call<Reply | undefined>(...this.createUserRequestBody('CB_GETDEPOSITLIST_V2'))
      .pipe(
        map((value) =>
          value?.ERRORCODE === 0
            ? rowsOf(value.DEPOSITS).map((row) => mapDepositProduct(row))
            : undefined,
        ),
      );
  }

  /** The conditions of one product. */
  getDeposit(type: string): Observable<DepositProductRecord> {
    return this._ask('CB_GETDEPOSITOPTIONS', { DEPOSITTYPE: type });
  }

  getDepositAllMoney(type: string): Observable<DepositAllMoney> {
    const fields = { DEPOSITTYPE: type, LANG: CoreConstants.Localization };
    return this.bank
      .callWithResult<DepositAllMoney>('CB_GETDEPOSITALLMONEY', fields, WithoutInfoType)
      .pipe(map(approvedValue));
  }

  calculateIncome(type: string, amount: number): Observable<DepositIncome> {
    const fields = { DEPOSITTYPE: type, LANG: CoreConstants.Localization, SUM: amountText(amount) };
    return this.bank.call('CB_GETDEPOSITPROBABLEPERCENT', fields, WithoutInfoType);
  }

  /** The contract of a deposit that is about to be opened. */
  doGetDepositFile(type: string, amount: number, debitAccount: string): Observable<DepositFile> {
    const fields = { TYPE: type, REMAIN: amountText(amount), DEBITACCOUNT: debitAccount };
    return this.bank.call('CB_GETDEPOSITFILE', fields, { ...WithoutDataType, isDocument: true });
  }

  /** Opens a deposit. `contract` is "1" when the client has agreed to the rules. */
  createDeposit(
    type: string,
    amount: number,
    debitAccount: string,
    contract: '0' | '1',
  ): Observable<DepositCreated | undefined> {
    const fields = {
      TYPE: type,
      REMAIN: amountText(amount),
      DEBITACCOUNT: debitAccount,
      CONTRACT: contract,
    };
    const order = this.bank.orderWithResult<DepositCreated['Value']>(
      ...this.createUserRequestBody('CB_CREATEDEPOSIT', fields),
    );
    const store = this.DepositStorage;
    store.Created = undefined;
    order.pipe(catchError(() => EMPTY)).subscribe((created) => (store.Created = created));
    return afterOrder(order, () => this._forgetDeposits(debitAccount));
  }

  /** Closes a deposit and delivers what the bank adds to its yes, if anything. */
  closeDeposit(receivingAccount: string, depositAccountNo: string): Observable<unknown> {
    const order = this.bank.order<(ServiceValue & { RESULT?: unknown }) | undefined>(
      'CB_CLOSEDEPOSIT',
      {
        SELECTACCOUNT: receivingAccount,
        DEPOSITACCOUNTNO: depositAccountNo,
        LANG: CoreConstants.Localization,
      },
      {
        ...WithoutDataType,
        // Neither an approval around it nor an empty value says that the deposit is closed.
        test: (value) => (value?.RESULT || String(value?.ERRORCODE) === '0' ? 'done' : 'unknown'),
      },
    );
    return afterOrder(order, () => this._forgetDeposits(depositAccountNo, receivingAccount)).pipe(
      map((value) => value?.RESULT),
    );
  }

  /** The answer to the last opening of this session, if the bank approved it. */
  getDepositCreated(): DepositCreated | undefined {
    return this.DepositStorage.Created;
  }

  setDepositCreated(created: DepositCreated | undefined): void {
    this.DepositStorage.Created = created;
  }

  private _details(
    contractId: string,
    force: boolean,
  ): Observable<DepositVolatileInfoModel | undefined> {
    return this.cache
      .read(
        KeyMarks.deposit + contractId,
        () => this.getDepositVolatileInfoFromServer(contractId),
        force,
      )
      .pipe(
        map((record) => (record?.ACCOUNTNO ? new DepositVolatileInfoModel(record) : undefined)),
      );
  }

  /** The caller's model may be older than the store's: both learn the news. */
  private _merge(
    deposit: DepositModel,
    balance?: BalanceAnswer,
    details?: DepositVolatileInfoModel,
  ): DepositModel {
    for (const model of new Set([deposit, this.DepositStorage.find(deposit.Id) ?? deposit])) {
      if (balance) model.setBalance(balanceOf(balance));
      Object.assign(model, details);
      model.AvailableActions = this._actions.getAvailableActions(model);
    }
    return deposit;
  }

  private _forgetDeposits(...changedAccounts: string[]): void {
    this.DepositStorage.Initialized = false;
    this.cache.clearDeposits();
    for (const account of changedAccounts) this.cache.removeBalance(account);
  }

  /** For the services that expect the language after their own fields. */
  private _ask<Value>(service: string, fields: Fields): Observable<Value> {
    return this.bank.call<Value>(service, { ...fields, LANG: CoreConstants.Localization });
  }
}

function amountText(amount: number): string {
  return String(roundAmount(amount));
}
