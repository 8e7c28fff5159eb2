import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { addCalendarMonths, isSameDay } from '@bank/core/dates/calendar';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { CreditService } from '@bank/loans/credit.service';
import { CreditCaseDto } from '@bank/loans/model/credit-case-dto';
import { CreditModel } from '@bank/loans/model/credit-model';
import { ProductCache } from '@bank/products/product-cache';
import { CreditCaseModel } from './model/credit-case-model';

type CaseRecords = CreditCaseDto[] | undefined;

/** The client's applications, and the contracts that wait to be concluded. */
@Service()
export class CreditCaseSearchService {
  private readonly _cache = inject(ProductCache);
  private readonly _credits = inject(CreditService);
  private readonly _events = inject(GlobalEventService);
  /** Applications whose money the kept balances include. */
  private readonly _settled = new Set<CreditCaseModel['CaseId']>();

  constructor() {
    onSessionEnd(() => this._settled.clear());
  }

  /** What is still under way, by the bank's latest word. A loan that has been paid out stands among the loans. */
  getOpenCases(): Observable<CreditCaseModel[]> {
    return this._getLists(true).pipe(
      map(([cases, contracts]) => {
        const all = [
          ...CreditCaseModel.prepareData(cases),
          ...CreditCaseModel.prepareData(contracts, true),
        ];
        this._noticePayOuts(all.filter(({ IsPaidOut }) => IsPaidOut));
        return all.filter(({ IsPaidOut }) => !IsPaidOut);
      }),
    );
  }

  /**
   * The case with this identifier, in whichever letters; the contract where there is one, too. The
   * kept lists serve, and the bank is asked about a case that they lack.
   */
  getCreditCase(id: string | null, force = false): Observable<CreditCaseModel | undefined> {
    const wanted = id?.toUpperCase();
    return this._getLists(force).pipe(
      switchMap(([cases, contracts]) => {
        const isWanted = ({ CaseId }: { CaseId?: unknown }): boolean => String(CaseId) === wanted;
        const contract = contracts?.find(isWanted);
        const record = contract ?? cases?.find(isWanted);
        if (record) return of(new CreditCaseModel(record, !!contract));
        if (!force) return this.getCreditCase(id, true);
        // A list without an answer must not read as "there is no such case".
        if (!cases || !contracts) throw HttpError.create(EmptyErrorText);
        return of(undefined);
      }),
    );
  }

  private _getLists(force: boolean): Observable<[CaseRecords, CaseRecords]> {
    return forkJoin([
      this._credits.getCreditCaseList(force),
      this._credits.getConcludeContractList(force),
    ]);
  }

  /** Loans and balances that were read before the bank paid a loan out are read anew. */
  private _noticePayOuts(paidOut: readonly CreditCaseModel[]): void {
    const unsettled = paidOut.filter(({ CaseId }) => !this._settled.has(CaseId));
    if (!unsettled.length) return;
    this._credits.getCreditsWithoutCards().subscribe({
      next: (loans) => {
        for (const { CaseId } of unsettled) this._settled.add(CaseId);
        if (!unsettled.some((one) => isNews(one, loans))) return;
        // It may be a credit card, which stands among the cards, too.
        this._cache.clearCards();
        this._events.triggerEvent({ type: GlobalEventType.TransactionComplete });
      },
      // The page shows by itself that there are no loans.
      error: () => undefined,
    });
  }
}

/**
 * Whether something may have been read before this loan was paid out: on that very day, or while the
 * list lacks it. After a month it lacks the loan because that has been repaid.
 */
function isNews({ ContractNO, ContractDate }: CreditCaseModel, loans: CreditModel[]): boolean {
  const today = new Date();
  const loan = loans.find(({ ContractNo }) => ContractNo === ContractNO);
  if (loan) return isSameDay(loan.CreateDate ?? undefined, today);
  return !!ContractDate && addCalendarMonths(ContractDate, 1) > today;
}
