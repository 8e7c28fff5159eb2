import {
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map, tap } from 'rxjs';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StatementPeriodComponent } from '@bank/history/widgets/product-statement/statement-period';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { CashbackLoyaltyService } from '../../cashback-loyalty.service';
import { BonusFlow, BonusHistoryPage } from '../../model/bonus-history-entry-model';
import { BonusHistoryFilterModel } from '../../model/bonus-history-filter-model';
import { bonusText } from '../../model/bonus-text';
import { BonusStatementGroupComponent } from '../../widgets/bonus-statement/bonus-statement-group';

/** Every movement of the client's bonuses, by period and kind, page by page. */
@Component({
  imports: [
    BonusStatementGroupComponent,
    IonContent,
    LoadComponent,
    LoadFailureComponent,
    LoaderComponent,
    NewHeaderComponent,
    SpinnerComponent,
    StatementPeriodComponent,
    UiButtonComponent,
  ],
  templateUrl: './bonus-history-page.html',
  styleUrl: './bonus-history-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BonusHistoryPageComponent {
  private readonly _loyalty = inject(CashbackLoyaltyService);

  protected readonly filter = new BonusHistoryFilterModel();
  /** The entries so far, with the figures of the last answer. */
  protected readonly history = new Load(
    () => this._loyalty.getCashbackHistory(this.filter.toModel()),
    ({ Operations }) => !Operations.length,
  );
  protected readonly nextPage = new Load(() => this._readNextPage());
  /** Without them each kind has a picture of its own. */
  protected readonly icons = new Load(() => this._loyalty.getCashbackHistoryIcon());

  protected readonly entries = computed(() => this.history.value()?.Operations ?? []);
  /** The sums stay while another kind is awaited. */
  protected readonly sums = linkedSignal<
    BonusHistoryPage | undefined,
    BonusHistoryPage | undefined
  >({
    source: this.history.value,
    computation: (page, before) => page ?? before?.value,
  });
  private readonly _isNewPeriod = signal(true);
  protected readonly periodSpentLoader = computed(
    () => this._isNewPeriod() && this.history.isAwaited,
  );
  protected readonly paginationLoader = computed(() => this._isPaging() && this.nextPage.isAwaited);
  private readonly _isPaging = signal(false);
  /** Money has moved since the page was entered. */
  private _isOutdated = false;
  protected readonly bonusText = bonusText;

  constructor() {
    this.history.load();
    this.icons.load();
    onMoneyMoved(() => {
      this._isOutdated = true;
      this._loadAnew();
    });
  }

  /**
   * The page lives on behind a tab, and must list a conversion when the client is back: right after
   * the order, or a lost answer to it, the bank may not have known of it yet.
   */
  ionViewWillEnter(): void {
    if (this._isOutdated) this._loadAnew();
    this._isOutdated = false;
  }

  protected onChangePeriod(): void {
    this._isNewPeriod.set(true);
    this._loadAnew();
  }

  protected onChangeBonusTypeFilter({ Value }: SelectItemModel<BonusFlow>): void {
    if (Value === this.filter.bonusType) return;
    this.filter.setFormValue('BonusType', Value);
    // Before a period has had its answer, the sum at hand is that of the former one.
    if (this.history.value()) this._isNewPeriod.set(false);
    this._loadAnew();
  }

  protected showMore(): void {
    this._isPaging.set(true);
    this.nextPage.load();
  }

  private _loadAnew(): void {
    // A page that is on its way would follow the wrong entries.
    this._isPaging.set(false);
    this.nextPage.set(undefined);
    this.history.loadAnew();
  }

  private _readNextPage() {
    const shown = this.entries();
    const query = { ...this.filter.toModel(), nextPages: shown.length + 1 };
    return this._loyalty.getCashbackHistory(query).pipe(
      tap((page) => this.history.set({ ...page, Operations: [...shown, ...page.Operations] })),
      map(() => undefined),
    );
  }
}
