import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { map, switchMap, tap } from 'rxjs';
import { DateRange } from '@bank/core/dates/date-range';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { StatementSkeletonComponent } from '@bank/history/widgets/product-statement/statement-skeleton';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { SelfEmployedIncomeFilterModel } from '../../model/income-filter-model';
import { SelfEmployedIncomeRequestModel } from '../../model/income-request-model';
import { SelfEmployedReceiptModel } from '../../model/receipt-model';
import { OwnInn } from '../../own-inn';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { SelfEmployedService } from '../../self-employed.service';
import { FilterChipsComponent } from '../filter-chips/filter-chips';
import { SelfEmployedIncomeFilterModalComponent } from './income-filter-modal';
import { SelfEmployedIncomeGroupComponent } from './income-group';

const STEP = 20;

/** The receipts of a period with their filter, and the way to a new one. */
@Component({
  selector: 'self-employed-income-list',
  imports: [
    FilterChipsComponent,
    LoadComponent,
    SelfEmployedIncomeGroupComponent,
    StatementSkeletonComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './income-list.html',
  styleUrl: './income-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedIncomeListComponent {
  private readonly _service = inject(SelfEmployedService);
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _inn = inject(OwnInn);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);

  protected readonly filter = signal<SelfEmployedIncomeFilterModel | undefined>(undefined);
  /** The search as the receipts on the screen are narrowed by it. */
  private readonly _search = signal('');
  private readonly _shownCount = signal(STEP);

  protected readonly receipts = new Load(
    () =>
      this._inn.read().pipe(
        tap((inn) => this.filter() ?? this._makeFilter(inn)),
        switchMap((inn) => this._service.getIncome(this._question(inn).toDto())),
        map((records) => records.map((record) => new SelfEmployedReceiptModel(record))),
      ),
    // What an empty list means is said below, also for a search without a match.
    () => false,
  );
  private readonly _found = computed(() => {
    const text = normalizeForSearch(this._search()).trim();
    return this.receipts
      .items()
      .filter(({ services }) =>
        text ? services.some(({ name }) => normalizeForSearch(name).includes(text)) : true,
      );
  });
  protected readonly items = computed(() => this._found().slice(-this._shownCount()).reverse());
  protected readonly isShowMoreVisible = computed(() => this._found().length > this._shownCount());

  constructor() {
    this.receipts.load();
  }

  newIncome(): void {
    this._manager.draft = null;
    this._navigation.open(`${SectionMain}/check-create`);
  }

  showMore(): void {
    this._shownCount.update((count) => count + STEP);
  }

  showFilter(): void {
    const filter = this.filter();
    if (!filter) return;
    const modal = openModal(this._modals, SelfEmployedIncomeFilterModalComponent, [filter]);
    modal?.content.submit.subscribe(() => {
      modal.close();
      this.receipts.loadAnew();
    });
    // Only when the client dismisses it: after a button the filter holds what they want.
    modal?.onClose.subscribe(() => filter.fromModel(modal.content.previosFilter));
  }

  /** The filter as it stands, in an object of its own: the request widens the period it is given. */
  private _question(inn: string): SelfEmployedIncomeRequestModel {
    const question = new SelfEmployedIncomeRequestModel(inn);
    const filter = this.filter();
    if (!filter) return question;
    const { dateRange, search } = filter.toModel();
    question.dateRange = new DateRange({ from: dateRange.From, to: dateRange.To });
    this._search.set(search);
    filter.searchControl.PrevValue = search;
    return question;
  }

  private _makeFilter(inn: string): void {
    const request = new SelfEmployedIncomeRequestModel(inn);
    request.ranges = [
      DateRangePresetName.week,
      DateRangePresetName.month,
      DateRangePresetName.quarter,
    ];
    const filter = new SelfEmployedIncomeFilterModel(request);
    filter.OnChangeResetItemBar.subscribe(() => this.receipts.loadAnew());
    this.filter.set(filter);
  }
}
