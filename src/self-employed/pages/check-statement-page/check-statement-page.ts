/*
 * Loads an account's incoming payments, narrows them by title and shows them in portions until one
 * is picked for a receipt. Each entry takes the account from the shared manager, builds a new
 * filter and loads again. A load turns the filter into a request, reads the client's INN, fetches
 * the matching payments and then drops a pick they no longer offer. Search and portions work on
 * the loaded list without another request; the pick lives in the manager, where the rows set it.
 */
import { Component, computed, inject, signal, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { switchMap, tap } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { DateRangePresetName } from '@bank/forms/pickers/date/date-range-presets';
import { StatementFilterModel } from '@bank/history/model/statement-filter-model';
import { StatementItemModel } from '@bank/history/model/statement-item-model';
import { StatementRequestModel } from '@bank/history/model/statement-request-model';
import { StatementFilterModalComponent } from '@bank/history/widgets/filter-modal/statement-filter-modal';
import { StatementSkeletonComponent } from '@bank/history/widgets/product-statement/statement-skeleton';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SelfEmployedCheckCreateFormManagerService } from '../../check-create-form-manager.service';
import { OwnInn } from '../../own-inn';
import { SectionMain, SectionNavigation } from '../../section-navigation';
import { FilterChipsComponent } from '../../widgets/filter-chips/filter-chips';
import { CheckStatementGroupComponent } from './check-statement-group';

/**
 * How many payments are shown at first, and how many more each "show more" adds.
 */
const STEP = 20;

/** What has come in on an account, to pick the payment for a receipt. */
@Component({
  imports: [
    CheckStatementGroupComponent,
    EmptyStateComponent,
    FilterChipsComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    StatementSkeletonComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './check-statement-page.html',
  styleUrl: './check-statement-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedCheckStatementPageComponent {
  private readonly _manager = inject(SelfEmployedCheckCreateFormManagerService);
  private readonly _inn = inject(OwnInn);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(SectionNavigation);

  protected readonly product = signal<AccountModel | null>(null);
  /**
   * untracked keeps signals read inside the view model's constructor from becoming dependencies,
   * so a new view model is made only when the product changes.
   */
  protected readonly account = computed(() => {
    const product = this.product();
    return product && untracked(() => new AccountViewModel(product));
  });
  /** Money that comes in is all this page is about: the client can neither see nor drop that filter. */
  protected readonly filter = signal<StatementFilterModel | null>(null);
  protected readonly chips = computed(
    () =>
      this.filter()?.filterBarItems.filter(({ Control }) => Control.Name !== 'BalanceType') ?? [],
  );
  protected readonly hasChips = computed(() => this.chips().some(({ showBar }) => showBar));
  private readonly _search = signal('');
  private readonly _maxLength = signal(STEP);

  /**
   * The second argument answers false whatever the list holds, so an empty list is not singled out
   * there.
   */
  protected readonly operations = new Load(
    () => {
      // Built before the INN is read, so the request holds the filter as it stood when the load
      // began.
      const request = this._request();
      return this._inn.read().pipe(
        switchMap((inn) => this._manager.getMatchStatement(inn, request)),
        tap((operations) => this._dropLostPick(operations)),
      );
    },
    () => false,
  );
  /**
   * The search matches part of a title, with both sides normalised alike. An empty text is
   * included in every title, so it filters nothing out.
   */
  private readonly _found = computed(() => {
    const text = normalizeForSearch(this._search()).trim();
    return this.operations.items().filter(({ Title }) => normalizeForSearch(Title).includes(text));
  });
  /** The newest first. */
  protected readonly items = computed(() => this._found().slice(-this._maxLength()).reverse());
  /**
   * Strictly greater: with a limit of 20, 20 found payments need no button and 21 do.
   */
  protected readonly isShowMoreVisible = computed(() => this._found().length > this._maxLength());
  protected readonly hasPick = computed(
    () => !!this.operations.value() && !!this._manager.getIntermediateStatement(),
  );

  ionViewWillEnter(): void {
    const account = this._manager.accountForStatement;
    // Opened by its address: the client chooses the account first.
    if (!account) return this._navigation.replace(`${SectionMain}/check-create/statement`);
    // Account and filter are set before the load, because _request() reads the filter. Coming back
    // to the page therefore starts from a new filter and fresh payments.
    this.product.set(account);
    this.filter.set(this._makeFilter(account));
    this.loadAnew();
  }

  /**
   * A new list starts from the first portion again, even if showMore() had raised the limit to 60.
   */
  protected loadAnew(): void {
    this._maxLength.set(STEP);
    this.operations.loadAnew();
  }

  protected showMore(): void {
    this._maxLength.update((length) => length + STEP);
  }

  protected showFilter(): void {
    const filter = this.filter();
    if (!filter) return;
    const modal = openModal(
      this._modals,
      StatementFilterModalComponent,
      [filter, false, false],
      AsSheet,
    );
    filter.IsSelect = true;
    modal?.content.submit.subscribe(() => {
      modal.close();
      this.loadAnew();
    });
    // However the sheet is closed, the form is filled from the filter the sheet holds. The
    // incoming type is set after that, so whatever the model brought in cannot widen the list to
    // outgoing payments.
    modal?.onClose.subscribe(() => {
      filter.fromModel(modal.content.previosFilter);
      filter.setFormValue('BalanceType', 'incoming');
    });
  }

  protected create(): void {
    if (!this.hasPick()) return;
    // Settled in the manager before navigating, since the next page looks there for its payment as
    // soon as it is created.
    this._manager.setActuallStatement();
    this._navigation.open(`${SectionMain}/check-create/statement/create`);
  }

  private _makeFilter(product: AccountModel): StatementFilterModel {
    const request = new StatementRequestModel(product);
    request.Ranges = [
      DateRangePresetName.week,
      DateRangePresetName.month,
      DateRangePresetName.quarter,
    ];
    const filter = new StatementFilterModel(request);
    // Set before the subscription below, so this first value does not start a load through it;
    // ionViewWillEnter() starts the first one itself.
    filter.setFormValue('BalanceType', 'incoming');
    filter.OnChangeResetItemBar.subscribe(() => this.loadAnew());
    return filter;
  }

  private _request(): StatementRequestModel {
    const request = this.filter()?.toModel().copy() ?? new StatementRequestModel();
    // The text is taken over only when a load starts, so the title search goes with the loaded
    // request and not with what is still being typed in the filter.
    this._search.set(request.Search ?? '');
    return request;
  }

  /** What was picked in another account or period, or has its receipt by now, is no choice any more. */
  private _dropLostPick(operations: readonly StatementItemModel[]): void {
    // If payment 7 is picked, it survives only when the new list has a 7 without a receipt. If 7
    // is absent or already registered, the pick is cleared and hasPick() turns false.
    const id = this._manager.getIntermediateStatement()?.selfEmployedCheckId;
    const isOffered = operations.some(
      (operation) => !operation.incomeRegister && operation.selfEmployedCheckId === id,
    );
    if (!isOffered) this._manager.setIntermediateStatement(null);
  }
}
