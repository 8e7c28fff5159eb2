import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { CardLinkModel } from './model/published-link';
import { PublishedList } from './published-list';

/** The stack of offers of the main page. */
@Service()
export class CardsLinkService {
  private readonly _list = new PublishedList('CardList/card-list.json', 'card_list', CardLinkModel);

  /** Gives one list, as soon as there is one. */
  readonly cardLinkList$ = this._list.first$;
  readonly isAwaited = this._list.isAwaited;

  constructor() {
    onSessionEnd(() => this.eraseCardLinkList());
  }

  /** Reads the list anew; never fails. */
  getCardListLink(): Observable<void> {
    return this._list.load();
  }

  eraseCardLinkList(): void {
    this._list.erase();
  }
}
