import { computed, inject, Signal, signal } from '@angular/core';
import { map } from 'rxjs';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { CreditService } from '@bank/loans/credit.service';
import { CreditOperationViewModel } from '@bank/loans/model/credit-operation-models';
import { Load } from '@bank/ui-kit/load/load';
import { groupOperationsByDate } from '../../model/credit-operation-date-group';
import { StatementRequestModel } from '../../model/statement-request-model';

/** So many operations are looked at first, and so many more with each "Показать ещё". */
const DISPLAY_STEP = 10;

const directions: Partial<Record<string, number>> = { incoming: 1, outgoing: -1 };

/** A loan's operations: loaded whole for the period, then shown and filtered on the phone. A field of a component. */
export class CreditList {
  private readonly _credits = inject(CreditService);
  private readonly _maxLength = signal(DISPLAY_STEP);

  /** All operations of the period, the newest first. */
  readonly operations = new Load(() => {
    const { Product, DateRange } = this._values();
    return this._credits.getCreditOperation(Product?.ContractNo ?? '', DateRange).pipe(
      map((records) =>
        CreditOperationViewModel.prepareData(records)
          .sort((first, second) => Number(first.OpDate) - Number(second.OpDate))
          .reverse(),
      ),
    );
  });

  /** Direction and search look at the window only. */
  readonly groups = computed(() => {
    const direction = directions[this._values().BalanceType ?? ''];
    const text = normalizeForSearch(this._searchText());
    const shown = this.operations
      .items()
      .slice(0, this._maxLength())
      .filter(({ PaySum }) => !direction || Math.sign(PaySum?.VALUE ?? 0) === direction)
      .filter(({ OperationTitle }) => normalizeForSearch(OperationTitle).includes(text));
    return groupOperationsByDate(shown);
  });
  readonly hasOlder = computed(() => this.operations.items().length > this._maxLength());

  constructor(
    private readonly _values: Signal<StatementRequestModel>,
    private readonly _searchText: Signal<string>,
  ) {}

  getCreditItems(): void {
    this._maxLength.set(DISPLAY_STEP);
    this.operations.loadAnew();
  }

  showMoreCreditGroups(): void {
    this._maxLength.update((length) => length + DISPLAY_STEP);
  }
}
