import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductActionHandler } from '@bank/products/product-action-handler';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { AccountInfoViewModel } from '../../model/account-info-view-model';

/** The cards of an account in a row, and the way to a new one. */
@Component({
  selector: 'account-cards',
  imports: [ImageChangerDirective, RouterLink, SvgComponent],
  template: `
    @if (cards().length || allowsNewCard()) {
      <div class="account-cards" role="group" aria-label="Карты счета">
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
  protected readonly cards = computed(() => this.account().LinkedCards ?? []);
  protected readonly allowsNewCard = computed(() =>
    Object.values(this.account().Model.TransactonType).some(Boolean),
  );

  protected select(card: CardViewModel): void {
    this._actions.handleProductAction(card.Model, ProductActionType.select);
  }
}
