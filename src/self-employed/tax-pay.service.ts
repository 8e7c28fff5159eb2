import { inject, Service } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  forkJoin,
  map,
  Observable,
  of,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { endOfDay } from '@bank/core/dates/calendar';
import { compareAmounts } from '@bank/core/money/kopecks';
import { orElse } from '@bank/core/reactive/or-else';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { HistoryService } from '@bank/history/history.service';
import { HistoryItemModel } from '@bank/history/model/history-item-model';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { hasFailed } from '@bank/history/model/operation-status';
import {
  SelfEmployedPaymentDocumentModel,
  SelfEmployedPaymentDocumentType,
} from './model/payment-document-model';
import { SelfEmployedAccrualsAndDebtsRecord } from './model/records';
import { SelfEmployedService } from './self-employed.service';

const { TAX, DEBT, PENALTY } = SelfEmployedPaymentDocumentType;

/** The document that a list hands to the payment page, and what has been paid in this session. */
@Service()
export class SelfEmployedTaxPayService {
  document: SelfEmployedPaymentDocumentModel | null = null;
  /** Transactions of the bank, by kind and source of the documents that they pay. */
  private readonly _paid = new Map<string, string>();
  private readonly _service = inject(SelfEmployedService);
  private readonly _history = inject(HistoryService);
  private readonly _untilSessionEnds = untilSessionEnds();

  constructor() {
    onSessionEnd(() => {
      this.document = null;
      this._paid.clear();
    });
  }

  /** Remembers a payment that the bank has approved, whether or not the tax service ever hears of it. */
  markPaid({ type, sourceId }: SelfEmployedPaymentDocumentModel, transactionId: string): void {
    this._paid.set(keyOf(type, sourceId), transactionId);
  }

  /** Tells the tax service which transaction pays a document; answers whether it knows now. */
  report({ type, sourceId }: SelfEmployedPaymentDocumentModel, id: string): Observable<boolean> {
    const report =
      type === TAX ? this._service.payTaxCharge(sourceId, id) : this._service.payDebt(sourceId, id);
    return report.pipe(
      take(1),
      timeout(GIVE_UP_AFTER),
      map(() => true),
      defaultIfEmpty(false),
      catchError(() => of(false)),
      this._untilSessionEnds(),
    );
  }

  /**
   * The transaction that pays a document, by the bank's own history: the tax service may have missed
   * the report of an earlier session, and then hears of it again.
   */
  findPayment(document: SelfEmployedPaymentDocumentModel): Observable<string | undefined> {
    // Not to the present moment: a phone whose clock is slow would miss what has just been paid.
    return this._history.getHistoryPaymentOrder(document.createdAt, endOfDay(new Date())).pipe(
      map((orders) =>
        orders.filter(
          ({ Id, Status, IS_BUDGET_PAYMENT: isBudget }) =>
            Id && !hasFailed(Status) && String(isBudget) !== 'false',
        ),
      ),
      switchMap((orders) =>
        orders.length
          ? forkJoin(orders.map((order) => this._detailsOf(order, document.amount)))
          : of([]),
      ),
      map(
        (orders) => orders.find((order) => order?.FIELD_24?.includes(document.documentIndex))?.Id,
      ),
      tap((id) => {
        if (!id) return;
        this.markPaid(document, id);
        this.report(document, id).subscribe();
      }),
    );
  }

  /** The charges and debts of the tax service, with this session's payments laid over them. */
  withPayments(
    record: SelfEmployedAccrualsAndDebtsRecord | null,
  ): SelfEmployedAccrualsAndDebtsRecord | null {
    if (!record) return null;
    const paid = <Entry extends { id: string; statementId?: string }>(
      entry: Entry,
      ...types: SelfEmployedPaymentDocumentType[]
    ): Entry => ({ ...entry, statementId: entry.statementId || this._payment(entry.id, types) });
    return {
      ...record,
      taxChargeList: record.taxChargeList.map((charge) => paid(charge, TAX)),
      krsbList: record.krsbList.map((debt) => paid(debt, DEBT, PENALTY)),
    };
  }

  /** The transaction that pays a document: as the tax service knows it, or as this session does. */
  paymentOf(
    { type, sourceId }: SelfEmployedPaymentDocumentModel,
    accruals: SelfEmployedAccrualsAndDebtsRecord | null,
  ): string | undefined {
    const entries = (type === TAX ? accruals?.taxChargeList : accruals?.krsbList) ?? [];
    const entry = entries.find(({ id }) => id === sourceId);
    return entry?.statementId || this._payment(sourceId, [type]);
  }

  /** An order of another sum can't have paid the document, which needn't wait for its details. */
  private _detailsOf(
    { Id = '', Amount }: HistoryItemModel,
    due: number,
  ): Observable<OperationDetailsModel | null> {
    const details = this._history.getById(Id);
    const isOther = !!Amount && compareAmounts(Math.abs(Amount), due) !== 0;
    return isOther ? details.pipe(orElse(null)) : details;
  }

  private _payment(
    sourceId: string,
    types: readonly SelfEmployedPaymentDocumentType[],
  ): string | undefined {
    return types.map((type) => this._paid.get(keyOf(type, sourceId))).find(Boolean);
  }
}

function keyOf(type: SelfEmployedPaymentDocumentType, sourceId: string): string {
  return `${type} ${sourceId}`;
}
