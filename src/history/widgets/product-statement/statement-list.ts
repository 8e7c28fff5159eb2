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
import { StatementPage } from '../../model/statement-row';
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
    this._askSpent();
    this._askBonuses(query.request);
  }

  /** After a failure this asks for the same page again. */
  showMore(): void {
    if (this.hasNext() && !this.nextPage.isAwaited) this.nextPage.load();
  }

  /** Looks for newer operations behind the rows. A client who has read on keeps her place. */
  renew(): void {
    const mayReplace = (): boolean =>
      this.pages.state() === 'ready' && !this.nextPage.value() && !this.nextPage.isAwaited;
    if (!mayReplace()) return;
    this._extras.add(
      this._ask(undefined, true).subscribe({
        next: (page) => {
          const [newest, shown] = [page.operations.at(0)?.BACKID, this.items().at(0)?.BackId];
          if (!mayReplace() || String(newest) === String(shown)) return;
          this.pages.set(this._take(page));
          this._askSpent();
        },
        // The rows are as right as before.
        error: () => undefined,
      }),
    );
  }

  private _page(before?: Pages): Observable<Pages> {
    return this._ask(before).pipe(map((page) => this._take(page, before)));
  }

  private _ask(before?: Pages, isOptional?: boolean): Observable<StatementPage> {
    const { request, searchText, searchType } = this._query;
    const { pageTime } = before ?? {};
    return this._statements.getStatementsCB(
      request,
      !!before,
      pageTime,
      searchText,
      searchType,
      isOptional,
    );
  }

  private _take({ operations, hasNext }: StatementPage, before?: Pages): Pages {
    const records = operations.map((row) => new StatementRecord(row, this._query.request));
    this._mark(records);
    this._extras.add(this._vendors.setVXData(records).subscribe());
    return {
      records: [...(before?.records ?? []), ...records],
      // Without a time the bank would begin again from the top.
      pageTime: operations.at(-1)?.VALUEDATE ?? before?.pageTime,
      hasNext,
    };
  }

  private _askSpent(): void {
    if (this._query.request.TokenType === ProductType.account) this.spent.loadAnew();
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
