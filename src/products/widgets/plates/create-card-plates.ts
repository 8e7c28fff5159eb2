import { Component, ViewEncapsulation } from '@angular/core';
import { CardProductPlate, CreateCardPlatesItemComponent } from './create-card-plates-item';
import { PlateRowDirective } from './plate-row.directive';
import { PlatesBase } from './plates-base';

/** The cards that the client can order, one at a time, with dots for their number. */
@Component({
  selector: 'create-card-plates',
  imports: [CreateCardPlatesItemComponent, PlateRowDirective],
  template: `
    @if (Items().length) {
      <div
        #row="plateRow"
        class="product-slider"
        role="group"
        aria-label="Карты"
        tabindex="0"
        plateRow
        [class.is-single]="Items().length === 1"
        [initialSlide]="initialSlide()"
        (settled)="onSettled($event)"
      >
        @for (item of Items(); track item.CARD_PRODUCT_CODE) {
          <div class="product-slider__slide">
            @if (type() === 'create-card') {
              <create-card-plates-item [model]="item" />
            }
          </div>
        }
      </div>
      @if (Items().length > 1) {
        <div class="product-slider__dots" aria-hidden="true">
          @for (item of Items(); track $index) {
            <span [class.is-active]="$index === row.activeIndex()"></span>
          }
        </div>
      }
    }
  `,
  styleUrl: './product-slider.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreateCardPlatesComponent extends PlatesBase<CardProductPlate> {
  protected isNamed(item: CardProductPlate, id: string | null | undefined): boolean {
    return item.CARD_PRODUCT_CODE === id;
  }
}
