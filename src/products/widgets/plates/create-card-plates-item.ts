import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ProductImageCss } from '../shared-css/product-css';

/** A card that the client can order, as the bank lists it. */
export interface CardProductPlate {
  CARD_PRODUCT_CODE: string;
  CARD_PRODUCT_NAME?: string;
  LOGO_URL?: string;
}

@Component({
  selector: 'create-card-plates-item',
  imports: [ProductImageCss],
  template: `
    <div class="product-image product-image_offer" product-image-shared-css>
      <p class="product-image__header">{{ model().CARD_PRODUCT_NAME }}</p>
      <div
        class="product-image__container product-image__container_card-create"
        [style.background-image]="picture()"
      ></div>
    </div>
  `,
  styles: '.product-image_offer { text-align: center; }',
  encapsulation: ViewEncapsulation.None,
})
export class CreateCardPlatesItemComponent {
  readonly model = input.required<CardProductPlate>();

  protected readonly picture = computed(() => {
    const address = this.model().LOGO_URL;
    return address ? `url(${JSON.stringify(address)})` : null;
  });
}
