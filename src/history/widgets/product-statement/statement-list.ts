import { computed, DestroyRef, inject } from '@angular/core';
import { map, Observable, Subscription, tap } from 'rxjs';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { parseAmount } from '@bank/core/money/kopecks';
import { ProductType } from '@bank/core/products/product-enums';
import { CashbackLoyaltyService } from '@bank/loyalty/cashback-loyalty.service';
import { BonusOperationModel } from '@bank/loyalty/model/bonus-operation-model';
import { Load } from '@bank/ui-kit/load/load';
import { bonusOf } from '../../model/bonus-of';
import { StatementRecord } from '../../model/statement-record';
import { StatementRequest } from '../../model/statement-request-model';
import { StatementService } from '../../statement.service';
import { VendorCompletionService } from '../../vendor-completion.service';

/** What a list was asked for. Its next pages, its turnover and its file ask the same. */
export interface StatementQuery {
  request: StatementRequest;
  searchText: string;
  /** The flags, joined by "+". */
  searchType: string;
}

interface Pages {
  records: readonly StatementRecord[];
  /** Where the next page begins. */
  pageTime?: string;
  hasNext: boolean;
}

/** The bank's statement of a product, page by page, with bonuses and vendors' data. A field of a component. */
export class StatementList {
  private readonly _statements = inject(StatementService);
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _vendors = inject(VendorCompletionService);
  private _query: StatementQuery = { request: {}, searchText: '', searchType: '' };
  private _bonuses: readonly BonusOperationModel[] = [];
  /** The requests that only add to the rows of the present list. */
  private _extras = new Subscription();

  /** All pages so far; it is awaited and fails with the first one. */
  readonly pages = new Load(
    () => this._page(),
    ({ records }) => !records.length,
  );
  readonly nextPage = new Load<unknown>(() =>
    this._page(this.pages.value()).pipe(tap((pages) => this.pages.set(pages))),
  );
  /** What was spent in the period; asked for accounts only. */
  readonly spent = new Load(() => {
    const { request, searchText, searchType } = this._query;
    return this._statements
      .getExpensesCB(request, searchText, searchType)
      .pipe(map((value) => parseAmount(value?.SPENT)));
  });
  readonly items = computed(() => this.pages.value()?.records ?? []);
  readonly hasNext = computed(() => !!this.pages.value()?.hasNext);

  constructor() {
    inject(DestroyRef).onDestroy(() => this._extras.unsubscribe());
  }

  get query(): StatementQuery {
    return this._query;
  }

  /** Begins another list. Whatever is still on its way for the former one counts no more. */
  getItems(query: StatementQuery): void {
    this._query = query;
    this._bonuses = [];
    this._extras.unsubscribe();
    this._extras = new Subscription();
    this.nextPage.set(null);
    this.pages.loadAnew();
    if (query.request.TokenType === ProductType.account) this.spent.loadAnew();
    this._askBonuses(query.request);
  }

  /** After a failure this asks for the same page again. */
  showMore(): void {
    if (this.hasNext() && !this.nextPage.isAwaited) this.nextPage.load();
  }

  private _page(before?: Pages): Observable<Pages> {
    const { request, searchText, searchType } = this._query;
    return this._statements
      .getStatementsCB(request, !!before, before?.pageTime, searchText, searchType)
      .pipe(
        map(({ operations, hasNext }) => {
          const records = operations.map((row) => new StatementRecord(row, request));
          this._mark(records);
          this._extras.add(this._vendors.setVXData(records).subscribe());
          return {
            records: [...(before?.records ?? []), ...records],
            // Without a time the bank would begin again from the top.
            pageTime: operations.at(-1)?.VALUEDATE ?? before?.pageTime,
            hasNext,
          };
        }),
      );
  }

  private _askBonuses({
    TokenType,
    AccountId,
    PrimaryAccountNumber,
    DateRange,
  }: StatementRequest): void {
    const isCard = TokenType === ProductType.card;
    const lines$ = this._loyalty.getBonusStatementHistory({
      accountNo: isCard ? PrimaryAccountNumber : AccountId,
      hashPan: isCard ? AccountId : undefined,
      dateFrom: toIsoDateLocal(DateRange?.From),
      dateTo: toIsoDateLocal(DateRange?.To),
    });
    this._extras.add(
      lines$.subscribe({
        next: (lines) => {
          this._bonuses = lines;
          this._mark(this.items());
        },
        // The rows are right without their marks.
        error: () => undefined,
      }),
    );
  }

  private _mark(records: readonly StatementRecord[]): void {
    for (const record of records) record.CashbackInfo = bonusOf(record, this._bonuses);
  }
}
