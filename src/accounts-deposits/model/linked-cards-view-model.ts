import { CardViewModel } from '@bank/cards/model/card-view-model';
import { tracked } from '@bank/core/reactive/tracked';
import { AccountViewModel } from './account-view-model';

/** Splits an account's cards into those that its tile draws and the rest. Until the tile says how many fit, both are empty. */
export class LinkedCardsViewModel {
  readonly isLoading = true;
  @tracked accessor viewedCards: CardViewModel[] = [];
  @tracked private accessor _rest: CardViewModel[] = [];
  private readonly _cards: readonly CardViewModel[];

  constructor(private readonly _account: AccountViewModel) {
    this._cards = _account.LinkedCards ?? [];
  }

  get countCard(): number {
    return this._cards.length;
  }

  get countViewedCards(): number {
    return this.viewedCards.length;
  }

  /** The two cards that stand for the rest. */
  get restCard(): CardViewModel[] {
    return this._rest.slice(0, 2);
  }

  get countRestCards(): number {
    return this._rest.length;
  }

  /** The account allows everything and the tile has room left. */
  get showCreateNewCard(): boolean {
    return this._allowed.every(Boolean) && !this._rest.length;
  }

  get noAvailableCards(): boolean {
    return !this._allowed.some(Boolean) && !this.countCard;
  }

  setMaxCountViewedCards(count = 3): void {
    const viewed = this._cards.slice(0, count);
    this.viewedCards = viewed;
    this.setCountRestCards(viewed.length);
  }

  /** The rest begins after this many cards. */
  setCountRestCards(count = 0): void {
    this._rest = this._cards.slice(count);
  }

  private get _allowed(): (boolean | undefined)[] {
    const { Incoming, Intrabank, Outgoing, Payment } = this._account.Model.TransactonType;
    return [Incoming, Intrabank, Outgoing, Payment];
  }
}
