import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { FastButtonModel } from './model/published-link';
import { PublishedList } from './published-list';

/** The round buttons of the main page. */
@Service()
export class FastButtonsService {
  private readonly _list = new PublishedList(
    'FastButtons/fast-buttons.json',
    'fast_buttons',
    FastButtonModel,
  );

  /** Gives one list, as soon as there is one. */
  readonly fastButtons$ = this._list.first$;
  readonly isAwaited = this._list.isAwaited;

  constructor() {
    onSessionEnd(() => this.eraseFastButtonList());
  }

  /** Reads the list anew; never fails. */
  getFastButtons(): Observable<void> {
    return this._list.load();
  }

  eraseFastButtonList(): void {
    this._list.erase();
  }
}
