import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';

/** One loan on offer; the whole card leads to its page. */
@Component({
  selector: 'credit-create-list-item',
  imports: [ImageChangerDirective, ProductSumComponent, RouterLink],
  template: `
    @let program = model();
    <a
      class="credit-create-list-item"
      [routerLink]="['/cabinet/main/credit-create-list', program.programId]"
    >
      <span class="credit-create-list-item__cover">
        @if (picture(); as picture) {
          <img
            class="credit-create-list-item__picture"
            alt=""
            imageChanger
            [src]="picture.src"
            [onErrorSrc]="picture.fallback"
          />
        }
        <span class="credit-create-list-item__title">{{ program.programTitleWithDirection }}</span>
      </span>
      @if (program.maxSumValue) {
        <span class="credit-create-list-item__sum">
          до
          <product-sum
            format="whole"
            [amount]="program.maxSumValue"
            [currency]="program.maxSumCurrency"
          />
        </span>
      }
      @if (program.record.descr; as description) {
        <span class="credit-create-list-item__text">{{ description }}</span>
      }
      @if (program.badge; as badge) {
        <span class="credit-create-list-item__badge">{{ badge }}</span>
      }
    </a>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { '[class.is-big]': 'model().isBig' },
})
export class CreditCreateListItemComponent {
  readonly model = input.required<CreditProgramViewModel>();

  protected readonly picture = computed(() => {
    const { isBig, record } = this.model();
    const src = isBig ? record.logo_b : record.logo_s;
    const fallback = isBig ? record.URL_DEFAULT_BIG : record.URL_DEFAULT_S;
    return src || fallback ? { src: src || fallback, fallback } : null;
  });
}
