import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { stopEvent } from '@bank/core/utils/events';
import { sameId } from '../../model/same-id';
import { ProductActionHandler } from '../../product-action-handler';
import { CardPlatesItemComponent } from './card-plates-item';
import { CardProductPlate, CreateCardPlatesItemComponent } from './create-card-plates-item';
import { CreditPlatesItemComponent } from './credit-plates-item';
import { PlateRowDirective } from './plate-row.directive';
import { PlatesBase } from './plates-base';

type Plate = Partial<Pick<ProductModel, 'Id'> & CardProductPlate>;

/** The client's products of one kind in a row; the one swiped into view is the one that the page shows. */
@Component({
  selector: 'product-plates',
  imports: [
    CardPlatesItemComponent,
    CreateCardPlatesItemComponent,
    CreditPlatesItemComponent,
    PlateRowDirective,
  ],
  template: `
    @if (Items().length) {
      <div
        #row="plateRow"
        class="product-slider"
        role="group"
        attr.aria-label="Продукт {{ row.activeIndex() + 1 }} из {{ Items().length }}"
        tabindex="0"
        plateRow
        [class.product-slider_cards]="type() === 'card'"
        [class.is-single]="Items().length === 1"
        [class.is-account]="type() === 'account'"
        [initialSlide]="initialSlide()"
        (settled)="onSettled($event)"
      >
        @for (item of Items(); track item.Id ?? item.CARD_PRODUCT_CODE) {
          <div
            class="product-slider__slide"
            [class.is-held]="row.isMoving() || $index !== row.activeIndex()"
            [attr.inert]="$index === row.activeIndex() ? null : ''"
          >
            <!-- The host's type says what its items are. -->
            @switch (type()) {
              @case ('card') {
                <card-plates-item [model]="$any(item)" />
              }
              @case ('credit') {
                <credit-plates-item [model]="$any(item)" />
              }
              @case ('create-card') {
                <create-card-plates-item [model]="$any(item)" />
              }
            }
          </div>
        }
      </div>
    }
  `,
  styleUrl: './product-slider.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductPlatesComponent<Item extends Plate = ProductModel> extends PlatesBase<Item> {
  /** With "create-card", `id` is the code of a card product. */
  readonly PlatesType = input<string>();

  private readonly _actions = inject(ProductActionHandler);

  select(product: ProductModel, event?: Event): void {
    stopEvent(event);
    this._actions.handleProductAction(product, ProductActionType.select);
  }

  protected isNamed(item: Item, id: string | null | undefined): boolean {
    return this.PlatesType() === 'create-card'
      ? item.CARD_PRODUCT_CODE === id
      : sameId(item.Id, id);
  }
}
