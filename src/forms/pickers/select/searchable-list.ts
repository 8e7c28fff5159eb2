import { Directive, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { debounceTime, map, merge, Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { TextControlModel } from '../../model/text-control-model';
import { ProductOption } from './product-facts';

const SEARCH_PAUSE = 500;

/** The list of a choose-one select with its search line; `submit` carries the option tapped. */
@Directive()
export abstract class SearchableList extends ModalComponentBase<ProductOption> {
  protected readonly options = signal<readonly ProductOption[]>([]);
  protected readonly selected = signal<ProductOption | null>(null);
  protected readonly searchMode = signal(false);
  protected readonly searchModel = new TextControlModel('Search', '', {});

  private readonly _cleared = new Subject<string>();
  private readonly _query = toSignal(
    merge(this.searchModel.ValueChanges.pipe(debounceTime(SEARCH_PAUSE)), this._cleared).pipe(
      map((text) => normalizeForSearch(text).trim()),
    ),
    { initialValue: '' },
  );

  /** The cross shows all rows at once. */
  protected clearSearchInputValue(): void {
    this._cleared.next('');
  }

  /** A name of digits alone may come from the bank as a number. */
  protected matches(name: string | number | undefined): boolean {
    return normalizeForSearch(String(name ?? '')).includes(this._query());
  }
}
