import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { TemplateRouteResolver } from '@bank/history/template-route-resolver';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { SmartSearchCss } from '@bank/ui-kit/shared-css/shared-css';
import { TemplateListModel } from '../../model/template-list-model';
import { TemplateTypeConstants } from '../../model/template-type-constants';
import { NonAcceptService } from '../../non-accept.service';
import { TemplateService } from '../../template.service';
import { TemplateManagerService } from '../../template-manager.service';
import { TemplateItemComponent } from '../../widgets/template-item/template-item';

/** So many rows are drawn at once: more would hold up a slow phone. */
const ROWS = 30;
const EVERYTHING = TemplateTypeConstants.FilterType.All;

interface Loaded {
  Model: TemplateListModel;
  /** Not every list could be read. */
  isIncomplete: boolean;
}

/** The client's templates and standing authorisations. `open` in the query names a tab. */
@Component({
  selector: 'template-list-page',
  imports: [
    EmptyStateComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    LoadFailureComponent,
    NewHeaderComponent,
    NewTabsComponent,
    RefresherComponent,
    SmartSearchCss,
    SvgComponent,
    TemplateItemComponent,
  ],
  templateUrl: './template-list-page.html',
  styleUrl: './template-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplateListPageComponent {
  private readonly _templates = inject(TemplateService);
  private readonly _nonAccepts = inject(NonAcceptService);
  private readonly _manager = inject(TemplateManagerService);
  private readonly _router = inject(Router);
  private readonly _rows = viewChildren(TemplateItemComponent);
  /** The tab that the address names: each load begins there. */
  private _filter: string = EVERYTHING;
  /** The templates of the last whole list: any other one has been made since. */
  private _known?: ReadonlySet<string>;
  /** The next load asks the bank for everything. */
  private _isPulled = false;

  protected readonly resolver = inject(TemplateRouteResolver);
  protected readonly isDeleting = signal(false);
  protected readonly list = new Load(
    () => this._read(),
    ({ Model, isIncomplete }) =>
      !isIncomplete && !Model.TemplateListOriginal.length && !Model.NonAccepts.length,
  );
  protected readonly tabModel = computed(() => {
    const buttons = this.list.value()?.Model.FilterButtons ?? [];
    return new TabListModel(
      buttons.map(({ Title, Type, IsActive }) => ({
        title: Title,
        action: Type,
        isActive: IsActive,
      })),
    );
  });

  private readonly _shown = computed(() => this.list.value()?.Model.TemplateList ?? []);
  private readonly _tab = computed(
    () => this.list.value()?.Model.FilterButtons.find(({ IsActive }) => IsActive)?.Type,
  );
  /** Under another tab it begins anew, but not when the client comes back to her place in the list. */
  private readonly _drawn = linkedSignal({ source: this._tab, computation: () => ROWS });
  protected readonly rows = computed(() => this._shown().slice(0, this._drawn()));

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        this._filter = query.get('open') ?? EVERYTHING;
        this.applyFilter(this._filter);
      });
    effect((onCleanup) => {
      if (this._drawn() >= this._shown().length) return;
      const next = setTimeout(() => this._drawn.update((count) => count + ROWS));
      onCleanup(() => clearTimeout(next));
    });
    this._templates
      .onTemplateChange()
      .pipe(takeUntilDestroyed())
      // A load that is under way reads the lists at its end.
      .subscribe(() => this.list.hasEnded && !this.list.isAwaited && this._load());
  }

  ionViewWillEnter(): void {
    this._load();
  }

  protected get partlyLoaded(): string {
    return this._templates.Storage.IncompleteText;
  }

  protected refresh(refresher: RefresherComponent): void {
    this._isPulled = true;
    this.list.load(() => refresher.complete());
  }

  protected applyFilter(type: string): void {
    const Model = this.list.value()?.Model;
    if (Model) filterBy(Model, type);
    this._rows().at(0)?.close();
  }

  protected toSmartSearchPage(): void {
    void this._router.navigateByUrl('/cabinet/smart-search/find');
  }

  /** After a save the rows shown may name templates that have another identifier by now. */
  private _load(): void {
    if (this._templates.Storage.InitializedTemplates) this.list.load();
    else this.list.loadAnew();
  }

  private _read(): Observable<Loaded> {
    const force = this._isPulled;
    this._isPulled = false;
    return forkJoin([
      this._templates.getTemplateSimpleList(force),
      this._nonAccepts.getNonAccepts(force).pipe(orElse(null)),
    ]).pipe(
      map(([, nonAccepts]) => {
        // Whatever has been deleted since the first of the two answers is no longer in the storage.
        const { TemplateList, Incomplete } = this._templates.Storage;
        const isIncomplete = Incomplete || !nonAccepts;
        if (isIncomplete && !TemplateList.length && !nonAccepts?.length) {
          throw HttpError.create(EmptyErrorText);
        }
        const Model = new TemplateListModel(TemplateList);
        Model.addNonAccepts(nonAccepts ?? []);
        filterBy(Model, this._filter);
        if (!Incomplete) this._showNew(Model);
        // Nothing on the screen waits for the balances.
        this._manager.initModel(Model).subscribe({ error: () => undefined });
        return { Model, isIncomplete };
      }),
    );
  }

  /** Under the tab of another kind, a template that has just been made would seem lost. */
  private _showNew(list: TemplateListModel): void {
    const { TemplateListOriginal: all, TemplateList: shown } = list;
    const known = this._known;
    this._known = new Set(all.map(({ Id }) => Id));
    if (known && all.some((row) => !known.has(row.Id) && !shown.includes(row))) {
      filterBy(list, EVERYTHING);
    }
  }
}

function filterBy(list: TemplateListModel, type: string): void {
  const { FilterButtons: buttons } = list;
  list.filter(buttons.find(({ Type }) => Type === type) ?? buttons[0]);
}
