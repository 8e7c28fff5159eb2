import {
  Component,
  computed,
  effect,
  inject,
  input,
  OnChanges,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable } from 'rxjs';
import { isSameDay } from '@bank/core/dates/calendar';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductType } from '@bank/core/products/product-enums';
import { reasonOf } from '@bank/core/requests/reason-of';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { ProductCache } from '@bank/products/product-cache';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { FilterOptionsCss, ProductStatementCss } from '@bank/ui-kit/shared-css/shared-css';
import { isSamePeriod, StatementFilterModel } from '../../model/statement-filter-model';
import {
  CashFlowFlag,
  CreditStatementKind,
  StatementProduct,
  StatementRequestModel,
} from '../../model/statement-request-model';
import { CreditOperationHistoryGroupComponent } from '../credit-history/credit-operation-history-group';
import { StatementGroupComponent } from '../statement-group/statement-group';
import { CreditList } from './credit-list';
import { editFilter } from './edit-filter';
import { StatementFiles } from './statement-files';
import { StatementList } from './statement-list';
import { StatementPeriodComponent } from './statement-period';
import { StatementSkeletonComponent } from './statement-skeleton';

/** The filters of one mode, which have no chip in the other: they don't act there. */
const CREDIT_FILTERS = /^(BalanceType|TransferType)$/;
const STATEMENT_FILTERS = /^OperType/;

/**
 * The operations of one product with their filter, search and PDF file. Cards, accounts and deposits
 * show the bank's statement; loans their own history; a credit card either, as the client chooses.
 */
@Component({
  selector: 'product-statement',
  imports: [
    CreditOperationHistoryGroupComponent,
    EmptyStateComponent,
    FilterOptionsCss,
    LoaderComponent,
    LoadFailureComponent,
    ProductStatementCss,
    SearchControl,
    StatementGroupComponent,
    StatementPeriodComponent,
    StatementSkeletonComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './product-statement.html',
  styleUrl: './product-statement.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductStatementComponent implements OnChanges {
  /** A model or a view model. A new object of the same product changes nothing. */
  readonly product = input<StatementProduct | null>();
  /** The buttons of the page's header: "pdf" asks for the file, anything else for the filter. */
  readonly eventEmitter = input<Observable<string> | null>();
  /** The page's own load has failed: nothing is asked for until the client tries again. */
  readonly errorLoad = input(false);
  readonly toTransfer = output();
  /** Both links of the empty list raise this one. */
  readonly toPayment = output();

  private readonly _modals = inject(ModalService);

  protected readonly FAILED = 'Что-то пошло не так. Попробуйте позже.';
  protected readonly reasonOf = reasonOf;
  protected readonly filter = signal<StatementFilterModel | undefined>(undefined);
  /** The filter's values as the list on the screen was loaded with them. */
  protected readonly applied = signal(new StatementRequestModel());
  private readonly _searchName = signal('');

  protected readonly statement = new StatementList();
  protected readonly credit = new CreditList(this.applied, this._searchName);
  protected readonly files = new StatementFiles();

  private readonly _kind = computed(() => this.applied().Product?.GroupName);
  protected readonly isCreditMode = computed(
    () =>
      isCredit(this._kind()) && this.applied().CreditStatmentType !== CreditStatementKind.account,
  );
  protected readonly isAccount = computed(
    () => this.applied().toDto().TokenType === ProductType.account,
  );
  /** Only the pages of cards and accounts answer the links of an empty list. */
  protected readonly offersPayment = computed(
    () => this._kind() === ProductType.card || this._kind() === ProductType.account,
  );
  protected readonly dateChanged = computed(() => {
    const filter = this.filter();
    return !!filter && !isSamePeriod(this.applied().DateRange, filter.dateRange);
  });
  protected readonly isFiltered = computed(
    () => this.dateChanged() || this.applied().flags.length > 0,
  );
  protected readonly creditStatementTypeTitle = computed(
    () =>
      this.filter()?.CreditStatementTypes.find(
        ({ Value }) => Value === this.applied().CreditStatmentType,
      )?.Name,
  );
  /** None for the period, which stands in a block of its own. */
  protected readonly chips = computed(() => {
    const [filter, idle] = [
      this.filter(),
      this.isCreditMode() ? STATEMENT_FILTERS : CREDIT_FILTERS,
    ];
    return filter?.filterNameBars.filter(
      (chip) => chip.showBarFilter && chip !== filter.dateRangeBar && !idle.test(chip.Control.Name),
    );
  });
  protected readonly isEmpty = computed(() =>
    this.isCreditMode()
      ? this.credit.operations.state() === 'ready' &&
        !this.credit.groups().length &&
        !this.credit.hasOlder()
      : this.statement.pages.isEmpty,
  );

  constructor() {
    effect((onCleanup) => {
      const pressed = this.eventEmitter()?.subscribe((button) =>
        untracked(() => (button === 'pdf' ? this.getPdfFile() : this.showFilter())),
      );
      onCleanup(() => pressed?.unsubscribe());
    });
    // The page lives on beneath a repeated payment, and must show it when the client is back.
    onMoneyMoved(() => this._renew());
    // Whoever comes back from another bank's application looks for the money sent from there.
    inject(ProductCache)
      .balancesRenewed$.pipe(takeUntilDestroyed())
      .subscribe(() => this.isCreditMode() || this.statement.renew());
  }

  ngOnChanges(): void {
    const [given, shown] = [this.product(), this.applied().Product];
    const isShown = given?.Id === shown?.Id && given?.GroupName === shown?.GroupName;
    if (!isShown && !this.errorLoad()) this.start();
  }

  getPdfFile(): void {
    const product = this.applied().Product;
    if (!product) return;
    if (this.isCreditMode()) this.files.download(product, this.applied(), this.credit.operations);
    else this.files.showPdfFile(product, this.statement.query);
  }

  showFilter(): void {
    const filter = this.filter();
    if (filter) editFilter(this._modals, filter, this.isCreditMode(), () => this.applyFilter());
  }

  protected start(): void {
    const product = this.product();
    if (!product) return;
    const request = new StatementRequestModel(product);
    request.Ranges = [
      DateRangePresetName.week,
      DateRangePresetName.month,
      DateRangePresetName.year,
    ];
    const filter = new StatementFilterModel(
      request,
      isCredit(product.GroupName),
      product.GroupName,
      product,
    );
    const search = filter.searchControl;
    search.ValueChanges.subscribe((text) => {
      search.ActiveSearchBtn = false;
      // An empty field over operations that are still narrowed would tell of too few.
      if (!text) this.clear(filter);
    });
    filter.OnChangeResetItemBar.subscribe(() => {
      if (!search.ShowSearchBar) this._searchName.set('');
      this.applyFilter();
    });
    this._searchName.set('');
    this.filter.set(filter);
    this.applyFilter();
  }

  protected applyFilter(): void {
    const values = this.filter()?.toModel().copy();
    if (!values) return;
    this.applied.set(values);
    this.load();
  }

  protected load(): void {
    if (this.isCreditMode()) return this.credit.getCreditItems();
    const values = this.applied();
    this.statement.getItems({
      request: values.toDto(),
      searchText: this._searchName(),
      searchType: values.flags.join('+'),
    });
  }

  protected setType(filter: StatementFilterModel, flag: CashFlowFlag): void {
    filter.setFormValue(`CashFlowType${flag}`, !this.applied().CashFlowType?.[flag]);
    this.applyFilter();
  }

  protected toSearch({ searchControl: search }: StatementFilterModel): void {
    const text = search.getValue()?.trim() ?? '';
    search.ActiveSearchBtn = true;
    search.ShowSearchBar = !!text;
    search.PrevValue = text;
    this._search(text);
  }

  protected clear({ searchControl: search }: StatementFilterModel): void {
    search.ShowSearchBar = false;
    if (this._searchName()) this._search('');
  }

  /** After midnight a list that has reached to today would end yesterday: it begins anew. */
  private _renew(): void {
    const filter = this.filter();
    if (!filter) return;
    const dayOfOpening = filter.dateRange.To;
    const reachesToIt = isSameDay(this.applied().DateRange?.To, dayOfOpening);
    if (reachesToIt && !isSameDay(dayOfOpening, new Date())) this.start();
    else this.load();
  }

  /** A loan's list follows the text by itself. */
  private _search(text: string): void {
    this._searchName.set(text);
    if (!this.isCreditMode()) this.load();
  }
}

function isCredit(kind: string | undefined): boolean {
  return kind === ProductType.credit || kind === ProductType.creditCard;
}
