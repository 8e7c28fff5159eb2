import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SmartSearchCss } from '@bank/ui-kit/shared-css/shared-css';
import {
  PaymentTargetItemModel,
  PaymentTargetListModel,
} from '../../../engine/model/payment-list-models';
import { PaymentGroupItemComponent } from './payment-group-item';

/** The body of a page of vendors: the way to the search, what is put into it, and the list. */
@Component({
  selector: 'payment-targets',
  imports: [
    LoadComponent,
    PaymentGroupItemComponent,
    SmartSearchCss,
    SvgComponent,
    UiButtonComponent,
  ],
  template: `
    <div class="payment-targets__head">
      <button type="button" class="smart-search" smart-search-shared-css (click)="toSearch.emit()">
        Услуга или данные получателя
        <tv-svg class="smart-search__search-icon" iconPath="sprite.svg#search" />
      </button>
      <ng-content />
    </div>
    <tv-load
      page
      class="payment-targets__panel"
      failed="Не удалось загрузить получателей"
      empty="По вашему запросу ничего не найдено"
      [of]="of()"
      [count]="6"
    >
      @if (of().value(); as Model) {
        @for (target of Model.PaymentTargets; track target.Id) {
          <payment-target-item [model]="target" (click)="choose.emit(target)" />
        }
        @if (Model.IsShowMore) {
          <tv-ui-button type="secondary" (onClick)="Model.showMore()">Показать ещё</tv-ui-button>
        }
      }
    </tv-load>
  `,
  styleUrl: './payment-targets.scss',
  host: { class: 'payment-targets' },
  encapsulation: ViewEncapsulation.None,
})
export class PaymentTargetsComponent {
  readonly of = input.required<Load<PaymentTargetListModel>>();
  readonly choose = output<PaymentTargetItemModel>();
  readonly toSearch = output();
}
