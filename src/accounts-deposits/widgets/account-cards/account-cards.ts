/*
 * Draws the row of an account's cards and turns a press on a card into a product action. Each
 * change of the account starts a load of the card list; when it arrives, the cards are linked to
 * the account's model and turned into view models. Until then the ids known from the account hold
 * the places. A failure is shown, with a retry, only if the account has linked ids; otherwise the
 * row can still offer a new card.
 */
import {
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { CardService } from '@bank/cards/card.service';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { AccountInfoViewModel } from '../../model/account-info-view-model';

/** The cards of an account in a row, and the way to a new one. */
@Component({
  selector: 'account-cards',
  imports: [ImageChangerDirective, LoadFailureComponent, RouterLink, SvgComponent],
  template: `
    @if (list.hasFailed && account().Model.LinkedCardsId) {
      <div class="account-cards">
        <tv-load-failure text="Не удалось загрузить карты" (retry)="list.load()" />
      </div>
    } @else if (awaited().length || cards().length || allowsNewCard()) {
      <div class="account-cards" role="group" aria-label="Карты счета">
        @for (id of awaited(); track id) {
          <span class="account-cards__item"
            ><span class="account-cards__picture"></span>&nbsp;</span
          >
        }
        @for (card of cards(); track card.Id) {
          <button
            type="button"
            class="account-cards__item"
            [attr.aria-label]="
              'Карта ' + card.SmallNumber + (card.Blocked ? ', заблокирована' : '')
            "
            (click)="select(card)"
          >
            <span
              class="account-cards__picture"
              [class.account-cards__picture_blocked]="card.Blocked"
            >
              <img
                alt=""
                draggable="false"
                imageChanger
                [src]="card.ImageSrc"
                [onErrorSrc]="card.ImageSrcDefault"
              />
              @if (card.Blocked) {
                <tv-svg iconPath="sprite.svg#lock" />
              }
            </span>
            {{ card.SmallNumber }}
          </button>
        }
        @if (allowsNewCard()) {
          <a class="account-cards__item" routerLink="/cabinet/main/card/create">
            <span class="account-cards__picture account-cards__picture_new"
              ><tv-svg iconPath="sprite.svg#add"
            /></span>
            Новая карта
          </a>
        }
      </div>
    }
  `,
  styleUrl: './account-cards.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountCardsComponent {
  readonly account = input.required<AccountInfoViewModel>();

  private readonly _actions = inject(ProductActionHandler);
  private readonly _cards = inject(CardService);
  /** Read on its own: the account is shown also when its cards are late or fail. */
  protected readonly list = new Load(() => this._cards.getCards());
  /**
   * Recomputed when either the account or the list changes, and it also writes the linked cards
   * into the account's model.
   */
  protected readonly cards = computed(() => {
    // Both signals are read here, outside `untracked`, because only these reads make them
    // dependencies.
    const [{ Model }, cards] = [this.account(), this.list.items()];
    // Signals read while linking and preparing do not become dependencies, so they cannot trigger
    // the linking again.
    return untracked(() => {
      Model.linkCards(cards);
      return CardViewModel.prepareData(Model.LinkedCards) ?? [];
    });
  });
  /** The places of the cards to come. */
  protected readonly awaited = computed(
    () => (this.list.needsPlaceholder && this.account().Model.LinkedCardsId) || [],
  );
  /**
   * One truthy entry is enough: `{ OUTGOING: 1 }` allows a new card, while `{ OUTGOING: 0 }` or an
   * empty object does not.
   */
  protected readonly allowsNewCard = computed(() =>
    Object.values(this.account().Model.TransactonType).some(Boolean),
  );

  constructor() {
    // An effect, because a required input has no value yet while the constructor runs.
    effect(() => {
      // Read only to make the effect depend on the account, so that another account loads the list
      // again.
      this.account();
      this.list.load();
    });
  }

  /**
   * The handler is given the underlying card, not the view model made for the row.
   */
  protected select(card: CardViewModel): void {
    this._actions.handleProductAction(card.Model, ProductActionType.select);
  }
}
