import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { Load } from '@bank/ui-kit/load/load';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { DepositOffersService } from '../../deposit-offers.service';

/** The options of the deposit that is about to be opened. */
@Component({
  imports: [ProductInfoFrameComponent, ProductInfoCss, SanitizeHtmlPipe],
  template: `
    <product-info-frame
      label="Подробнее о вкладе"
      failed="Не удалось загрузить условия вклада"
      empty="Вклад не найден"
      [of]="load"
    >
      <div class="product-info" product-info-shared-css>
        @if (load.value()?.DescriptionMobile; as description) {
          <div class="product-info__item" [innerHTML]="description | sanitizeHtml"></div>
        }
        @for (row of depositInfo(); track row.title) {
          <div class="product-info__item">
            <h2 class="product-info__title">{{ row.title }}</h2>
            <div
              class="product-info__data"
              [innerHTML]="row.value || 'Не предусмотрено' | sanitizeHtml"
            ></div>
          </div>
        }
      </div>
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositOpenInfoPageComponent {
  private readonly _offers = inject(DepositOffersService);
  private readonly _route = inject(ActivatedRoute);

  protected readonly load = new Load(() =>
    this._offers.getOffer(this._route.snapshot.paramMap.get('id')),
  );
  protected readonly depositInfo = computed(() => {
    const product = this.load.value();
    return [
      { title: 'Пополнение', value: product?.ReplenishDescription },
      { title: 'Частичное снятие', value: product?.PartialConsumptionDescription },
      { title: 'Досрочное завершение', value: product?.EarlyDissolutionDescription },
      { title: 'Выплата процентов', value: product?.PercentHistoryDescription },
      { title: 'Конверсионные операции', value: product?.ConversionoperDescription },
      { title: 'Продление', value: product?.ProlongationDescription },
    ];
  });

  constructor() {
    this.load.load();
  }
}
