import { Directive, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { RoutingState } from '@bank/core/navigation/routing-state';

/** The base of pages that are one search field: reads what to search from the query, and gives way to the choice. */
@Directive()
export abstract class SearchPageBase {
  protected readonly search = signal<readonly string[]>([]);
  protected readonly templateMode = signal(false);
  protected readonly parentId = signal<string | undefined>(undefined);
  protected readonly showSearch = signal(true);

  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _history = inject(RoutingState);

  constructor() {
    this._route.queryParamMap.pipe(takeUntilDestroyed()).subscribe((query) => {
      const subjects = query.getAll('searchSubjects').filter(Boolean);
      if (!subjects.length) return;
      if (subjects.join() !== this.search().join()) this.search.set(subjects);
      this.templateMode.set(query.get('type') === 'createTemplate');
      this.parentId.set(query.get('parentId') ?? undefined);
    });
  }

  ionViewWillEnter(): void {
    this.showSearch.set(true);
  }

  ionViewWillLeave(): void {
    this.showSearch.set(false);
  }

  /** The step back from the chosen screen passes the search by. */
  protected open(address: string): void {
    if (this._router.currentNavigation()) return;
    const { srcId } = this._route.snapshot.queryParams;
    this._history.replaceBy([address], { queryParams: { srcId } });
  }
}
